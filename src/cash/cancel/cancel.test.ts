import { expect, test } from 'vitest';
import { cashCancelQuestion, cashEntrySummary, reopenedExpense } from '#/cash/cancel/cashEntryCancellation';
import {
  collectionCancelErrorText,
  collectionCancelledMessage,
  collectionCancelQuestion,
} from '#/cash/cancel/collectionCancelTexts';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { recurringExpense } from '#/model/recurringExpense';
import { plain, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 3, 5, 10);

test('only the month settled last is asked for again', () => {
  const rent = (sonAy: string) => [recurringExpense.read('kira', { ad: 'Kira', sonAy }, now)];
  const paid = cashMovement.read(
    'k',
    { kategori: 'Kira', tutar: 900, kaynak: 'tekrar', kaynakId: 'kira' },
    now,
  );
  expect(plain(cashEntrySummary(paid, now))).toBe('Kira, 900 ₺, 5 Mart');
  expect(reopenedExpense(paid, rent('2026-03'))?.sonAy).toBe('2026-02');
  expect(reopenedExpense(paid, rent('2026-04'))).toBeUndefined();
  expect(reopenedExpense(paid, [])).toBeUndefined();
  expect(reopenedExpense({ ...paid, kaynak: '' }, rent('2026-03'))).toBeUndefined();
});

test('of a count’s difference the question says what goes and what stays', () => {
  const missed = cashMovement.read('k', { aciklama: 'Sayım: sayılan 500 ₺', kaynak: 'sayim' }, now);
  expect(cashCancelQuestion(missed, momentAt(2027, 1, 2))).toEqual({
    title: 'Sayım farkı iptal edilsin mi?',
    text: 'Sayım: sayılan 500 ₺, 5 Mart 2026. Sebebi bulunduysa iptal et: gidere ve kâra girmez. "Kasada şu an" değişmez; tutmuyorsa yeniden say.',
  });
});

test('the question says where the money goes back to', () => {
  const question = (document: Fields) =>
    plain(collectionCancelQuestion(collection.read('t', { tutar: 250, ...document }, now), now));
  expect(question({ musteriAd: 'Ece Öz', teklifId: 'q' })).toBe(
    'Ece Öz, 250 ₺, 5 Mart. Kasadan düşer; tutar satışın kalanına geri eklenir.',
  );
  expect(question({ isId: 'j', yontem: 'Toptancı POS', tedarikciId: 't' })).toBe(
    'Tahsilat, 250 ₺, 5 Mart. Kasadan düşer; tutar işin kalanına geri eklenir. Toptancının carisindeki POS kaydı da kalkar.',
  );
  const held = { teklifId: 'q', yontem: 'Nakit', zimmetUid: 'burak' };
  expect(question(held)).toContain('Satışçının üzerindeki nakitten düşer');
  expect(collectionCancelledMessage(collection.read('t', held, now), 0)).toBe(
    'Ödeme iptal edildi; satışçının üzerindeki nakitten düştü.',
  );
  expect(question({})).toBe('Tahsilat, 250 ₺, 5 Mart. Kasadan düşer.');
  // He may have paid the same on that day of other years.
  const earlier = { tarih: stored(momentAt(2023, 12, 17)) };
  expect(question(earlier)).toBe('Tahsilat, 250 ₺, 17 Aralık 2023. Kasadan düşer.');
  const onSale = collection.read('t', { teklifId: 'q' }, now);
  expect(plain(collectionCancelledMessage(onSale, 250))).toBe(
    'Ödeme iptal edildi; kasadan düştü. Satışın kalanı 250 ₺.',
  );
  expect(collectionCancelledMessage(onSale, 0)).toBe('Ödeme iptal edildi; kasadan düştü.');
  // A sales representative has no cash desk.
  expect(collectionCancelQuestion(onSale, now, false)).toMatch(/\. Tutar satışın kalanına geri eklenir\.$/);
  expect(plain(collectionCancelledMessage(onSale, 250, false))).toBe(
    'Ödeme iptal edildi. Satışın kalanı 250 ₺.',
  );
});

const generic =
  'Cevap gelmedi; internet bağlantını kontrol et. Satırında "İptal edildi" yazmıyorsa yeniden dene.';
test.each([
  ['functions/failed-precondition', 'Önce iadeyi kasadan iptal et.', 'Önce iadeyi kasadan iptal et.'],
  ['functions/permission-denied', 'PERMISSION_DENIED', generic],
  ['functions/unavailable', 'Sunucu kapalı.', generic],
  ['functions/deadline-exceeded', 'deadline-exceeded', generic],
])('the server failed with %s "%s"', (code, message, text) => {
  expect(collectionCancelErrorText(Object.assign(new Error(message), { code }))).toBe(text);
});
