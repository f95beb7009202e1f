import { describe, expect, test } from 'vitest';
import { addDays, isSameDay } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { cashCustody, cashCustodyBalances, cashHandover, heldCash } from '#/model/cashCustody';
import { cashDeskOpening, cashMovement, expectedCashInHand } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { collections } from '#/model/collections';
import { contract } from '#/model/contract';
import { customer } from '#/model/customer';
import { device, devicesWithMaintenanceDue } from '#/model/device';
import { earningsBalance, technicianBalanceSummary } from '#/model/earnings';
import { job, jobBalanceDue, jobsWithWarrantyEnding } from '#/model/job';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { quote, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { isMap, type RecordKind, type RecordOf, type Shape } from '#/model/record';
import { staffMovement } from '#/model/staffMovement';
import { stockCard } from '#/model/stockCard';
import { stockReservation } from '#/model/stockReservation';
import { supplierBalance, supplierMovement } from '#/model/supplierMovement';
import type { Fields } from '#/model/writes';
import { demoCompany } from '#cloud/local/demo/company';
import { openingCash } from '#cloud/local/demo/story/money';
import { technicians } from '#cloud/local/demo/story/people';
import { openTestCloud } from '#cloud/local/functions/testCloud';

/** Nobody has been paid in the old way since the demo began. */
const unused = ['maasOdemeleri', 'ustaOdemeleri', 'primOdemeleri'];
const kinds = Object.entries(collections).flatMap(([name, kind]) =>
  kind && !unused.includes(name) ? [[name, kind as unknown as RecordKind<Shape>] as const] : [],
);

/** As a database client gives it: dates are no plain dates. */
function stored(value: unknown): unknown {
  if (value instanceof Date) return { toDate: () => value };
  if (Array.isArray(value)) return value.map(stored);
  return isMap(value)
    ? Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, stored(entry)]))
    : value;
}

function openBooks(now: Date) {
  const { writes } = demoCompany(now);
  const documents = new Map(writes.map((write) => [write.path, 'set' in write ? write.set : {}]));
  const inCollection = (name: string, owner = 'patron'): [id: string, fields: Fields][] =>
    [...documents]
      .filter(([path]) => path.startsWith(`users/${owner}/${name}/`))
      .map(([path, fields]) => [path.split('/')[3]!, fields]);
  return {
    now,
    documents,
    inCollection,
    all: <S extends Shape>(name: string, kind: RecordKind<S>, owner?: string) =>
      inCollection(name, owner).map(
        ([id, fields]) => kind.read(id, stored(fields) as Fields, now) as RecordOf<RecordKind<S>>,
      ),
  };
}

/**
 * A reader may know fewer keys of a map than the server writes, and gives missing ones their default. An id that the
 * server stores as '' is none.
 */
const agrees = (read: unknown, written: unknown): boolean =>
  (read === null && written === '') ||
  (isMap(read) && isMap(written)
    ? Object.keys(read).every((key) => !(key in written) || agrees(read[key], written[key]))
    : Array.isArray(read) && Array.isArray(written)
      ? read.length === written.length && read.every((entry, index) => agrees(entry, written[index]))
      : JSON.stringify(read) === JSON.stringify(written));

const sum = (numbers: Iterable<number>) => [...numbers].reduce((total, one) => total + one, 0);
const groupSums = <T>(list: readonly T[], key: (one: T) => string, amount: (one: T) => number) => {
  const sums = new Map<string, number>();
  for (const one of list) sums.set(key(one), (sums.get(key(one)) ?? 0) + amount(one));
  return sums;
};

describe.each([
  ['a spring morning', '2027-04-05T06:10:00Z'],
  ['a Sunday night in summer', '2027-07-04T22:00:00Z'],
])('the demo business on %s', (_, moment) => {
  const books = openBooks(new Date(moment));
  const { now, documents, inCollection, all } = books;

  test('every record names people and records that exist', () => {
    const references: { [key: string]: string } = {
      musteriId: 'musteriler',
      cihazId: 'cihazlar',
      stokId: 'stok',
      tedarikciId: 'tedarikciler',
      teklifId: 'teklifler',
      randevuId: 'randevular',
      isId: 'isler',
      kasaId: 'kasa',
      satisciUid: '',
      atananUid: '',
      ustaUid: '',
    };
    const broken: string[] = [];
    for (const [path, fields] of documents) {
      const business = fields.isletmeUid ?? path.split('/')[1];
      for (const [key, name] of Object.entries(references)) {
        const id = fields[key];
        const meant = name ? `users/${business}/${name}/${id}` : `users/${id}`;
        if (id && !documents.has(meant)) broken.push(`${path} ${key}: ${meant}`);
      }
    }
    expect(broken).toEqual([]);
  });

  test('a salesperson sees the customers whom he quotes and meets', () => {
    const own = new Set(
      all('musteriler', customer).flatMap((one) => (one.satisciUid === 'satis' ? one.id : [])),
    );
    const quotes = all('teklifler', quote).filter((one) => one.hazirlayanUid === 'satis');
    const meetings = all('randevular', appointment).filter((one) => one.atananUid === 'satis');
    expect([...quotes, ...meetings].filter((one) => !own.has(one.musteriId!))).toEqual([]);
  });

  test('readers find everything as it was written', () => {
    const lost = new Set<string>();
    for (const [name, kind] of kinds) {
      expect(inCollection(name).length, name).toBeGreaterThan(0);
      for (const [id, fields] of inCollection(name)) {
        const again = kind.whole(kind.read(id, stored(fields) as Fields, new Date(0)) as never);
        for (const key of Object.keys(again)) {
          if (key in fields && !agrees(again[key], fields[key])) lost.add(`${name}.${key}`);
        }
      }
    }
    expect([...lost]).toEqual([]);
  });

  test('stock is the sum of its movements, in the depot and in the vehicles', () => {
    const moved = groupSums(
      inCollection('stokHareketleri').map(([, one]) => one),
      (one) => `${one.tasiyici ?? 'depo'} ${one.stokId}`,
      (one) => one.miktar as number,
    );
    const there = new Map(all('stok', stockCard).map((card) => [`depo ${card.id}`, card.miktar]));
    for (const [holder, { kalemler }] of inCollection('zimmetler')) {
      for (const line of Object.values(kalemler as { [key: string]: { stokId: string; miktar: number } }))
        there.set(`${holder} ${line.stokId}`, line.miktar);
    }
    for (const [place, quantity] of moved) expect(there.get(place) ?? 0, place).toBeCloseTo(quantity, 5);
    expect(Math.min(...there.values())).toBeGreaterThanOrEqual(0);

    const promised = all('rezervasyonlar', stockReservation).flatMap((one) => Object.entries(one.kalemler));
    const reserved = groupSums(
      promised,
      ([card]) => card,
      ([, quantity]) => quantity,
    );
    for (const card of all('stok', stockCard))
      expect(card.rezerve).toBeCloseTo(reserved.get(card.id) ?? 0, 5);
  });

  test('what was sold less what was paid is what customers owe', () => {
    const payments = all('tahsilatlar', collection);
    const paid = groupSums(
      payments,
      (one) => one.isId || one.teklifId,
      (one) => one.tutar,
    );
    for (const one of all('teklifler', quote)) {
      expect(one.odenen + one.iadeEdilen, one.id).toBe(paid.get(one.id) ?? 0);
      expect(one.odenen).toBeLessThanOrEqual(quoteNetTotal(one));
    }
    const left = new Map(inCollection('isler').map(([id, { kalan }]) => [id, kalan]));
    for (const one of all('isler', job)) {
      expect(one.odenen, one.id).toBe(paid.get(one.id) ?? 0);
      expect(left.get(one.id)).toBe(jobBalanceDue(one));
    }
  });

  test('the cash desk, staff and wholesalers hold what their entries say', () => {
    const payments = all('tahsilatlar', collection);
    const movements = all('kasa', cashMovement);
    const [opening] = all('kasaTanimlari', cashDeskOpening).filter((one) => one.id === 'acilis');
    const expected = expectedCashInHand(opening!, payments, movements, now);
    const neverCounted = movements.map((one) => ({ ...one, kaynak: '' }));
    const founded = { tutar: openingCash, tarih: new Date(0) };
    expect(expected).toBe(expectedCashInHand(founded, payments, neverCounted, now));
    expect(expected).toBeGreaterThan(0);

    const balances = cashCustodyBalances(
      all('nakitZimmet', cashCustody),
      all('nakitTeslimleri', cashHandover),
    );
    const inHand = sum(payments.filter((one) => one.zimmetUid).map((one) => one.tutar));
    const handedOver = movements.filter((one) => one.kaynak === 'nakitTeslimi').map((one) => one.tutar);
    expect(sum(balances.map(heldCash))).toBe(inHand - sum(handedOver));
    expect(Math.min(...balances.map((one) => heldCash(one) - one.pending))).toBeGreaterThanOrEqual(0);

    const invoiced = sum(all('alisFaturalari', purchaseInvoice).map((one) => one.genelToplam));
    const settled = movements.filter((one) => one.kategori === 'Toptancı ödemesi').map((one) => one.tutar);
    const byCard = payments.filter((one) => one.tedarikciId).map((one) => one.tutar);
    const debt = supplierBalance(all('tedarikciHareketleri', supplierMovement));
    expect(debt).toBe(invoiced - sum(settled) - sum(byCard));

    const visits = all('randevular', appointment);
    const entries = all('personelHareketleri', staffMovement);
    for (const uid of technicians) {
      const own = entries.filter((one) => one.kisiUid === uid);
      const summary = technicianBalanceSummary(
        [],
        own,
        visits.filter((one) => one.atananUid === uid),
      );
      // At most two months of work wait for their pay.
      expect(earningsBalance(summary), uid).toBeGreaterThan(-10_000);
      expect(earningsBalance(summary), uid).toBeLessThan(120_000);
    }
  });

  test('the office keeps up with its calls, so that the owner sees what is worth a look', () => {
    const customers = all('musteriler', customer);
    expect(devicesWithMaintenanceDue(all('cihazlar', device), customers, now).length).toBeLessThan(12);
    expect(jobsWithWarrantyEnding(all('isler', job), customers, now).length).toBeLessThan(12);
  });

  test('every screen has something to show', () => {
    const found = new Set<string>();
    for (const [path, fields] of documents) {
      const name = path.split('/')[2];
      for (const key of ['durum', 'onay', 'ustaOnay', 'kontrol', 'tur'])
        if (fields[key]) found.add(`${name} ${key} ${fields[key]}`);
    }
    const expected = {
      'teklifler durum': 'taslak gonderildi kabul ret revize iptal',
      'teklifler onay': 'bekliyor onaylandi reddedildi sinirAlti',
      'randevular durum': 'bekliyor yolda basladi tamam iptal',
      'randevular kontrol': 'bekliyor eksik tamam',
      'randevular tur': 'is kesif gorusme',
      'malzemeTalepleri durum': 'bekliyor hazir teslim reddedildi',
      'malzemeTalepleri ustaOnay': 'bekliyor onaylandi duzeltme',
      'malzemeTalepleri tur': 'liste iade kabul satis kullanim',
      'satinAlmalar durum': 'onayda onaylandi siparis kismen tamam',
      'alisFaturalari durum': 'mal-bekliyor alindi',
      'sayimlar durum': 'sayiliyor onayda tamam',
      'atolyeKayitlari durum': 'atolyede iade',
      'nakitTeslimleri durum': 'bekliyor onaylandi',
      'personelHareketleri tur': 'maas satisPrimi avans odeme mahsup',
      'sozlesmeler durum': 'aktif',
    };
    const wanted = Object.entries(expected).flatMap(([field, words]) =>
      words.split(' ').map((word) => `${field} ${word}`),
    );
    expect(wanted.filter((state) => !found.has(state))).toEqual([]);
    const days = all('randevular', appointment).filter(
      (one) => one.zaman > now && one.zaman < addDays(now, 8),
    );
    expect(days.length).toBeGreaterThan(12);
  });

  test('what is over looks so, and contracts don’t all end at once', () => {
    const paid = all('teklifler', quote).filter((one) => one.asamalar.tahsilat);
    expect(paid.length).toBeGreaterThan(50);
    // Who sells boilers has eight stages.
    expect(paid.filter((one) => Object.keys(one.asamalar).length !== 8)).toEqual([]);
    const ends = all('sozlesmeler', contract).map((one) => formatDate(one.bitis!, 'y-MM'));
    expect(new Set(ends).size).toBeGreaterThan(6);
  });

  test.each(['tekkisi', 'temsilci'])(
    '%s has something to do today, something finished and a debt',
    (owner) => {
      const visits = all('randevular', appointment, owner);
      const today = visits.filter((one) => isSameDay(one.zaman, now) && one.durum === 'bekliyor');
      expect(today).toHaveLength(2);
      expect(visits.filter((one) => one.durum === 'tamam')).not.toEqual([]);
      const owed = [
        ...all('isler', job, owner).map(jobBalanceDue),
        ...all('teklifler', quote, owner).map(quoteOpenBalance),
      ];
      expect(owed.filter((left) => left > 0)).toHaveLength(1);
      expect(owed.filter((left) => left === 0)).not.toEqual([]);
    },
  );
});

test('the same day gives the same business', () => {
  const [one, again] = [1, 2].map(() => JSON.stringify(demoCompany(new Date('2026-03-04T10:00:00Z'))));
  expect(one === again).toBe(true);
}, 30_000);

test('planting the demo sets nothing in motion', async () => {
  const cloud = await openTestCloud(demoCompany(new Date('2026-03-04T10:00:00Z')));
  expect(cloud.stored('users/patron')).toMatchObject({ firmaAdi: 'Poyraz İklimlendirme', isletme: true });
  expect(await cloud.accounts.getUser('usta1')).toBeDefined();
  expect(cloud.messages()).toEqual([]);
}, 30_000);
