import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { cashCustody, cashCustodyBalances, cashHandover, heldCash } from '#/model/cashCustody';
import {
  cashMovement,
  cashMovementToMap,
  cashSourceLabel,
  expectedCashInHand,
  latestEntries,
  startOfDeskBook,
} from '#/model/cashMovement';
import { collection, collectionToMap, isCashMethod, validateWholesalerPos } from '#/model/collection';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const movement = (document: Fields) => cashMovement.read('h1', document, now);
const payment = (document: Fields) => collection.read('t1', document, now);

test('a typed movement names no source, and only a true expense is one', () => {
  const typed = movement({ gider: 'true', tutar: 1249.9, aciklama: ' ' });
  expect(cashMovementToMap(typed)).toEqual({
    gider: false,
    tutar: 1249,
    kategori: '',
    aciklama: '',
    tarih: now,
  });
  expect(cashMovementToMap({ ...typed, kaynak: 'sayim' })).toMatchObject({ kaynak: 'sayim', kaynakId: '' });
  const rows: [Fields, string][] = [
    [{ kaynak: 'tekrar' }, 'her ay ödenen'],
    [{ gider: true, kategori: 'Toptancı ödemesi' }, "Toptancılar'dan"],
    [{ kategori: 'Toptancı ödemesi' }, 'elle girildi'],
  ];
  for (const [document, label] of rows) expect(cashSourceLabel(movement(document))).toBe(label);
});

test('the desk should hold what came in less what went out, from the count until now', () => {
  const tomorrow = { tarih: stored(momentAt(2026, 12, 31)) };
  const before = { tarih: stored(momentAt(2026, 11, 28, 12)) };
  const counted = momentAt(2026, 12, 1);
  expect(
    expectedCashInHand(
      { tutar: 1000, tarih: counted, beklenen: 1000 },
      [
        payment({ tutar: 500 }),
        payment({ tutar: 70, zimmetUid: 'u1' }),
        payment({ tutar: 40, tedarikciId: 't' }),
        payment({ tutar: 9, ...tomorrow }),
        payment({ tutar: 350, iptal: true }),
      ],
      [
        movement({ tutar: 200, gider: true }),
        movement({ tutar: 300, gider: true, iptal: true }),
        movement({ tutar: 30 }),
        movement({ tutar: 2, tarih: stored(momentAt(2026, 12, 30, 23, 59)) }),
        movement({ tutar: 5, ...tomorrow }),
        movement({ tutar: 5, ...before }),
        movement({ tutar: 5, kaynak: 'sayim' }),
        // Rent goes by the day on which it was paid.
        movement({ tutar: 400, gider: true, ...before, odendi: stored(now) }),
        movement({ tutar: 600, gider: true, ...tomorrow, odendi: stored(now) }),
        movement({ tutar: 6, gider: true, odendi: before.tarih }),
      ],
      now,
    ),
  ).toBe(332);
});

test('what a count held and was cancelled since goes back; who only opened the desk names his money once', () => {
  const opening = { tutar: 1000, tarih: momentAt(2026, 12, 10, 18), telefonAni: momentAt(2026, 12, 10, 17) };
  const on = (day: number, hour = 12) => stored(momentAt(2026, 12, day, hour));
  const cancelled = (day: number, hour?: number) => ({ iptal: true, iptalTarihi: on(day, hour) });
  const before = { tarih: on(9) };
  const counted = { ...opening, beklenen: 0 };
  const rows: [string, Fields, ofCustomer: number, asExpense: number][] = [
    ['before the count, cancelled after it', { ...before, ...cancelled(11) }, 900, 1100],
    // By the clock of the computer on which it was counted, that was later.
    ['cancelled before the count', { ...before, ...cancelled(10, 17) }, 1000, 1000],
    ['after the count, cancelled', { tarih: on(11), ...cancelled(12) }, 1000, 1000],
    ['cash of a seller', { ...before, zimmetUid: 'burak', ...cancelled(11) }, 1000, 1100],
    ['a card for a wholesaler', { ...before, tedarikciId: 'isi', ...cancelled(11) }, 1000, 1100],
    ['what a count missed', { ...before, kaynak: 'sayim', ...cancelled(11) }, 900, 1000],
    ['a bill written late', { ...before, odendi: on(11) }, 1000, 900],
  ];
  for (const [name, fields, ofCustomer, asExpense] of rows) {
    const taken = [payment({ tutar: 100, ...fields })];
    const spent = [movement({ tutar: 100, gider: true, ...fields })];
    expect(expectedCashInHand(counted, taken, [], now), name).toBe(ofCustomer);
    expect(expectedCashInHand(counted, [], spent, now), name).toBe(asExpense);
    const onlyOpened = [taken, []].map((found) =>
      expectedCashInHand(opening, found, found[0] ? [] : spent, now),
    );
    expect(onlyOpened, name).toEqual([1000, 1000]);
  }
  const rent = movement({ tutar: 100, gider: true, ...before, odendi: on(11), kaynak: 'tekrar' });
  expect(expectedCashInHand(opening, [], [rent], now)).toBe(900);
  const paidAhead = movement({ tutar: 100, gider: true, tarih: on(31), odendi: on(11) });
  expect(expectedCashInHand(opening, [], [paidAhead], now)).toBe(900);
});

test('a count made by a clock that is an hour off holds what was entered before it, and nothing else', () => {
  const at = (hour: number, minutes: number) => momentAt(2026, 12, 30, hour, minutes);
  const spent = (id: string, tutar: number, date: Date) =>
    cashMovement.read(id, { gider: true, tutar, tarih: stored(date) }, now);
  const counted = at(9, 30);
  for (const hour of [8, 10]) {
    // On that computer twenty past nine is twenty past eight, or past ten.
    const before = [spent('own', 1, at(hour, 20)), spent('colleague', 2, at(9, 20))];
    const after = [spent('ownLater', 10, at(hour, 40)), spent('colleagueLater', 20, at(9, 40))];
    const telefonAni = at(hour, 30);
    const opening = {
      tutar: 1000,
      tarih: counted,
      telefonAni,
      sayilanlar: latestEntries(before, telefonAni),
    };
    const fromStore = [...before, ...after].filter(({ tarih }) => tarih >= startOfDeskBook(opening));
    expect(expectedCashInHand(opening, [], fromStore, now), `${hour}`).toBe(970);
  }
});

test('a wholesaler is stored only with the card that went through his terminal', () => {
  const paid = payment({ tutar: 100, yontem: 'Toptancı POS', tedarikciId: 't', tedarikciAd: 'Tesisat' });
  expect(collectionToMap(paid, 'Ada')).toMatchObject({ isId: '', tedarikciId: 't', alan: 'Ada' });
  expect(collectionToMap({ ...paid, yontem: 'Kart' }, 'Ada')).not.toHaveProperty('tedarikciId');
  expect(collectionToMap(paid, 'Ada')).not.toHaveProperty('iptal');
  expect(validateWholesalerPos('Toptancı POS', null)).toMatch(/Toptancıyı seç/);
  expect(validateWholesalerPos('Kart', null)).toBeNull();
  expect([isCashMethod(' NAKIT '), isCashMethod('Havale')]).toEqual([true, false]);
});

test('cash stays on a person until the office has counted it', () => {
  const custody = (document: Fields) => cashCustody.read('z', document, now);
  const handover = (document: Fields) => cashHandover.read('n', document, now);
  const balances = cashCustodyBalances(
    [
      custody({ kisiUid: 'a', kisiAd: 'Ada', tutar: 1000 }),
      custody({ kisiUid: 'a', tutar: 300, iptal: true }),
      custody({ kisiUid: 'b', kisiAd: 'Can', tutar: 2000 }),
      custody({ kisiUid: 'c', tutar: 50 }),
    ],
    [
      handover({ kisiUid: 'a', tutar: 650, alinanTutar: 600, durum: 'onaylandi' }),
      handover({ kisiUid: 'a', tutar: 400 }),
      handover({ kisiUid: 'b', tutar: 2000, durum: 'reddedildi' }),
      handover({ kisiUid: 'c', kisiAd: 'Ege', alinanTutar: 50, durum: 'onaylandi' }),
    ],
  );
  expect(balances.map((one) => [one.name, heldCash(one), one.pending])).toEqual([
    ['Can', 2000, 0],
    ['Ada', 400, 400],
  ]);
});
