import type { SessionState } from '#/account/SessionState';
import { cancelCashEntry, stillStands } from '#/cash/cancel/cancelCashEntry';
import {
  cashCancelQuestion,
  cashEntrySummary,
  countDifferenceDay,
  reopenedExpense,
} from '#/cash/cancel/cashEntryCancellation';
import {
  hasPaymentBehind,
  mayTakeBack,
  type PaymentPage,
  paymentPageOf,
  type StaffPayment,
  staffPaymentOf,
} from '#/cash/cancel/paymentBehind';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { ask } from '#/kit/dialogs/ask';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { pushScreen } from '#/kit/pages/pageStack';
import { cancellationMarkFields } from '#/model/cancellation';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { Write } from '#/model/writes';

/**
 * Asks why, and cancels an entry of the cash desk with whatever was written together with it; what has a page of
 * its own is cancelled there.
 */
export async function confirmCancelCashEntry(
  { repository, recurringExpenses }: Pick<SessionState, 'repository' | 'recurringExpenses'>,
  entry: CashMovementRecord,
): Promise<void> {
  // What a count missed stands there under the name of whoever counted.
  if (entry.kaynak === 'sayim' && repository.isEmployee) return void tellOfCountDifference(entry);
  const payment = staffPaymentOf(entry);
  if (payment) return cancelStaffPayment(repository, entry, payment);
  const origin = paymentPageOf(entry);
  if (origin && (await whileBusy('Bakılıyor…', hasPaymentBehind(repository, entry, origin))))
    return void offerOwnPage(entry, origin);

  const answer = await askCancellationReason(cashCancelQuestion(entry, new Date()));
  if (!answer) return;
  const path = repository.path('kasa', entry.id);
  if (!(await stillStands(path))) return showSnackMessage('Bu kayıt bu arada iptal edildi.');
  // A colleague may have paid the next month while the question was open.
  const reopened = reopenedExpense(entry, recurringExpenses.value ?? []);
  const writes: Write[] = [{ path, update: cancellationMarkFields(answer.reason, repository.actorName) }];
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

async function cancelStaffPayment(
  repository: DataRepository,
  entry: CashMovementRecord,
  payment: StaffPayment,
) {
  const answer = await askCancellationReason({
    title: 'Ödeme iptal edilsin mi?',
    text: `${cashEntrySummary(entry, new Date())}. ${payment.alsoCancelled} iptal edilir.`,
  });
  if (!answer) return;

  const { collection, more, label } = payment;
  const path = entry.kaynakId && repository.path(collection, entry.kaynakId);
  async function cancelBoth(reason: string): Promise<string> {
    if (path && !(await mayTakeBack(repository, path, payment)))
      return 'Kendine yapılan ödemeyi iptal edemezsin; patron iptal eder.';
    const behind = path ? { path, more } : undefined;
    await cancelCashEntry(repository, { payment: behind, cashId: entry.id, reason, label });
    return 'İptal edildi.';
  }
  showSnackMessage(await whileBusy('İptal ediliyor…', cancelBoth(answer.reason)));
}

const tellOfCountDifference = (entry: CashMovementRecord) =>
  ask({
    title: 'Kasa sayım farkı',
    text: `${countDifferenceDay(entry, new Date())}. Kasayı yanlış saydıysan yeniden say. Sebebi sonradan bulunduysa farkı patron iptal eder.`,
    answers: { Kapat: undefined },
    last: { variant: 'text' },
  });

async function offerOwnPage(entry: CashMovementRecord, { name, page }: PaymentPage) {
  const open = await ask({
    title: `Bu gider ${name} sayfasından geldi`,
    text: `${cashEntrySummary(entry, new Date())}. Yanlışsa ${name} sayfasından iptal et; kasadaki gider de birlikte iptal olur.`,
    answers: { Kapat: false, [`${name} sayfasını aç`]: true },
  });
  if (open) void pushScreen(page);
}
