import Button from '@mui/material/Button';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { type PaymentMethod, paymentMethods } from '#/purchasing/invoices/invoiceDraft';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import IconClock from '~icons/ic/outline-schedule';
import styles from './InvoiceEditorPage.module.css';

const onAccount = 'Vadeli (cariye)';
const paid = 'Peşin ödendi';

export function InvoicePaymentFields({ editor: { draft, change } }: { editor: PurchaseInvoiceEditor }) {
  const { method, dueDate } = draft;

  async function pickDueDate() {
    const today = new Date();
    const chosen = await pickDate({
      first: addDays(today, -1),
      initial: dueDate ?? addDays(today, 30),
      last: addDays(today, 365),
    });
    if (chosen) change({ dueDate: chosen });
  }

  return (
    <>
      <ChoiceChipGroup
        label="Ödeme"
        options={[onAccount, paid]}
        selected={new Set([method ? paid : onAccount])}
        keepOneSelected
        onChanged={([chosen]) => change({ method: chosen === paid ? (method ?? 'Havale') : null })}
      />
      {method ? (
        <ChoiceChipGroup
          label="Ödeme yolu"
          options={paymentMethods}
          selected={new Set([method])}
          keepOneSelected
          onChanged={([chosen]) => change({ method: chosen as PaymentMethod })}
        />
      ) : (
        <Button className={styles.day} startIcon={<IconClock />} onClick={pickDueDate}>
          {dueDate ? `Vade ${formatDateLong(dueDate)}` : 'Vade günü (isteğe bağlı)'}
        </Button>
      )}
    </>
  );
}
