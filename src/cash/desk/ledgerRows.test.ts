import { expect, test } from 'vitest';
import {
  collectionRowTexts,
  groupLedgerRowsByDay,
  ledgerDayLabel,
  movementRowTexts,
} from '#/cash/desk/ledgerRows';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { now, owner, stored } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const at = (date: Date) => ({ tarih: { toDate: () => date } });
const cancelled = { iptal: true, iptalSebep: 'yanlış', iptalEden: 'Ada' };
const paid = (document: Fields) => collection.read('t', document, now);
const moved = (document: Fields) => cashMovement.read('k', document, now);

test('midnight in Turkey parts the days; what was cancelled stays in sight', () => {
  const days = groupLedgerRowsByDay(
    [paid(at(momentAt(2026, 12, 29, 23, 59)))],
    [moved(at(momentAt(2026, 12, 30, 0, 1))), moved({ ...at(momentAt(2026, 12, 30, 9)), ...cancelled })],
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
  for (const [document, texts] of rows) expect(collectionRowTexts(paid(document), owner)).toEqual(texts);
});

test.each([true, false])('cash names the employee who took it, with a team or without: %s', (isletme) => {
  const ekip = { uye: { ad: 'Emre Uslu', durdu: true } };
  const says = (document: Fields) =>
    collectionRowTexts(paid({ alan: 'Emre Uslu', ...document }), readUserProfile('patron', { isletme, ekip }))
      .subtitle;
  expect(says({ yontem: 'Nakit' })).toBe('Nakit · iş ödemesi · Emre Uslu aldı');
  // A transfer is in nobody's pocket, and the owner has no desk beside his own.
  expect(says({ yontem: 'Havale' })).toBe('Havale · iş ödemesi');
  expect(says({ yontem: 'Nakit', alan: 'Eski Tesisat' })).toBe('Nakit · iş ödemesi');
  expect(says({ yontem: 'Nakit', zimmetUid: 'uye' })).not.toMatch('Emre');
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
    [
      { gider: true, kategori: 'Yakıt', giren: 'Ada', odendi: stored(now) },
      'Gider · elle girildi · 30 Aralık günü yazıldı · Ada',
    ],
    [{ kategori: 'Diğer gelir', ...cancelled }, 'Gelir · elle girildi\nİptal: yanlış · Ada'],
  ];
  for (const [document, subtitle] of rows) expect(movementRowTexts(moved(document)).subtitle).toBe(subtitle);
});
