/*
 * Checks how labour lines and the price list become named amounts for the technician, and when
 * such a name may stay.
 */
import { expect, test } from 'vitest';
import { labourLine } from '#/model/labourLine';
import { earningChoices, earningLabelFor, quoteEarningSuggestion } from '#/payroll/earning/earningChoices';

const earnings = { m: 750, s: 200 };
const line = (kalemId: string, ad: string, adet: number) =>
  labourLine.read({ kalemId, ad, adet }, new Date(), {});

// 1.5 × 750 = 1125, plus 200 is 1325. A line without a known item or with quantity 0 earns
// nothing, and nothing at all gives undefined.
test.each([
  [[line('m', 'Montaj', 2)], { ad: 'Montaj × 2', tutar: 1500 }],
  [[line('m', 'Montaj', 1.5), line('s', 'Söküm', 1)], { ad: 'Montaj × 1,5, Söküm', tutar: 1325 }],
  [[line('', 'Elle yazılan', 1), line('m', 'Montaj', 0)], undefined],
])('what a quote means for the technician', (lines, suggestion) => {
  expect(quoteEarningSuggestion(lines, earnings)).toEqual(suggestion);
});

test('the work is named as long as the amount is its own', () => {
  const item = (id: string, ad: string) => ({ id, ad, birim: 'iş', fiyat: 0 });
  const tariff = [{ ad: 'Bakım', tutar: 300 }];
  // "Keşif" has no earning and drops out; the tariff is ignored as soon as the list has items.
  const choices = earningChoices(tariff, earnings, [item('m', ' Montaj '), item('x', 'Keşif')]);
  expect(choices).toEqual([{ ad: 'Montaj', tutar: 750 }]);
  expect(earningChoices(tariff, earnings, [])).toEqual(tariff);
  expect(earningLabelFor('Montaj', 750, [...choices, undefined])).toBe('Montaj');
  // 700 isn't the 750 that "Montaj" earns, so the name is dropped.
  expect(earningLabelFor('Montaj', 700, choices)).toBe('');
});
