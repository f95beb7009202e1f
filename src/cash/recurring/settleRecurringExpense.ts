/*
 * Asks whether one month of a recurring expense was paid and writes the answer. The order matters:
 * first the amount, then a look for the same payment typed by hand, and only then a check against
 * the live list, because both dialogs leave time for others to answer. What remains is either a
 * cash entry together with the closed month, or the closed month alone.
 */
import type { SessionState } from '#/account/SessionState';
import { askAmount } from '#/cash/askAmount';
import { payMonthWrites, skipMonthWrite, typedPayment } from '#/cash/recurring/recurringExpenseWrites';
import { loadCashEntriesSince } from '#/data/cashQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { addDays } from '#/kit/text/calendar';
import { formatDateLong, formatDayMonth, formatMonthName, monthKey, relativeDayText } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';

const settledMeanwhile = 'bu ay daha önce kapatılmış';

/** "Ödendi mi?", for one month of an expense: pays it out of the cash desk, or closes it without money. */
export async function settleRecurringExpense(
  { repository, recurringExpenses }: Pick<SessionState, 'repository' | 'recurringExpenses'>,
  expense: RecurringExpenseRecord,
  due: Date,
): Promise<void> {
  const month = formatMonthName(due);
  const now = new Date();
  // The keys sort as text in the order of the months, '2026-02' before '2026-03'. Only a past
  // month gets this sentence.
  const leavesToday = monthKey(due) < monthKey(now) ? ' Kasadan bugün düşer.' : '';
  const answer = await askAmount({
    title: `${expense.ad}: ${month}`,
    text: `Ödeme günü ${formatDateLong(due)} (${relativeDayText(due, now)}). Ödendiyse kasaya gider olarak yazılır.${leavesToday}`,
    label: 'Ödenen tutar',
    hint: 'Fatura gibi her ay değişiyorsa düzelt.',
    proposed: expense.tutar,
    yes: 'Ödendi',
    instead: 'Bu ay yok',
  });
  // Leaving the question unanswered writes nothing, so the month stays open. Closing without money
  // skips the search for a typed payment, as no entry will be written.
  if (answer === undefined) return;
  if (answer !== 'instead' && !(await isUnwritten(repository, expense, due, answer))) return;

  // Somebody else may have answered while the question was open.
  const latest = recurringExpenses.value?.find(({ id }) => id === expense.id);
  // sonAy is the latest closed month and covers those before it: with '2026-03' an answer for
  // February is dropped. An expense that is no longer in the list ends here too.
  if (!latest || (latest.sonAy && latest.sonAy >= monthKey(due))) {
    showSnackMessage(`${expense.ad}: ${settledMeanwhile}; yeniden yazılmadı.`);
    return;
  }
  if (answer === 'instead') {
    trackPendingWrite([skipMonthWrite(repository, expense, due)], 'Düzenli gider');
    showSnackMessage(`${expense.ad}: ${month} atlandı.`);
    return;
  }
  // A fresh clock, since the dialogs may have stood open for a while and this moment decides what
  // counts as this month.
  const writes = payMonthWrites(expense, due, answer, { repository, newId, now: new Date() });
  trackPendingWrite(writes, 'Gider ödemesi', settledMeanwhile);
  showSnackMessage(`${expense.ad} kasaya yazıldı: ${formatLira(answer)}.`);
}

/**
 * True when no matching entry is found, or when the user says that it is a separate expense.
 */
async function isUnwritten(
  repository: DataRepository,
  expense: RecurringExpenseRecord,
  due: Date,
  amount: number,
): Promise<boolean> {
  // Looks from a week before the due day, so a bill due on 5 March is found from 26 February on. A
  // failed load counts as no entries: the check is a help and must not block the payment.
  const entries = await loadCashEntriesSince(repository, addDays(due, -7)).catch(() => []);
  const typed = typedPayment(entries, expense, amount);
  return (
    !typed ||
    confirmAction({
      title: 'Ayrı bir gider mi?',
      text: `${formatDayMonth(typed.tarih)} günü kasaya elle ${formatLira(amount)} yazılmış: ${typed.aciklama || typed.kategori}. Aynı ödemeyse vazgeç ve "Bu ay yok" de; yoksa kasadan iki kez çıkar.`,
      yes: 'Ayrı gider, yaz',
      destructive: false,
    })
  );
}
