/*
 * Asks for the amount and reason of a refund, checks them and sends them to the cloud function.
 * openRefundDialog is the way in and fixes the most that can be returned. A submit validates
 * first, then picks a request id, then calls; success closes the dialog with a message, and
 * failure keeps it open with what was typed. The request id lives across tries, so that a repeated
 * one is recognised as the same refund.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useRef, useState } from 'react';
import { callRefundMoney, type Refunded } from '#/cash/refund/callRefundMoney';
import { validateRefund } from '#/cash/refund/refundTexts';
import { within } from '#/data/cloudFailure';
import { newRequestId } from '#/data/cloudFunctions';
import { describeFailedStep } from '#/data/errorTexts';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { useBusy } from '#/kit/controls/useBusy';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { amountFieldText, formatLira, parseMoneyRounded } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';

interface Refund {
  record: Refunded;
  /** What was cancelled: "Klima bakımı", "Satış No 12". */
  name: string;
  /** The most that can be given back. */
  refundable: number;
}

/** Gives back money that was taken for a cancelled job or sale. */
export async function openRefundDialog(refund: Refund): Promise<void> {
  // With nothing left to give back no dialog opens, and the promise resolves at once.
  if (refund.refundable > 0) await openDialog(RefundDialog, refund);
}

/**
 * The reasons are suggestions that fill the text field; any other text can be typed.
 */
const jobTexts = {
  reasons: ['Müşteri vazgeçti', 'İş yapılmadı', 'Fazla alındı'],
  note: 'Kasadan "Müşteriye iade" çıkışı yazılır; iş kaydında iade görünür.',
  onRecordOnly: 'iş kaydına yazıldı.',
};
const saleTexts = {
  reasons: ['Müşteri vazgeçti', 'Ürün verilmedi', 'Fazla alındı'],
  note: 'Kasadan "Müşteriye iade" çıkışı yazılır; satışta iade görünür.',
  onRecordOnly: 'satışa yazıldı.',
};

function RefundDialog({ record, name, refundable, close }: Refund & { close: () => void }) {
  // The key tells the two kinds of record apart: a job carries isId, a sale teklifId.
  const texts = 'isId' in record ? jobTexts : saleTexts;
  // Starts with the full refundable amount, as a partial refund is typed over it.
  const [typed, setTyped] = useState(amountFieldText(refundable));
  const [reason, setReason] = useState('');
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  const { isOpen } = usePage();
  // A ref, because it must outlast renders without causing one. Amount 0 never passes validation,
  // so the first valid submit always draws a new id.
  const tried = useRef({ amount: 0, requestId: '' });

  async function submitRefund() {
    const amount = parseMoneyRounded(typed);
    // Also clears an earlier problem, since a valid entry gives undefined.
    const found = validateRefund(refundable, { amount, reason });
    setProblem(found);
    // Validation already refuses null; testing it again lets TypeScript treat the amount as a
    // number below.
    if (found || amount === null) return;
    // A lost answer is asked for again; another amount is another refund.
    if (tried.current.amount !== amount) tried.current = { amount, requestId: newRequestId() };
    try {
      const { requestId } = tried.current;
      // A refund of 200 that got no answer goes out again with the same id, while changing it to
      // 150 draws a new one. Changing only the reason keeps the id.
      const { leftDesk } = await within(30, callRefundMoney({ record, amount, reason, requestId }));
      // If the dialog was left while waiting, there is nothing to close and no message is shown.
      if (!isOpen()) return;
      close();
      showSnackMessage(
        `${formatLira(amount)} iade edildi; ${leftDesk ? 'kasadan çıkış yazıldı.' : texts.onRecordOnly}`,
      );
    } catch (error) {
      // The dialog stays open with the amount and the id in place, so pressing the button again
      // repeats the same request.
      setProblem(describeFailedStep(error, 'İade yazılamadı'));
    }
  }

  return (
    <DialogFrame
      title="Parayı iade et"
      onSubmit={() => runOnce(submitRefund)}
      actions={
        <>
          <Button onClick={() => close()} disabled={busy}>
            Vazgeç
          </Button>
          <Button type="submit" variant="contained" disabled={busy}>
            {busy ? 'Yazılıyor…' : 'İade et'}
          </Button>
        </>
      }
    >
      <DialogColumn>
        <p>
          {name} iptal edildi. İade edilebilir: {formatLira(refundable)}.
        </p>
        <MoneyField label="İade tutarı" value={typed} onChange={setTyped} />
        <TextField
          label="İade sebebi"
          value={reason}
          onChange={({ target }) => setReason(target.value)}
          slotProps={{ htmlInput: { maxLength: 400, autoCapitalize: 'sentences' } }}
        />
        <SingleChoice
          label="Sık yazılan sebepler"
          options={texts.reasons}
          value={reason}
          onChosen={setReason}
        />
        <Note>{texts.note}</Note>
        <Problem>{problem}</Problem>
      </DialogColumn>
    </DialogFrame>
  );
}
