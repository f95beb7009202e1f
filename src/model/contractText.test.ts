import { expect, test } from 'vitest';
import { fillContractTemplate } from '#/model/contractText';
import { quote } from '#/model/quote';
import { user } from '#/model/user';

const now = new Date('2026-12-28T09:00:00Z');

test.each([
  [
    'haric',
    '{TOPLAM} bedelle, yarısı ({TOPLAM} / 2) peşin',
    '1.000 TL + KDV bedelle, yarısı (1.000 TL + KDV / 2) peşin',
  ],
  ['dahil', '{TOPLAM} bedelle', '1.000 TL bedelle'],
  ['', '{TOPLAM} bedelle', '1.000 TL bedelle'],
  // The firm says itself what its total means.
  ['haric', '{TOPLAM} + KDV', '1.000 TL + KDV'],
  ['haric', '{TOPLAM} (K.D.V. hariç)', '1.000 TL (K.D.V. hariç)'],
  ['haric', '{TOPLAM}. Katma Değer Vergisi alıcıya aittir.', '1.000 TL. Katma Değer Vergisi alıcıya aittir.'],
])('the customer signs the sum that he will owe: %s, %s', (fiyatKdv, sozlesmeMetni, expected) => {
  const business = user.read('u', { sozlesmeMetni, fiyatKdv: 'dahil' }, now);
  const offer = quote.read('q', { iscilik: 1000, fiyatKdv: fiyatKdv || 'yok' }, now);
  expect(fillContractTemplate(business, offer, 'Burak', now)).toBe(expected);
});
