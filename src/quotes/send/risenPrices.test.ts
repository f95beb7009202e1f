import { expect, test } from 'vitest';
import { lineItem } from '#/model/lineItem';
import { risenPricesText } from '#/quotes/send/risenPrices';

const line = (stokId: string, birimFiyat: number) =>
  lineItem.read({ stokId, ad: stokId, birimFiyat }, new Date(0), {});
const stockCards = ['Boru', 'Gaz', 'Klima', 'Vana'].map((id) => ({ id, satisFiyati: 100 }));

test('who prolongs an offer reads which of its goods have risen, each once and not all', () => {
  const textOf = (...malzemeler: ReturnType<typeof line>[]) => risenPricesText({ malzemeler }, stockCards);
  expect(textOf(line('Boru', 100), line('Elle', 1))).toBe('');
  expect(textOf(line('Boru', 99), line('Gaz', 100), line('Boru', 98), line('Vana', 1))).toBe(
    'Güncel fiyatı daha yüksek: Boru, Vana. ',
  );
  expect(textOf(...['Boru', 'Gaz', 'Klima', 'Vana'].map((id) => line(id, 1)))).toBe(
    'Güncel fiyatı daha yüksek: Boru, Gaz, Klima, … ',
  );
});
