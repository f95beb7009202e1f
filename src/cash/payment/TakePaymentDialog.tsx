import Button from '@mui/material/Button';
import { type ReactNode, useState } from 'react';
import { PaymentDayPicker } from '#/cash/payment/PaymentDayPicker';
import { PaymentMethodPicker } from '#/cash/payment/PaymentMethodPicker';
import { PaymentNotice } from '#/cash/payment/PaymentNotice';
import { MoneyField } from '#/kit/controls/MoneyField';
import { useBusy } from '#/kit/controls/useBusy';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { validateWholesalerPos } from '#/model/collection';
import type { CustomerPayment } from '#/model/customerPayment';

export interface DebtPayment extends CustomerPayment {
  /** On which the customer pays what is left. */
  promisedDay: Date | null;
}

interface TakePaymentDialogProps {
  summary: string;
  notice?: string | undefined;
  due: number;
  initialDay?: Date | null;
  /** What the typed amount pays. */
  preview?: (amount: number) => ReactNode;
  /** Takes the payment, or gives what is wrong with it. */
  onTaken: (payment: DebtPayment) => Promise<string | null>;
  onCancel: () => void;
}

/** "Ödeme al": how much was received for a debt, how, and when the rest comes. */
export function TakePaymentDialog(dialog: TakePaymentDialogProps) {
  const { summary, notice, due, initialDay = null, preview, onTaken, onCancel } = dialog;
  const [amountText, setAmountText] = useState('');
  const [{ method, wholesaler }, setMethod] = useState<Pick<CustomerPayment, 'method' | 'wholesaler'>>({
    method: 'Nakit',
  });
  const [day, setDay] = useState(initialDay);
  const [problem, setProblem] = useState<string | null>(null);
  const [busy, runOnce] = useBusy();
  // Who went back meanwhile would have recorded nothing.
  useLeaveGuard({ holds: () => busy, refused: () => {} });
  const amount = enteredAmount(amountText);
  const isPartialPayment = amount >= 1 && amount < due;

  function type(text: string) {
    setAmountText(text);
    setProblem(null);
  }

  async function save() {
    const missing = amount < 1 ? 'Alınan tutarı yaz.' : validateWholesalerPos(method, wholesaler);
    setProblem(
      missing ?? (await onTaken({ amount, method, wholesaler, promisedDay: isPartialPayment ? day : null })),
    );
  }

  return (
    <FormDialog
      title="Ödeme al"
      onSubmit={() => runOnce(save)}
      submitLabel="Kaydet"
      busy={busy}
      onCancel={onCancel}
    >
      <DialogColumn>
        <PaymentNotice>{notice}</PaymentNotice>
        <Note>{summary}</Note>
        <div>
          <MoneyField label="Ne kadar aldın?" autoFocus fullWidth value={amountText} onChange={type} />
          <Button size="small" onClick={() => type(formatNumberTr(due))}>
            Tamamı ({formatLira(due)})
          </Button>
        </div>
        <PaymentMethodPicker
          method={method}
          wholesaler={wholesaler}
          onChanged={(chosen, terminal) => {
            setMethod({ method: chosen, wholesaler: terminal });
            setProblem(null);
          }}
        />
        {amount >= 1 && preview?.(amount)}
        {isPartialPayment && <PaymentDayPicker value={day} onChanged={setDay} />}
        <Problem>{problem}</Problem>
      </DialogColumn>
    </FormDialog>
  );
}
