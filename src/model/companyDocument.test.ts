import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  companyDocument,
  companyDocumentState,
  companyDocumentSummaries,
  companyDocumentWrite,
  compareDocumentsByExpiry,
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

test('a save writes what was changed, and reminders start anew only with another end', () => {
  const stored = ending(today, 'tse');
  const save = (saved: typeof stored, opened?: typeof stored) => companyDocumentWrite('tse', saved, opened);
  expect(save({ ...stored, ad: 'TSE ' }, stored)).toEqual({ path: 'tse', update: { ad: 'TSE' } });
  const endless = { bitis: null, hatirlatilan: removed };
  expect(save({ ...stored, bitis: null }, stored)).toEqual({ path: 'tse', update: endless });
  expect(save(stored)).toMatchObject({ set: { ad: 'Belge', bitis: today } });
});
