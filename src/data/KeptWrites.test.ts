/*
 * Tests `KeptWrites` with the phone's storage, its documents, the server and the message bar all
 * replaced by plain variables. A test keeps writes, then refuses them or looks back after a
 * restart, and reads the outcome from `said`, `unread` and `preferences`. A restart is a second
 * `start()`: `preferences` lives outside the instance and carries over, while whatever the
 * instance held is gone. Time is faked, so `settled()` comes before a look at what is stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { KeptWrites } from '#/data/KeptWrites';
import { nameOfKept, noteOfKept, subjectOfKept } from '#/data/keptWrite';
import type { Found } from '#/data/writeBatch';
import { type Fields, plus, serverTime, type Write } from '#/model/writes';

const refusal = Object.assign(new Error(), { code: 'permission-denied' });
const nothing: Found = { fields: null, isWaiting: false };
const now = new Date('2026-12-30T09:00:00Z');

const preferences = new Map<string, string>();
let documents: { [path: string]: Found };
/**
 * Overrides `documents` when the server is asked; an `Error` stands for a failed request and is
 * thrown.
 */
let onServer: { [path: string]: Found | Error };
let said: string[];
let uid: string | null;
let isSeen: boolean;
let answer: () => void;

/** The application as it starts: what the phone keeps is there, the rest is forgotten. */
function start() {
  // Stays open until the test calls `answer`, which belongs to the latest start only.
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Counts from 1 again after a restart, so two starts that both keep writes would give the same
  // ids.
  let ids = 0;
  return new KeptWrites({
    signedInUid: () => uid,
    keys: async (beginning) => [...preferences.keys()].filter((key) => key.startsWith(beginning)),
    read: async (key) => preferences.get(key) ?? '',
    write: async (key, text) => void preferences.set(key, text),
    remove: async (key) => void preferences.delete(key),
    newId: () => `${++ids}`,
    async find(path, where) {
      // Asked of the server, a path falls back to the phone's document and then to `nothing`,
      // which reads as a record that doesn't exist.
      const found = (where === 'server' && onServer[path]) || documents[path] || nothing;
      if (found instanceof Error) throw found;
      return found;
    },
    allAnswered: () => answered,
    say: (message) => said.push(message),
    shows: (message) => said.at(-1) === message,
    isSeen: () => isSeen,
  });
}
const subjects = ({ unread }: KeptWrites) =>
  unread.get().map((one) => subjectOfKept(one).replaceAll('\u00a0', ' '));
const unread = (phone: KeptWrites) =>
  subjects(phone).map((subject, index) => `${subject}: ${phone.unread.get()[index]!.red}`);
/**
 * Five seconds are enough for a refusal told in the bar to be cleared from storage.
 */
const settled = () => vi.advanceTimersByTimeAsync(5000);

beforeEach(() => {
  vi.useFakeTimers({ now });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  preferences.clear();
  [documents, onServer, said, uid, isSeen] = [{}, {}, [], 'satis', true];
});
afterEach(() => vi.useRealTimers());

const customer: Write = { path: 'users/b/musteriler/m', set: { ad: 'Ayşe Demir', tel: '0532' } };
/**
 * One payment in three writes: it is told once as 400 ₺, not as 1.200 ₺, and named after
 * `musteriAd`, not `kisiAd`.
 */
const payment: Write[] = [
  { path: 'users/b/teklifler/t', update: { odenen: plus(400) } },
  { path: 'users/b/tahsilatlar/p', set: { musteriAd: 'Ayşe Demir', tutar: 400, tarih: now } },
  { path: 'users/b/nakitZimmet/p', set: { kisiAd: 'Burak Tan', tutar: 400 } },
];

test('a refusal is told in the bar, money until it was read, also after a restart', async () => {
  const phone = start();
  await phone.refuse(phone.keep([customer], 'Müşteri'), refusal);
  expect(said).toEqual([
    'Müşteri (Ayşe Demir) kaydedilmedi: bu işlem için yetkin yok; değişiklik geri alındı.',
  ]);
  await settled();
  expect(preferences.size).toBe(0);

  // The reason given with the writes replaces the general one about rights.
  await phone.refuse(phone.keep(payment, 'Ödeme', 'satış bu arada iptal edilmiş'), refusal);
  const told = ['400 ₺ · Ayşe Demir: satış bu arada iptal edilmiş'];
  expect(unread(phone)).toEqual(told);
  await settled();

  // The next person on this phone doesn't read it.
  uid = 'ofis';
  await phone.lookBack(uid);
  expect(unread(phone)).toEqual([]);
  uid = 'satis';
  const later = start();
  await later.lookBack(uid);
  expect(unread(later)).toEqual(told);
  expect(said).toHaveLength(1);
  later.forget(...later.unread.get());
  await settled();
  expect([unread(later), preferences.size]).toEqual([[], 0]);
});

test('who changes a record that others have ended isn’t told that he may not', async () => {
  const phone = start();
  const count: Write = { path: 'users/b/sayimlar/s', merge: { satirlar: { k: { sayilan: 4 } } } };
  await phone.refuse(phone.keep([count], 'Sayım'), refusal);
  expect(said).toEqual([
    'Sayım kaydedilmedi: bu arada değişmiş ya da yetkin kalmamış olabilir; değişiklik geri alındı.',
  ]);
});

test('a change is named after its record, also when that is gone', async () => {
  const phone = start();
  documents['users/b/musteriler/g'] = { fields: { ad: 'Rana Ak' }, isWaiting: false };
  // The update has no name in it, so it must be taken from the document now, before the next line
  // removes that.
  const kept = phone.keep([{ path: 'users/b/musteriler/g', update: { not: 'Köpek var' } }], 'Müşteri');
  delete documents['users/b/musteriler/g'];
  await phone.refuse(kept, refusal);
  expect(said[0]).toContain('Müşteri (Rana Ak) kaydedilmedi');
});

test('after a restart it still says whose record it was, for a device its customer', async () => {
  const there = (fields: Fields): Found => ({ fields, isWaiting: false });
  documents = {
    'users/b/musteriler/g': there({ ad: 'Rana Ak' }),
    'users/b/cihazlar/c': there({ marka: 'Baymak', musteriId: 'g' }),
  };
  const first = start();
  first.keep([{ path: 'users/b/musteriler/g', update: { not: 'Köpek var' } }], 'Müşteri');
  first.keep([{ path: 'users/b/cihazlar/c', update: { konum: 'Balkon' } }], 'Cihaz');
  // Device d is in no document; its own `musteriId` leads to the customer.
  first.keep([{ path: 'users/b/cihazlar/d', set: { marka: 'Arçelik', musteriId: 'g' } }], 'Yeni cihaz');
  const sent = first.keep([{ path: 'users/b/cihazlar/c', update: { konum: 'Salon' } }], 'Cihaz');
  // A write that went through must not come up again: four were kept, three are told.
  first.forget(sent);
  await settled();

  // With no documents left, the names can only come from what was stored with the writes.
  documents = {};
  const phone = start();
  // Not awaited, since the server's answer comes only with the next line.
  void phone.lookBack(uid);
  answer();
  await settled();
  expect(phone.unread.get().map(nameOfKept)).toEqual([
    'Müşteri (Rana Ak)',
    'Cihaz (Rana Ak)',
    'Yeni cihaz (Rana Ak)',
  ]);
});

test('the pay of several people is named after none of them', async () => {
  const phone = start();
  // Two amounts of 30.000 add up to 60.000 ₺, but the names differ, so none is told.
  const pay = ['Burak Tan', 'Derya Koç'].map((kisiAd, index) => ({
    path: `users/b/personelHareketleri/${index}`,
    set: { kisiAd, tutar: 30_000 },
  }));
  await phone.refuse(phone.keep(pay, 'Maaş ve prim', 'bu arada başkası yazmış'), refusal);
  expect(unread(phone)).toEqual(['60.000 ₺: bu arada başkası yazmış']);
});

test('the bar shows one message: several refusals, or one that nobody sees, wait to be read', async () => {
  const phone = start();
  const other = { ...customer, set: { ad: 'Kemal Uslu' } };
  await phone.refuse(phone.keep([customer], 'Müşteri'), refusal);
  // The second refusal finds the first still in the bar, and both move to `unread`.
  await phone.refuse(phone.keep([other], 'Müşteri'), refusal);
  await settled();
  expect(unread(phone)).toEqual([
    'Ayşe Demir: bu işlem için yetkin yok',
    'Kemal Uslu: bu işlem için yetkin yok',
  ]);
  phone.forget(...phone.unread.get());
  await phone.refuse(phone.keep([other], 'Müşteri'), refusal);
  // Another message covers the refusal before its time is up, so it counts as not read.
  said.push('Randevu kaydedildi.');
  await settled();
  expect(unread(phone)).toHaveLength(1);
  phone.forget(...phone.unread.get());
  isSeen = false;
  await phone.refuse(phone.keep([other], 'Müşteri'), refusal);
  expect([unread(phone).length, said.length]).toEqual([1, 3]);
});

test('a note from a customer’s is never only told in the bar: it would be lost with it', async () => {
  // About 1500 characters, which have to come back whole from this start and from the next.
  const note = `3 metre boru. ${'Ölçü '.repeat(300)}`.trim();
  const phone = start();
  const survey: Write = { path: 'users/b/randevular/r', update: { durum: 'tamam', kesifNotu: note } };
  await phone.refuse(phone.keep([survey], 'Keşif', 'iş iptal edildi'), refusal);
  await settled();
  const later = start();
  await later.lookBack(uid);
  expect([said, phone.unread.get().map(noteOfKept), later.unread.get().map(noteOfKept)]).toEqual([
    [],
    [note],
    [note],
  ]);
});

test('what an earlier start left behind is judged by its receipts once the server has answered', async () => {
  const change = (path: string): Write => ({ path: `users/b/${path}`, update: { not: 'Yeni' } });
  const first = start();
  // Each `makbuz` is the path of a receipt document, and a receipt that exists proves that its
  // write arrived.
  const [onPhone, there, lists, waiting] = [
    [customer],
    [change('isler/j')],
    // Of this nothing but the receipt tells.
    [{ path: 'users/b/isler/k', update: { islemler: ['Bakım'] } }],
    [change('isler/sending')],
  ].map((writes) => first.keep(writes, 'Kayıt').makbuz);
  first.keep([change('isler/l')], 'Kayıt');
  await settled();
  expect(preferences.size).toBe(5);
  expect(new Set([onPhone, there, lists, waiting]).size).toBe(4);
  // Earlier versions kept no receipt: nobody knows, and nobody is alarmed.
  for (const [key, text] of preferences)
    if (text.includes('isler/l')) preferences.set(key, JSON.stringify({ ...JSON.parse(text), makbuz: '' }));

  const receipt: Found = { fields: { zaman: now }, isWaiting: false };
  // The first has its receipt here; the second's is only on the server, and its changed `not` must
  // not pass for a refusal; k has none anywhere, and so is refused; the last is still waiting.
  documents = {
    [onPhone!]: receipt,
    [waiting!]: { ...receipt, isWaiting: true },
    // A colleague has written it anew since, and somebody else has deleted the customer.
    'users/b/isler/j': { fields: { not: 'Başka' }, isWaiting: false },
    'users/b/isler/k': { fields: { ad: 'Kombi bakımı' }, isWaiting: false },
  };
  onServer[there!] = receipt;
  const phone = start();
  const looked = phone.lookBack(uid);
  await settled();
  // Nothing is judged before the server has answered.
  expect(preferences.size).toBe(5);
  answer();
  await settled();
  const told = ['Kombi bakımı: bu arada değişmiş ya da yetkin kalmamış olabilir'];
  // Left are k, until it is read, and the one still waiting; the entry without a receipt went
  // silently.
  expect([unread(phone), preferences.size]).toEqual([told, 2]);

  // The phone has sent it, and can't ask just now.
  delete documents[waiting!];
  // A failed question proves nothing, so the write is neither dropped nor told, but asked about
  // again later.
  onServer[waiting!] = new Error('offline');
  await vi.advanceTimersByTimeAsync(40_000);
  expect([unread(phone), preferences.size]).toEqual([told, 2]);
  onServer[waiting!] = receipt;
  await vi.advanceTimersByTimeAsync(40_000);
  await looked;
  expect([unread(phone), preferences.size]).toEqual([told, 1]);
});

test.each<[string, Write[], string]>([
  [
    'a hand-over',
    [{ path: 'users/b/nakitTeslimleri/n', set: { kisiAd: 'Burak', tutar: 500 } }],
    '500 ₺ · Burak',
  ],
  [
    'a count, with the difference that it wrote',
    [
      { path: 'users/b/kasa/sayim_1', set: { tutar: 200, aciklama: 'Sayım' } },
      { path: 'users/b/kasaTanimlari/acilis', set: { tur: 'acilis', tutar: 9800 } },
    ],
    '9.800 ₺ · Sayım',
  ],
  [
    'a sale, whose money is a change of its own',
    [{ path: 'users/b/teklifler/t', update: { durum: 'kabul', sonucTarihi: serverTime } }],
    'Ece Ak',
  ],
  [
    'a debt paid with others',
    [1, 2].map((n) => ({ path: `users/b/tahsilatlar/${n}`, set: { musteriAd: 'Ece Ak', tutar: n * 100 } })),
    '300 ₺ · Ece Ak',
  ],
  ['a note on a sale', [{ path: 'users/b/teklifler/t', update: { not: 'Yarın' } }], 'Ece Ak'],
])('%s is told with its amount and name', async (_, writes, subject) => {
  documents['users/b/teklifler/t'] = { fields: { musteriAd: 'Ece Ak', toplam: 625 }, isWaiting: false };
  isSeen = false;
  const phone = start();
  await phone.refuse(phone.keep(writes, 'Kayıt'), refusal);
  expect(subjects(phone)).toEqual([subject]);
  // The name is the last part of the subject, so `500 ₺ · Burak` gives `Kayıt (Burak)`.
  expect(nameOfKept(phone.unread.get()[0]!)).toBe(`Kayıt (${subject.split(' · ').at(-1)})`);
});
