/*
 * Feeds small made-up activities to the digest and compares each section that isn't empty with
 * lines of plain text. Records go through the models' own readers, so the tests start from stored
 * fields. A shared start date and a helper for days make it plain which records are too old.
 */
import { expect, test } from 'vitest';
import type { RecentActivity } from '#/data/recentActivity';
import { activityLogEntry } from '#/model/activityLogEntry';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { job } from '#/model/job';
import { salaryPayment } from '#/model/olderPayments';
import { quote } from '#/model/quote';
import { stockMovement } from '#/model/stockMovement';
import type { Fields } from '#/model/writes';
import { buildExceptionDigest } from '#/reports/exceptions/buildExceptionDigest';

/**
 * The start is midnight at +03:00, which is 21:00 UTC on the 22nd.
 */
const since = new Date('2026-12-23T00:00:00+03:00');
/**
 * Nine o'clock UTC on a day of December, in an object with toDate as stored times have. Day 22
 * falls before the start, day 23 after it.
 */
const on = (day: number) => ({ toDate: () => new Date(Date.UTC(2026, 11, day, 9)) });
/**
 * The fields of a record cancelled on that day; more can add to them or replace them.
 */
const cancelled = (day: number, more: Fields = {}) => ({ iptal: true, iptalTarihi: on(day), ...more });

/** What stands under the sections that have something: "title | subtitle | amount | link". */
function told(activity: Partial<RecentActivity>, largeExpense = 5000): Record<string, string[]> {
  // Each test names only the lists it cares about, and the rest stay empty.
  const nothing: RecentActivity = {
    quotes: [],
    cashEntries: [],
    collections: [],
    salaryPayments: [],
    movements: [],
    log: [],
    jobs: [],
  };
  const sections = buildExceptionDigest(
    { ...nothing, ...activity },
    { since, ownerUid: 'patron', largeExpense },
  );
  // Sections without lines are dropped, so an expected object also proves that no other section
  // has anything. A missing amount or link becomes "-", and a link without an id ends in its
  // slash.
  return Object.fromEntries(
    sections
      .filter(({ items }) => items.length > 0)
      .map(({ key, items }) => [
        key,
        items.map(({ title, subtitle, amount, link }) =>
          [title, subtitle, amount ?? '-', link ? `${link.kind}/${link.id}` : '-'].join(' | '),
        ),
      ]),
  );
}

test('discounts that somebody else gave', () => {
  // Labour of 800 and two pieces at 100 make 1000 before the discount, so 125 is 12.5 percent and
  // 100 is 10 percent.
  const discounted = (id: string, more: Fields) =>
    quote.read(
      id,
      {
        no: 7,
        musteriAd: 'Ece Öz',
        iscilik: 800,
        malzemeler: [{ ad: 'Vana', miktar: 2, birimFiyat: 100 }],
        indirim: 125,
        onay: 'onaylandi',
        onaylayan: 'Selim',
        onaylayanUid: 'mudur',
        onayTarihi: on(28),
        ...more,
      },
      since,
    );
  // Two of these remain, the later approval first and without a name, as its approver is blank.
  // The others drop out because the owner approved, because the 22nd is too early, or because
  // there is no discount.
  const quotes = [
    discounted('eighth', {}),
    discounted('later', { indirim: 100, onaylayan: '', onayTarihi: on(29) }),
    discounted('own', { onaylayanUid: 'patron' }),
    discounted('old', { onayTarihi: on(22) }),
    discounted('none', { indirim: 0 }),
  ];
  expect(told({ quotes })).toEqual({
    indirim: [
      'T-0007 · Ece Öz | İndirim %10 | 100 | teklif/later',
      'T-0007 · Ece Öz | İndirim %12,5 · onaylayan Selim | 125 | teklif/eighth',
    ],
  });
});

test('a cancellation is one line, with its reason and the way to it', () => {
  // The id matters here: the cancelled salary names the entry "salary" as its own, so only the
  // salary's line may appear.
  const entry = (id: string, fields: Fields) => cashMovement.read(id, fields, since);
  // The records are cancelled on different days, and the lines must come newest first across all
  // kinds. The sale's labour of 90 less a discount of 100 is expected as 0, not −10. The job has
  // no customer and so no link.
  expect(
    told({
      quotes: [
        // Cancelled by an approver, who left his words with the approval.
        quote.read(
          'q',
          {
            no: 3,
            durum: 'iptal',
            tur: 'perakende',
            iscilik: 90,
            indirim: 100,
            onayNotu: 'Vazgeçti',
            onayTarihi: on(24),
          },
          since,
        ),
      ],
      jobs: [
        job.read(
          'j',
          cancelled(25, { formNo: 57, islemler: ['Bakım'], iscilik: 400, iptalEden: 'Elif' }),
          since,
        ),
        job.read('old', cancelled(22), since),
      ],
      cashEntries: [
        entry('salary', cancelled(26, { gider: true, tutar: 900 })),
        entry('fuel', cancelled(27, { gider: true, tutar: 50_000, aciklama: 'Mazot', iptalSebep: 'Çift' })),
      ],
      salaryPayments: [
        salaryPayment.read('m', cancelled(26, { kasaId: 'salary', ad: 'Can', tutar: 900 }), since),
      ],
      collections: [collection.read('c', cancelled(28, { yontem: 'Nakit', tutar: 10 }), since)],
    }),
  ).toEqual({
    iptal: [
      'Tahsilat · Nakit | sebep yok | 10 | kasa/',
      'Kasa gideri · Mazot | Çift | 50000 | kasa/',
      'Maaş ödemesi · Can | sebep yok | 900 | maas/',
      'İş · form 57 · Bakım | sebep yok · Elif | 400 | -',
      'Satış T-0003 | Vazgeçti | 0 | teklif/q',
    ],
  });
});

test('differences that a count found', () => {
  // A movement of the kind sayim on card s, unless the given fields say otherwise.
  const movement = (day: number, fields: Fields) =>
    stockMovement.read('x', { tarih: on(day), stokId: 's', tur: 'sayim', ...fields }, since);
  // Only a sayim movement with a source leads to the count. The second has no source and the third
  // is a correction, so both lead to the card. A quarter of a kilogram is told as 250 gr.
  const movements = [
    movement(29, { ad: 'Vana', miktar: -3, kaynak: 'count', yapan: 'Kemal' }),
    movement(28, { miktar: 0.25, birim: 'kg', konum: 'arac' }),
    movement(27, { ad: 'Gaz', miktar: 0, tur: 'duzeltme', kaynak: 'count', aciklama: 'Elle' }),
  ];
  // A difference at the cash desk is an ordinary cash entry whose source is sayim; an expense
  // means that money was missing, an income that there was too much.
  const ofDesk = (day: number, gider: boolean, iptal = false) =>
    cashMovement.read(
      'f',
      { gider, tutar: 9000, kaynak: 'sayim', aciklama: 'Sayım', tarih: on(day), iptal },
      since,
    );
  // The entry of the 28th is cancelled and that of the 22nd too old, which leaves one shortage and
  // one surplus.
  const cashEntries = [ofDesk(30, true), ofDesk(28, true, true), ofDesk(26, false), ofDesk(22, true)];
  expect(told({ movements, cashEntries })).toEqual({
    sayim: [
      'Kasa: 9.000\u00a0₺ eksik | Sayım | - | kasa/',
      'Vana: −3 adet | Sayım farkı · Kemal | - | sayim/count',
      'Stok kartı: +250 gr | Araç sayım farkı | - | stok/s',
      'Gaz: −0 adet | Düzeltme · Elle | - | stok/s',
      'Kasa: 9.000\u00a0₺ fazla | Sayım | - | kasa/',
    ],
  });
});

test('large expenses begin at the limit, and nobody is told of them without one', () => {
  // The amount serves as id too, and the date is the 24th unless another is given.
  const expense = (tutar: number, more: Fields = {}) =>
    cashMovement.read(`${tutar}`, { gider: true, tutar, tarih: on(24), ...more }, since);
  const cashEntries = [
    expense(5000),
    expense(4999),
    expense(7000, { gider: false }),
    expense(8000, { iptal: true }),
    // Bills of another month, by the day on which they were paid.
    expense(6000, { tarih: on(1), odendi: on(26) }),
    expense(6001, { odendi: on(20) }),
  ];
  // 5000 meets the limit exactly and 4999 misses it. The 6000 counts by its payment on the 26th,
  // while 6001 was paid on the 20th and is too old.
  expect(told({ cashEntries })).toEqual({
    cikis: ['Gider |  | 6000 | kasa/', 'Gider |  | 5000 | kasa/'],
  });
  expect(told({ cashEntries }, 0)).toEqual({});
});

test('what the log says of others', () => {
  // The event's name is also its text, so the expected lines show which event got through.
  const step = (olay: string, yapanUid = 'depo') =>
    activityLogEntry.read(olay, { olay, yapanUid, yazi: olay, yapanAd: 'Kemal', tarih: on(25) }, since);
  // The price change is the owner's own and drops out; a new customer belongs to none of the
  // sections.
  const log = [
    step('stok.arsiv'),
    step('stok.fiyat', 'patron'),
    step('toptanci.vkn'),
    step('satinalma.iptal'),
    step('musteri.yeni'),
  ];
  expect(told({ log })).toEqual({
    fiyat: ['stok.arsiv | Kemal | - | stok/'],
    toptanci: ['toptanci.vkn | Kemal | - | toptanci/'],
    satinalma: ['satinalma.iptal | Kemal | - | satinalma/'],
  });
});
