import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { confirmCancelCashEntry } from '#/cash/cancel/confirmCancelCashEntry';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { cashMovement } from '#/model/cashMovement';
import { type RecurringExpenseRecord, recurringExpense } from '#/model/recurringExpense';
import { now, owner } from '#/model/samples.test.support';

const colleague = vi.hoisted(() => ({ acts: () => {} }));
vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/cash/cancel/cancelCashEntry', () => ({ stillStands: async () => true }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({ showSnackMessage: () => {} }));
vi.mock('#/kit/dialogs/askCancellationReason', () => ({
  askCancellationReason: async () => {
    colleague.acts();
    return { reason: 'iki kez' };
  },
}));

test('a rent whose next month is paid while the question stands there isn’t asked for again', async () => {
  const rent = (sonAy: string) => [recurringExpense.read('kira', { ad: 'Kira', sonAy }, now)];
  const recurringExpenses = new BehaviorSubject<RecurringExpenseRecord[]>(rent('2026-12'));
  const paid = { kaynak: 'tekrar', kaynakId: 'kira', tutar: 900, gider: true };
  const cancel = async () => {
    const session = { repository: repositoryFor(owner), recurringExpenses };
    await confirmCancelCashEntry(session as never, cashMovement.read('k', paid, now));
    return vi.mocked(trackPendingWrite).mock.lastCall![0].length;
  };
  expect(await cancel()).toBe(2);
  colleague.acts = () => recurringExpenses.next(rent('2027-01'));
  expect(await cancel()).toBe(1);
});
