import Button from '@mui/material/Button';
import { askCancellationReason } from '#/cash/askCancellationReason';
import { cancelCashEntry } from '#/cash/cancel/cancelCashEntry';
import { cashEntrySummary, reopenedExpense } from '#/cash/cancel/cashEntryCancellation';
import { findPaymentBehind, mayTakeBack, type PaymentKind, paymentKindOf } from '#/cash/cancel/paymentBehind';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { openDialog } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { cancellationMarkFields } from '#/model/cancellation';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';
import type { Write } from '#/model/writes';

/** Asks why, and cancels an entry of the cash desk with whatever was written together with it. */
export async function confirmCancelCashEntry(
  repository: DataRepository,
  entry: CashMovementRecord,
  definitions: readonly RecurringExpenseRecord[],
): Promise<void> {
  if (entry.kaynak === 'sayim') return void openDialog(CountDifferenceNotice, { entry });
  const kind = paymentKindOf(entry);
  if (kind) return cancelPayment(repository, entry, kind);

  const answer = await askCancellationReason({
    title: 'Kayıt iptal edilsin mi?',
    text: cashEntrySummary(entry),
  });
  if (!answer) return;
  const reopened = reopenedExpense(entry, definitions);
  const writes: Write[] = [
    {
      path: repository.path('kasa', entry.id),
      update: cancellationMarkFields(answer.reason, repository.actorName),
    },
  ];
  if (reopened) {
    const { definition, sonAy } = reopened;
    writes.push({ path: repository.path('kasaTanimlari', definition.id), update: { sonAy } });
  }
  trackPendingWrite(writes, 'Kasa iptali');
  showSnackMessage(
    reopened
      ? `Kayıt iptal edildi. "${reopened.definition.ad}" bu ay için yeniden sorulacak.`
      : 'Kayıt iptal edildi; toplamlara girmez.',
  );
}

async function cancelPayment(repository: DataRepository, entry: CashMovementRecord, kind: PaymentKind) {
  const answer = await askCancellationReason({
    title: 'Ödeme iptal edilsin mi?',
    text: `${cashEntrySummary(entry)}. ${kind.alsoCancelled} iptal edilir.`,
  });
  if (!answer) return;

  async function cancelBoth(reason: string): Promise<string> {
    const path = await findPaymentBehind(repository, entry, kind);
    if (path && !(await mayTakeBack(repository, path, kind)))
      return 'Kendine yapılan ödemeyi iptal edemezsin; patron iptal eder.';
    const payment = path ? { path, more: kind.more } : undefined;
    await cancelCashEntry(repository, { payment, cashId: entry.id, reason, label: kind.label });
    return 'İptal edildi.';
  }
  try {
    showSnackMessage(await whileBusy('İptal ediliyor…', cancelBoth(answer.reason)));
  } catch (error) {
    console.error('Ödemenin kaydı okunamadı: ', error);
    showSnackMessage('Ödeme iptal edilemedi; internet bağlantını kontrol edip yeniden dene.');
  }
}

function CountDifferenceNotice({ entry, close }: { entry: CashMovementRecord; close: () => void }) {
  return (
    <DialogFrame title="Kasa sayım farkı" actions={<Button onClick={() => close()}>Kapat</Button>}>
      {entry.aciklama}, {formatDayMonth(entry.tarih)}. Sayım farkı iptal edilmez: kasayı yanlış saydıysan
      yeniden say, fark ters yönde yazılır ve hesap düzelir.
    </DialogFrame>
  );
}
