/*
 * Runs `editJobEarning` with the dialog, the fresh read of the job and the write replaced, and
 * checks what would be saved. `entered` is what the dialog returns; `latest` is the job as it
 * stands now and also catches the message shown. Both are shared and changed by the tests, so
 * their order matters.
 */
import { expect, test, vi } from 'vitest';
import type { SessionState } from '#/account/SessionState';
import { SharedLists } from '#/account/SharedLists';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointment } from '#/model/appointment';
import { now, owner } from '#/model/samples.test.support';
import { editJobEarning } from '#/payroll/earning/editJobEarning';

const job = appointment.read('is', {}, now);
const sessionWith = (lists: SharedLists) =>
  Object.assign(lists, { repository: repositoryFor(owner) }) as unknown as SessionState;

/**
 * Hoisted along with `entered`, because the mock factories below refer to them.
 */
const latest = vi.hoisted(() => ({ hakedis: 0, told: '' }));
const entered = vi.hoisted((): { amount: number | null; label: string } => ({
  amount: 900,
  label: 'Kombi montajı',
}));
vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/data/appointmentQueries', () => ({ appointmentAsOfNow: async () => latest }));
vi.mock('#/kit/pages/pageStack', () => ({
  openDialog: async () => entered,
}));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (text: string) => {
    latest.told = text;
  },
}));

test('what a colleague has written for the job meanwhile is told, and stays', async () => {
  const lists = new SharedLists();
  lists.labourPrices.next([]);
  lists.labourEarnings.next({});
  const write = () => editJobEarning(sessionWith(lists), job, undefined);
  // The job was opened with nothing written, but the fresh read says 700. The call must return
  // false and write nothing over it.
  latest.hakedis = 700;
  expect(await write()).toBe(false);
  expect(latest.told).toContain('700');
  expect(trackPendingWrite).not.toHaveBeenCalled();

  latest.hakedis = 0;
  expect(await write()).toBe(true);
  expect(trackPendingWrite).toHaveBeenCalledOnce();
});

test('an earning keeps the name of its work, also when the labour list comes after the tap', async () => {
  latest.hakedis = 0;
  const lists = new SharedLists();
  // Started but not awaited: both lists are still without a value and arrive only in the next
  // lines. The label can be kept only if the call waits for them, since 900 has to be matched with
  // "Kombi montajı".
  const written = editJobEarning(sessionWith(lists), job, undefined);
  lists.labourPrices.next([{ id: 'montaj', ad: 'Kombi montajı', birim: 'iş', fiyat: 0 }]);
  lists.labourEarnings.next({ montaj: 900 });
  expect(await written).toBe(true);
  // The newest call is read, whatever earlier tests left in the mock. Its first argument is an
  // array of writes.
  const [[write]] = vi.mocked(trackPendingWrite).mock.lastCall!;
  expect(write).toMatchObject({ update: { hakedis: 900, hakedisKalem: 'Kombi montajı' } });
});

// Both store an amount of 0, so the label alone tells a job settled at nothing from one still
// unwritten. The dialog's "Kombi montajı" is kept in neither case.
test.each([
  [0, 'Hak ediş yok'],
  [null, ''],
])('a typed 0 settles the job, an empty field leaves it unwritten: %s', async (amount, hakedisKalem) => {
  // This stays changed for whatever runs afterwards, so tests that count on 900 have to come
  // before.
  entered.amount = amount;
  const lists = new SharedLists();
  lists.labourPrices.next([]);
  lists.labourEarnings.next({});
  expect(await editJobEarning(sessionWith(lists), job, undefined)).toBe(true);
  const [[write]] = vi.mocked(trackPendingWrite).mock.lastCall!;
  expect(write).toMatchObject({ update: { hakedis: 0, hakedisKalem } });
});
