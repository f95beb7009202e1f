import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { now, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import {
  pendingApprovalQuotes,
  quoteMatchesListFilter,
  quoteMatchesSearch,
  usableFilter,
} from '#/quotes/list/quoteListFilter';

const offer = (id: string, fields: Fields) => quote.read(id, { iscilik: 100, ...fields }, now);
const due = stored('2026-12-30T00:00:00Z');

const quotes = [
  offer('taslak', {}),
  offer('bekleyen', { onay: 'bekliyor', tarih: stored('2026-12-20T09:00:00Z') }),
  offer('sorulacak', { durum: 'gonderildi', kararTarihi: due }),
  offer('imzalı', { durum: 'gonderildi', kararTarihi: due, musteriOnay: { ad: 'Ece', tarih: due } }),
  offer('borçlu', { durum: 'kabul', odenen: 99 }),
  offer('ödenmiş', { durum: 'kabul', odenen: 100 }),
  offer('iptal', { durum: 'iptal', onay: 'bekliyor' }),
  // Nobody can decide about these, nor ask their customers.
  offer('reddedilen', { durum: 'ret', onay: 'bekliyor' }),
  offer('eskisi', { durum: 'revize', onay: 'bekliyor' }),
  offer('onaysız', { onay: 'reddedildi', kararTarihi: due }),
];

test.each([
  ['acik', 'taslak bekleyen sorulacak imzalı onaysız'],
  ['onay', 'bekleyen'],
  ['donus', 'sorulacak'],
  ['kabul', 'borçlu ödenmiş'],
  ['alacak', 'borçlu'],
  ['ret', 'iptal reddedilen'],
] as const)('"%s" shows %s', (filter, ids) => {
  const shown = quotes.filter((one) => quoteMatchesListFilter(one, filter, now));
  expect(shown.map(({ id }) => id).join(' ')).toBe(ids);
});

test('the oldest request comes first, also when the list no longer reaches back to it', () => {
  const old = offer('eski', { onay: 'bekliyor', tarih: stored('2025-01-01T09:00:00Z') });
  expect(pendingApprovalQuotes(quotes, [old, quotes[1]!]).map(({ id }) => id)).toEqual(['eski', 'bekleyen']);
});

test('who works alone approves nothing and collects on his jobs', () => {
  const asked = ['onay', 'alacak', 'kabul', 'x', undefined];
  const usable = (fields: Fields) => asked.map((key) => usableFilter(key, user.read('u', fields, now)));
  expect(usable({})).toEqual(['acik', 'acik', 'kabul', 'acik', 'acik']);
  expect(usable({ isletme: true })).toEqual(['onay', 'alacak', 'kabul', 'acik', 'acik']);
  expect(usable({ rol: 'temsilci' })).toEqual(['acik', 'alacak', 'kabul', 'acik', 'acik']);
});

test('the search knows numbers, Turkish letters and words in any order', () => {
  const found = offer('q', { no: 42, musteriAd: 'Işıl ŞÜKRÜ', aciklama: 'Kombi değişimi' });
  for (const query of ['42', 't-0042', 'isil', 'IŞIL', 'sukru isil', 'degisim']) {
    expect(quoteMatchesSearch(found, query), query).toBe(true);
  }
  expect(quoteMatchesSearch(found, 'ışıl klima')).toBe(false);
});
