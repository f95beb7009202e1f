import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { missingGoods, receivedGoods } from '#/materials/depot/acceptGoodsOfInvoice';
import { handOverQuestion } from '#/materials/depot/handOver';
import { requestDetail, requestStatus, requestTitle } from '#/materials/depot/requestTexts';
import { returnCorrection } from '#/materials/depot/returnCorrection';
import { lineStock, stockShortages, withStockCards } from '#/materials/depot/stockCheck';
import { materialRequest } from '#/model/materialRequest';
import { stockCard } from '#/model/stockCard';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 12, 30, 9, 5);
const request = (fields: Fields) => materialRequest.read('t1', fields, now);
const linesOf = (...kalemler: Fields[]) => request({ kalemler }).kalemler;
const vana = { ad: 'Vana', miktar: 3, birim: 'adet', stokId: 'k1' };
const boru = { ad: 'Boru', miktar: 2, birim: 'metre' };
const cards = (miktar: number, fields: Fields = {}) => [
  stockCard.read('k1', { ad: 'Küresel vana', birim: 'adet', miktar, ...fields }, now),
];

test('only what is on the shelf is handed over, counted over all lines of a product', () => {
  const shortages = (shelf: number, lines: Fields[], fields?: Fields) =>
    stockShortages(linesOf(...lines), cards(shelf, fields), true);
  expect(shortages(3, [vana, boru])).toEqual([]);
  expect(shortages(2.999, [vana])).toHaveLength(1);
  expect(shortages(5, [vana, vana])).toEqual(['• Vana: istenen 6 adet, stokta 5 adet']);
  expect(shortages(0, [vana], { onay: 'bekliyor' })).toEqual([
    '• Vana: istenen 3 adet, stokta 0 adet (kart muhasebe onayında)',
  ]);
  // A card that this phone doesn't know can't be checked.
  expect(stockShortages(linesOf(vana), [], true)).toEqual([]);

  const [linked, written] = linesOf(vana, boru);
  expect(lineStock(linked!, cards(2))).toEqual({ text: 'Stokta 2 adet · YETMİYOR', isShort: true });
  expect(lineStock(linked!, cards(3)).isShort).toBe(false);
  expect(lineStock(linked!, []).text).toBe('Stoktan');
  expect(lineStock(written!, cards(3)).text).toBe('Stok dışı');

  const service = { kartTuru: 'hizmet' };
  expect(shortages(0, [vana], service)).toEqual([]);
  expect(lineStock(linked!, cards(0, service))).toEqual({ text: 'Hizmet', isShort: false });
});

test('a hand-over says what leaves the stock, and what does not', () => {
  const list = request({ tur: 'liste', ustaUid: 'h', ustaAd: 'Hasan', kalemler: [vana, boru] });
  expect(handOverQuestion(list).split('\n\n')).toEqual([
    'Hasan listedeki malzemeyi teslim aldı mı?',
    'Usta onaylayınca stoktan düşecek:\n• Vana: 3 adet',
    'Stokta kaydı yok, stoktan DÜŞMEYECEK:\n• Boru: 2 metre\nÜrün stokta varsa önce listede "Stoktakiyle eşleştir" ya da "Stoktan seç"e bas.',
    'Usta listeyi görüp onaylayınca zimmetine yazılır; yanlışsa düzeltme ister.',
  ]);
  expect(handOverQuestion(request({ tur: 'liste', kalemler: [vana] })).split('\n\n')).toEqual([
    'Listedeki malzeme teslim edildi mi?',
    'Hemen stoktan düşecek:\n• Vana: 3 adet',
    'Listede usta yok: kimse onaylamaz, kimsenin zimmetine yazılmaz.',
  ]);
  const crane = [stockCard.read('k2', { kartTuru: 'hizmet' }, now)];
  const withCrane = { ...list, kalemler: linesOf(vana, { ad: 'Vinç', stokId: 'k2' }) };
  expect(handOverQuestion(withCrane, crane)).toContain('düşecek:\n• Vana: 3 adet\n\nUsta listeyi');
  const ofFinishedJob = request({ tur: 'liste', ustaUid: 'h', kalemler: [vana], randevuBitti: true });
  expect(handOverQuestion(ofFinishedJob)).toContain('onaylayınca bu işte kullanılmış sayılır;');
  const extra = request({ ad: 'Vana', adet: 2, ustaUid: 'h', ustaAd: 'Hasan' });
  expect(handOverQuestion(extra).split('\n\n').slice(0, 2)).toEqual([
    'Hasan Vana × 2 teslim aldı mı?',
    'Stokta bu adla ürün yok, stoktan DÜŞMEYECEK. Başka adla varsa "Stoktan seç"e bas.',
  ]);

  // The depot has bought it since, and opened a card.
  const known = [stockCard.read('k2', { ad: 'VANA ', birim: 'adet' }, now)];
  expect(handOverQuestion(withStockCards(extra, known)).split('\n\n').slice(0, 2)).toEqual([
    'Hasan Vana × 2 adet teslim aldı mı?',
    'Usta onaylayınca stoktan düşecek:\n• Vana: 2 adet',
  ]);
  // It has the product under another name, and counts it in another unit.
  const chosen = { stokId: 'k3', birim: 'kg', miktar: 1 };
  expect(handOverQuestion(withStockCards(extra, known, chosen))).toContain('düşecek:\n• Vana: 1 kg');
  const inMetres = request({ ad: 'Vana', kalemler: [{ ...boru, ad: 'Vana' }] });
  const returned = request({ tur: 'iade', kalemler: [{ ...vana, stokId: '' }] });
  for (const one of [inMetres, returned]) expect(withStockCards(one, known)).toBe(one);
});

test('of a return only what was counted leaves the vehicle', () => {
  const sent = linesOf(vana, { ...boru, miktar: 2.5 });
  const counted = (...typed: string[]) => {
    const { kept, note } = returnCorrection(sent, typed);
    return [kept.map(({ miktar }) => miktar), note];
  };
  expect(counted('3', '2,5')).toEqual([[3, 2.5], undefined]);
  expect(counted('3', '')).toEqual([[3], 'Düzeltildi: Boru 2,5 metre → gelmedi']);
  expect(counted('1', '1.250')).toEqual([
    [1, 1.25],
    'Düzeltildi: Vana 3 adet → 1 adet; Boru 2,5 metre → 1,25 metre',
  ]);
  expect(counted('9', 'iki')).toEqual([[3, 2.5], undefined]);
  expect(counted('0', '-1')[0]).toEqual([]);
});

test('damaged goods are noted and stay out of the stock', () => {
  const counted = (gelen: number, hasarli: number) => ({ gelen, hasarli });
  const goods = linesOf(vana, boru);
  expect(receivedGoods(goods, { gelenler: [counted(2, 1), counted(0, 0)], not: 'irsaliye 7' })).toEqual({
    received: [{ ...goods[0], miktar: 2 }],
    note: 'Hasarlı: Vana 1 adet · irsaliye 7',
  });
  expect(receivedGoods(goods, { gelenler: [counted(3, 0), counted(2, 0)], not: '' }).note).toBe('');
  const missing = (...gelenler: ReturnType<typeof counted>[]) => missingGoods(goods, { gelenler, not: '' });
  expect(missing(counted(2, 1), counted(9, 0))).toEqual([]);
  expect(missing(counted(1, 1), counted(0, 0))).toEqual(['Vana 1 adet', 'Boru 2 metre']);
});

test('each card says what it is, for whom and how far', () => {
  const rows: [Fields, string, string, string][] = [
    [
      { tur: 'liste', musteriAd: 'Ece Öz', isAdi: 'Kombi', zaman: { toDate: () => now }, kalemler: [vana] },
      'Ece Öz · Kombi',
      'Usta: atanmadı · İş: 30 Aralık 09:05',
      'Hazırlanıyor 0/1',
    ],
    [
      { tur: 'liste', neden: 'Araç yenileme', ustaAd: 'Ali', durum: 'hazir' },
      'Araç yenileme · Ali',
      '30 Aralık 09:05',
      'Hazır, teslim bekliyor',
    ],
    [
      { tur: 'iade', neden: 'Artan malzeme', ustaAd: 'Ali', kalemler: [vana] },
      'İade · 1 kalem',
      'Ali · Artan malzeme · 30 Aralık 09:05',
      'İade geliyor',
    ],
    [
      { tur: 'liste', randevuIptal: true, durum: 'hazir' },
      'Müşteri',
      'Usta: atanmadı',
      'İş iptal edildi · rafa geri koy',
    ],
    [{ tur: 'liste', randevuBitti: true }, 'Müşteri', 'Usta: atanmadı', 'İş bitti'],
  ];
  for (const [fields, title, detail, status] of rows) {
    const one = request(fields);
    expect([requestTitle(one), requestDetail(one), requestStatus(one).text]).toEqual([title, detail, status]);
  }
});
