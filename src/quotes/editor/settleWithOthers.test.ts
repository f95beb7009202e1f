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
  const prices = { labourList: [], stockCards: [] };
  const edit = { draft: draftOf(form), person: owner, business: owner, ...prices, opened, isRevision };
  const at = { id: isRevision ? 'new' : 'q', no: 7, now };
  const saving = { form, edit, customer: ayse, devices: [], opened, meeting: undefined, ...at };
  const settled = await settleWithOthers(repositoryFor(owner), saving);
  const said = others.asked;
  others.asked = [];
  const place = settled?.opened?.musteriOnay ? `${settled.id}, over a signature` : settled?.id;
  return [place, ...said];
}

test('what others did with a quote meanwhile is neither lost nor changed under the customer', async () => {
  const cheaper = { indirim: '100' };
  expect(await save({ not: 'Kat 3', onay: 'onaylandi', onaylayan: 'Selim' }, cheaper)).toEqual(['q']);
  expect(await save({ musteriAd: 'Ayşe Demirci' }, { musteriAd: 'Ayşe Demircan' })).toEqual(['q']);
  expect(await save({ indirim: 50 }, cheaper)).toEqual(['q', 'Teklif bu arada değişti']);
  const sent = { durum: 'gonderildi' } as const;
  expect(await save(sent, cheaper)).toEqual(['new', 'Teklif bu arada müşteriye gitti']);
  others.says = false;
  expect((await save({ indirim: 50 }, cheaper))[0]).toBeUndefined();
});

test('a signature is given up only by who knows of it', async () => {
  const signed = { durum: 'gonderildi', musteriOnay: { imza: 'x', ad: 'Ayşe', tarih: now } } as const;
  const question = 'Müşteri bu teklifi bu arada onayladı';
  for (const isRevision of [true, false]) {
    others.says = true;
    expect(await save(signed, { indirim: '100' }, isRevision)).toEqual(['new, over a signature', question]);
    others.says = false;
    expect(await save(signed, { indirim: '100' }, isRevision)).toEqual([undefined, question]);
  }
});

test('a quote is decided or replaced once', async () => {
  const tooLate = 'Teklif bu arada sonuçlanmış ya da revize edilmiş; yazdıkların kaydedilmedi.';
  expect(await save({ durum: 'gonderildi' }, {}, true)).toEqual(['new']);
  expect(await save({ durum: 'revize', sonrakiId: 'r' }, {}, true)).toEqual([undefined, tooLate]);
  expect(await save({ durum: 'kabul' }, { not: 'x' })).toEqual([undefined, tooLate]);
});
