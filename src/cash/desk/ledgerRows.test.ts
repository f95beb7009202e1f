import { expect, test } from 'vitest';
import {
  collectionRowTexts,
  groupLedgerRowsByDay,
  ledgerDayLabel,
  ledgerFigures,
  movementRowTexts,
} from '#/cash/desk/ledgerRows';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const at = (date: Date) => ({ tarih: { toDate: () => date } });
const cancelled = { iptal: true, iptalSebep: 'yanlış', iptalEden: 'Ada' };
const paid = (document: Fields) => collection.read('t', document, now);
const moved = (document: Fields) => cashMovement.read('k', document, now);

test('the totals count exactly the rows that are neither cancelled nor still with staff', () => {
  const collections = [
    paid({ tutar: 1000 }),
    paid({ tutar: 70, zimmetUid: 'burak' }),
    paid({ tutar: 9, ...cancelled }),
  ];
  const movements = [
    moved({ tutar: 300 }),
    moved({ tutar: 40, kaynak: 'nakitTeslimi' }),
    moved({ tutar: 1500, gider: true }),
    moved({ tutar: 5, gider: true, ...cancelled }),
    moved({ tutar: 5, ...cancelled }),
  ];
  expect(ledgerFigures(collections, movements)).toEqual({
    collected: 1040,
    paidWholesalers: 0,
    typedIncome: 300,
    income: 1340,
    expense: 1500,
    net: -160,
  });
  const listed = groupLedgerRowsByDay(collections, movements).flatMap(({ entries }) => entries);
  expect(listed).toHaveLength(8);
});

test('midnight in Turkey parts the days', () => {
  const days = groupLedgerRowsByDay(
    [paid(at(momentAt(2026, 12, 29, 23, 59)))],
    [moved(at(momentAt(2026, 12, 30, 0, 1))), moved(at(momentAt(2026, 12, 30, 9)))],
  );
  expect(days.map(({ day, entries }) => [ledgerDayLabel(day, now), entries.length])).toEqual([
    ['Bugün · 30 Aralık', 2],
    ['29 Aralık', 1],
  ]);
});

test('a payment says who paid, for what, and where its money is', () => {
  const rows: [Fields, object][] = [
    [
      { musteriAd: 'ilker Işık', yontem: 'Nakit', teklifId: 'q', zimmetUid: 'burak' },
      {
        badge: 'İ',
        title: 'ilker Işık',
        subtitle: 'Nakit · satış ödemesi\nSatışçı aldı; kasaya teslimle girer',
      },
    ],
    [
      { isId: 'j', zimmetUid: 'burak', ...cancelled },
      { badge: '₺', title: 'Tahsilat', subtitle: 'iş ödemesi\nİptal edildi: yanlış · Ada' },
    ],
  ];
  for (const [document, texts] of rows) expect(collectionRowTexts(paid(document))).toEqual(texts);
});

test('a movement names its category and source once', () => {
  const rows: [Fields, string][] = [
    [
      { gider: true, kategori: 'Kasa sayım farkı', aciklama: 'Sayım', kaynak: 'sayim' },
      'Gider · kasa sayım farkı',
    ],
    [{ gider: true, kategori: 'Kira', aciklama: 'Dükkân', kaynak: 'tekrar' }, 'Gider · Kira · her ay ödenen'],
    [
      { gider: true, kategori: 'Kira', kaynak: 'tekrar', odendi: stored(now) },
      'Gider · her ay ödenen · 30 Aralık günü ödendi',
    ],
    [{ gider: true, kategori: 'Yakıt', giren: 'Ada' }, 'Gider · elle girildi · Ada'],
    [{ kategori: 'Diğer gelir', ...cancelled }, 'Gelir · elle girildi\nİptal: yanlış · Ada'],
  ];
  for (const [document, subtitle] of rows) expect(movementRowTexts(moved(document)).subtitle).toBe(subtitle);
});
