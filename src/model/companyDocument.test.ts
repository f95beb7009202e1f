import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  companyDocument,
  companyDocumentState,
  companyDocumentSummaries,
  compareDocumentsByExpiry,
  deleteCompanyDocumentWrites,
  knownDocuments,
  saveCompanyDocumentWrites,
} from '#/model/companyDocument';
import { removed } from '#/model/writes';

const today = momentAt(2026, 12, 30, 18);
const ending = (bitis: Date | null, id = 'b') =>
  companyDocument.read(id, { tur: 'x', ad: 'Belge', bitis: bitis && { toDate: () => bitis } }, today);

test('a document is valid on its last day and warns 60 days ahead', () => {
  const states = [-1, 0, 60, 61].map((days) =>
    companyDocumentState(ending(momentAt(2026, 12, 30 + days)), today),
  );
  expect(states).toEqual(['doldu', 'yaklasiyor', 'yaklasiyor', 'gecerli']);
  expect(companyDocumentState(ending(null), today)).toBe('suresiz');
});

test('those without an end stand last, and thirty are summed up', () => {
  const documents = [ending(null, 'endless'), ending(momentAt(2099, 12, 31), 'late'), ending(today, 'now')];
  expect(documents.sort(compareDocumentsByExpiry).map((one) => one.id)).toEqual(['now', 'late', 'endless']);
  const summaries = companyDocumentSummaries(Array(31).fill(documents[0]));
  expect(summaries).toHaveLength(30);
  expect(summaries[0]).toEqual({ id: 'now', ad: 'Belge', tur: 'diger', no: '', bitis: today, pdf: false });
});

test('a save keeps the summary whole, and reminders start anew only with another end', () => {
  const stored = ending(today, 'tse');
  const known = [ending(null, 'myk'), stored];
  const save = (saved: typeof stored, before?: typeof stored) =>
    saveCompanyDocumentWrites('p', saved, { known, stored: before }) as { set?: object; update?: object }[];
  // On another phone it was renewed and got another photo since the editor was opened.
  const opened = { ...stored, bitis: momentAt(2026, 1, 1), foto: 'old' };
  const [renamed, summary] = save({ ...opened, ad: 'TSE ' }, opened);
  expect(renamed!.update).toEqual({ ad: 'TSE' });
  expect(summary!.update).toMatchObject({
    belgeOzeti: [{ id: 'myk' }, { id: 'tse', ad: 'TSE', bitis: today }],
  });
  expect(save({ ...stored, bitis: null }, stored)[0]!.update).toEqual({ bitis: null, hatirlatilan: removed });
  expect(save(stored)[0]!.set).toMatchObject({ ad: 'Belge', bitis: today });
  expect(deleteCompanyDocumentWrites('p', 'myk', known)).toMatchObject([
    { path: 'users/p/isletmeBelgeleri/myk', delete: true },
    { path: 'users/p', update: { belgeOzeti: [{ id: 'tse' }] } },
  ]);
  // The second document that is entered without a connection.
  const first = [ending(null, 'first')];
  const ids = (confirmed: boolean) =>
    knownDocuments({ records: first, confirmed }, known).map(({ id }) => id);
  expect([ids(false), ids(true)]).toEqual([['first', 'myk', 'tse'], ['first']]);
});
