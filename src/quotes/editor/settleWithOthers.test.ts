import { beforeEach, expect, test, vi } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { customer } from '#/model/customer';
import { type QuoteRecord, quote } from '#/model/quote';
import { readUserProfile } from '#/model/user';
import { draftOf, formOfQuote, type QuoteForm } from '#/quotes/editor/quoteForm';
import { settleWithOthers } from '#/quotes/editor/settleWithOthers';

const others = vi.hoisted(() => ({ latest: null as unknown, says: false, asked: [] as string[] }));
vi.mock('#/data/query', () => ({ newId: () => 'new' }));
vi.mock('#/data/quoteQueries', () => ({ quoteAsOfNow: async () => others.latest }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (text: string) => others.asked.push(text),
}));
vi.mock('#/kit/dialogs/confirmAction', () => ({
  confirmAction: async ({ title }: { title: string }) => {
    others.asked.push(title);
    return others.says;
  },
}));
beforeEach(() => Object.assign(others, { says: true, asked: [] }));

const now = new Date('2026-12-30T09:30:00Z');
const owner = readUserProfile('b', { isletme: true });
const ayse = customer.read('ayse', { ad: 'Ayşe Demir' }, now);
const opened: QuoteRecord = {
  ...quote.read('q', { no: 7, musteriAd: 'Ayşe Demir', iscilik: 1000, hazirlayanUid: 'b' }, now),
  tarih: now,
};

async function save(latest: Partial<QuoteRecord>, mine: Partial<QuoteForm>, isRevision = false) {
  others.latest = { ...opened, ...latest };
  const form = { ...formOfQuote(opened, ayse, isRevision), ...mine };
  const edit = { draft: draftOf(form), person: owner, business: owner, labourList: [], opened, isRevision };
  const place = { id: isRevision ? 'new' : 'q', no: 7, now };
  const saving = { form, edit, customer: ayse, devices: [], opened, meeting: undefined, ...place };
  const settled = await settleWithOthers(repositoryFor(owner), saving);
  return [settled?.id, ...others.asked];
}

test('what others did with a quote meanwhile is neither lost nor changed under the customer', async () => {
  const cheaper = { indirim: '100' };
  const signed = { imza: 'x', ad: 'Ayşe', tarih: now };
  expect(await save({ not: 'Kat 3', onay: 'onaylandi', onaylayan: 'Selim' }, cheaper)).toEqual(['q']);
  expect(await save({ indirim: 50 }, cheaper)).toEqual(['q', 'Teklif bu arada değişti']);
  others.asked = [];
  expect(await save({ durum: 'gonderildi', musteriOnay: signed }, cheaper)).toEqual([
    'new',
    'Teklif bu arada müşteriye gitti',
  ]);
  others.says = false;
  others.asked = [];
  expect((await save({ indirim: 50 }, cheaper))[0]).toBeUndefined();
});

test('a quote is decided or replaced once', async () => {
  const tooLate = 'Teklif bu arada sonuçlanmış ya da revize edilmiş; yazdıkların kaydedilmedi.';
  expect(await save({ durum: 'gonderildi' }, {}, true)).toEqual(['new']);
  expect(await save({ durum: 'revize', sonrakiId: 'r' }, {}, true)).toEqual([undefined, tooLate]);
  others.asked = [];
  expect(await save({ durum: 'kabul' }, { not: 'x' })).toEqual([undefined, tooLate]);
});
