import Button from '@mui/material/Button';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { Note } from '#/kit/views/Note';
import { paymentMethods } from '#/purchasing/invoices/invoiceDraft';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import IconClock from '~icons/ic/outline-schedule';
import styles from './InvoiceEditorPage.module.css';

const payments = [
  { key: false, label: 'Vadeli (cariye)' },
  { key: true, label: 'Peşin ödendi' },
];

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
      <SingleChoice
        label="Ödeme"
        options={payments}
        value={method !== null}
        onChosen={(isPaid) => change({ method: isPaid ? (method ?? 'Havale') : null })}
      />
      {method ? (
        <>
          <SingleChoice
            label="Ödeme yolu"
            options={paymentMethods}
            value={method}
            onChosen={(chosen) => change({ method: chosen })}
          />
          <Note>
            Kasaya gider yazılır. Bu gideri elle yazdıysan "Kasa"dan iptal et; yoksa kasadan iki kez çıkar.
          </Note>
        </>
      ) : (
        <Button className={styles.day} startIcon={<IconClock />} onClick={pickDueDate}>
          {dueDate ? `Vade ${formatDateLong(dueDate)}` : 'Vade günü (isteğe bağlı)'}
        </Button>
      )}
    </>
  );
}
