import { useState } from 'react';
import { useBusiness, useRights } from '#/account/appState';
import { PaymentMethodPicker } from '#/cash/payment/PaymentMethodPicker';
import { PaymentNotice } from '#/cash/payment/PaymentNotice';
import {
  choicesFor,
  type PaymentForm,
  type PaymentQuestion,
  paidAmount,
  partialAmountError,
  paymentConfirmLabel,
  paymentProblem,
  smallRestNote,
  vatInAmountNote,
} from '#/cash/payment/paymentOutcome';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import type { CustomerPayment } from '#/model/customerPayment';
import { isSalesRepresentative } from '#/model/user';

interface PaymentOutcomeSheetProps extends PaymentQuestion {
  /** Asked before more is taken than is owed. */
  confirmMore?: (amount: number) => Promise<boolean>;
  close: (payment?: CustomerPayment) => void;
}

/** Asks how much the customer paid, and how. Writes nothing itself. */
export function PaymentOutcomeSheet({ close, confirmMore, ...question }: PaymentOutcomeSheetProps) {
  const [form, setForm] = useState<PaymentForm>({
    choice: question.initialChoice,
    amountText: '',
    method: 'Nakit',
    wholesaler: undefined,
  });
  const [problem, setProblem] = useState<string | null>(null);
  const tooMuch = partialAmountError(form, question);
  const { usesCashDesk } = useRights();
  const business = useBusiness();
  // A sales representative has no cash desk.
  const keepsCashDesk = usesCashDesk && !isSalesRepresentative(business);
  const restNote = keepsCashDesk ? smallRestNote(paidAmount(form, question), question.total) : '';

  function change(changes: Partial<PaymentForm>) {
    setForm({ ...form, ...changes });
    setProblem(null);
  }

  async function confirmPaymentOutcome() {
    if (!form.choice || tooMuch) return;
    const found = paymentProblem(form, question);
    setProblem(found);
    if (found) return;
    const { method, wholesaler } = form;
    const amount = paidAmount(form, question);
    if (confirmMore && amount > question.most && !(await confirmMore(amount))) return;
    close({ amount, method, wholesaler });
  }

  return (
    <FormDialog
      title={question.title}
      submitLabel={paymentConfirmLabel(form, question)}
      canSubmit={form.choice !== null && tooMuch === null}
      onSubmit={confirmPaymentOutcome}
      onCancel={() => close()}
    >
      <DialogColumn>
        <PaymentNotice>{question.notice}</PaymentNotice>
        {!form.choice && <Note>Müşteri ödedi mi? Birini seç.</Note>}
        <SingleChoice
          label="Müşteri ödedi mi?"
          options={choicesFor(question)}
          value={form.choice}
          onChosen={(choice) => change({ choice })}
        />
        {form.choice === 'Bir kısmı alındı' && (
          <MoneyField
            label="Alınan tutar"
            autoFocus
            fullWidth
            value={form.amountText}
            onChange={(amountText) => change({ amountText })}
            error={tooMuch !== null}
            helperText={tooMuch ?? vatInAmountNote(form, question)}
          />
        )}
        {restNote && <Note>{restNote}</Note>}
        {form.choice && form.choice !== 'Sonra alınacak' && (
          <>
            <Note>Nasıl alındı?</Note>
            <PaymentMethodPicker
              method={form.method}
              wholesaler={form.wholesaler}
              onChanged={(method, wholesaler) => change({ method, wholesaler })}
            />
          </>
        )}
        <Problem>{problem}</Problem>
      </DialogColumn>
    </FormDialog>
  );
}
