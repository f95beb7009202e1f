/*
 * Runs the app's live queries, one-time reads and server sums against the store of the test
 * support and checks which records come back, in what order and for whom. One business is written
 * before the tests, and each test adds its own documents to it through `put` or `write`, with
 * nothing here removing them afterwards. A test then asks as a given user through `repositoryOf`
 * and reads live answers through `live`. Because collections are shared, some tests compare exact
 * lists while others check only that certain ids are present or absent.
 */
import type { Observable } from 'rxjs';
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import {
  watchAppointmentsBetween,
  watchCompletedAppointments,
  watchCompletedAppointmentsBetween,
  watchOpenAppointmentsBefore,
} from '#/data/appointmentQueries';
import { watchCashEntriesBetween, watchCashSinceCount } from '#/data/cashQueries';
import { showMeetingsOfCustomer } from '#/data/customerBooks';
import { countCustomerRecords, watchWorkshopIntakes } from '#/data/customerQueries';
import { showContractFees, watchContractFees } from '#/data/jobQueries';
import {
  watchMaterialRequestsOfTechnician,
  watchOpenMaterialRequests,
  watchVehicle,
  watchVehicleRequests,
} from '#/data/materialQueries';
import { sumOfJobEarnings, sumOfTechnicianPayments } from '#/data/payrollQueries';
import { sumOfSupplierBalance, watchPurchases } from '#/data/purchaseQueries';
import { repositoryOf, write } from '#/data/query.test.support';
import { nextQuoteNumber, sentQuotesCountAndTotal, watchQuote, watchSentQuotes } from '#/data/quoteQueries';
import { loadRecentActivity } from '#/data/recentActivity';
import type { DataRepository } from '#/data/repository';
import { watchStockCount, watchStockMovementsOfItem } from '#/data/stockQueries';
import type { WholeList } from '#/data/watchWholeList';
import { technicianBalanceSummary } from '#/model/earnings';
import type { Fields } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

// Vitest lifts this call above the imports, so the query modules imported above get the test
// support in place of the real query functions.
vi.mock('#/data/query', () => import('#/data/query.test.support'));

/**
 * Month index 2 is March, so `day(2)` is 2 March at 09:00 UTC. Building on UTC keeps the instants
 * the same in whatever time zone the tests run.
 */
const day = (number: number) => new Date(Date.UTC(2026, 2, number, 9));
/**
 * Paths are relative to the business `firma`. Anything under another owner, or in a collection
 * outside `users`, has to go through `write` with its full path.
 */
const put = (documents: { [path: string]: Fields }) =>
  write(Object.entries(documents).map(([path, set]) => ({ path: `users/firma/${path}`, set })));

// These four people are the ones that later tests ask as. Only `veren` has `givesAppointments`,
// which makes his view of the plan differ from that of `satis`, though both are in the same
// department.
beforeAll(() =>
  write(
    buildBusiness({
      owner: 'firma',
      profile: { isletme: true },
      team: [
        { userName: 'satis', name: 'Selin', departments: ['satis'] },
        { userName: 'veren', name: 'Veli', departments: ['satis'], givesAppointments: true },
        { userName: 'depo', name: 'Deniz', departments: ['depo'] },
        { userName: 'usta', name: 'Ali', departments: ['usta'] },
      ],
    }).writes,
  ),
);

/** The newest result of a live query. */
function live<T>(query: Observable<T>): { value: T } {
  // Starts without a value, so reading `value` straight after the call relies on the query
  // answering during `subscribe`. Each later answer is put into the same object, so a caller who
  // keeps that object sees the newest one, while a caller who took `value` out keeps the old one.
  const latest = {} as { value: T };
  const subscription = query.subscribe((value) => Object.assign(latest, { value }));
  // `onTestFinished` works only while a test is running, so `live` can't be called at the top of
  // the file or in `beforeAll`.
  onTestFinished(() => subscription.unsubscribe());
  return latest;
}
/**
 * Joined in the order found, so comparing with a string checks the order of the records as well as
 * which they are.
 */
const ids = (found: { value: readonly { id: string }[] }) => found.value.map((one) => one.id).join(' ');
const wholeIds = (found: { value: WholeList<{ id: string }> }) => ids({ value: found.value.records });

test('a period includes its start and not its end; meetings are no work', () => {
  put({
    'randevular/start': { durum: 'tamam', zaman: day(2) },
    'randevular/meeting': { durum: 'tamam', zaman: day(3), tur: 'gorusme', satisciUid: 'satis' },
    'randevular/end': { durum: 'tamam', zaman: day(4) },
  });
  const finished = live(watchCompletedAppointmentsBetween(repositoryOf('firma'), day(2), day(4)));
  expect(wholeIds(finished)).toBe('start');
  // `satis` gets only the meeting that carries his uid, `veren` also the work at the start. The
  // appointment at `day(4)` is missing for both, since the end is excluded here too.
  const plan = (uid: string) => ids(live(watchAppointmentsBetween(repositoryOf(uid), day(2), day(4))));
  expect([plan('satis'), plan('veren')]).toEqual(['meeting', 'start meeting']);
});

test('the newest quotes are listed, and one to be asked about this week however many were sent after it', async () => {
  // `more` is spread last, so it can replace any of the defaults, such as the date or who prepared
  // the quote. The index serves as both id and number.
  const sent = (index: number, more: Fields = {}) => ({
    [`teklifler/${index}`]: {
      durum: 'gonderildi',
      toplam: 100,
      no: index,
      hazirlayanUid: 'satis',
      tarih: day(2),
      ...more,
    },
  });
  // As many as the list of the latest quotes holds, all dated `day(2)`, so an older quote can't
  // get into that list by its date.
  for (let index = 0; index < 200; index++) put(sent(index));
  // Dated before the 200, so it can come only from the quotes to be asked about: its `day(9)` lies
  // before `day(2)` plus 8 days. The empty `hazirlayanUid` keeps it from `satis`.
  put(sent(998, { kararTarihi: day(9), tarih: day(1), hazirlayanUid: '' }));
  put(sent(999, { kararTarihi: day(20), tarih: day(3) }));
  const firma = repositoryOf('firma');
  const found = live(watchSentQuotes(firma, day(2)));
  // The latest 200 are 999 and 199 of those dated `day(2)`; 998 is appended after them, which
  // makes 201.
  expect(found.value).toHaveLength(201);
  expect([found.value[0]!.id, found.value.at(-1)!.id]).toEqual(['999', '998']);
  // The count isn't cut off by the limits of the list: 200 + 2 quotes of 100 each. `satis` is
  // asked further down and gets one fewer, as 998 isn't his.
  expect(await sentQuotesCountAndTotal(firma)).toEqual({ count: 202, total: 20_200 });
  // The higher of the counter and the highest stored number wins, plus one: 999 beats 7 and gives
  // 1000, while 1500 beats 999 and gives 1501.
  expect([await nextQuoteNumber(firma, 7), await nextQuoteNumber(firma, 1500)]).toEqual([1000, 1501]);
  expect(await sentQuotesCountAndTotal(repositoryOf('satis'))).toEqual({ count: 201, total: 20_100 });
});

test('a seller learns that a quote is gone, though the server refuses him what it can’t find', async () => {
  // Has to come before the subscription, or the waits between the retries would run on the real
  // clock.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const found = live(watchQuote(repositoryOf('satis'), 'refused'));
  // Five retries wait 700, 1400, 2100, 2800 and 3500 ms, 10,500 in all. Only after the last
  // refusal is the quote read once more, and that answer is the null expected here.
  await vi.advanceTimersByTimeAsync(12_000);
  expect(found.value).toBeNull();
});

test('cancelled money is left out', () => {
  put({ 'kasa/a': { tarih: day(3), tutar: 5 }, 'kasa/b': { tarih: day(5), tutar: 5, iptal: true } });
  expect(wholeIds(live(watchCashEntriesBetween(repositoryOf('firma'), day(1), day(9))))).toBe('a');
});

test('sums of the server leave out what was cancelled, paid apart or is no work', async () => {
  const earned = { atananUid: 'usta', durum: 'tamam', zaman: day(1) };
  put({
    'randevular/job': { ...earned, tur: 'is', hakedis: 100 },
    'randevular/survey': { ...earned, tur: 'kesif', hakedis: 20 },
    'randevular/paid': { ...earned, tur: 'is', hakedis: 30, hakedisOdeme: day(2) },
    'ustaOdemeleri/a': { ustaUid: 'usta', tur: 'avans', tutar: 40 },
    'ustaOdemeleri/b': { ustaUid: 'usta', tur: 'avans', tutar: 50, iptal: true },
    'tedarikciHareketleri/a': { tedarikciId: 't', tur: 'alis', tutar: 1000 },
    'tedarikciHareketleri/b': { tedarikciId: 't', tur: 'alis', tutar: 200, iptal: true },
    'tedarikciHareketleri/c': { tedarikciId: 't', tur: 'odeme', tutar: 300 },
    'tedarikciHareketleri/d': { tedarikciId: 't', tur: 'pos', tutar: 50, iptal: true },
    'tedarikciHareketleri/e': { tedarikciId: 'other', tur: 'alis', tutar: 5 },
    'isler/a': { musteriId: 'm' },
    'isler/b': { musteriId: 'm' },
    'sozlesmeler/a': { musteriId: 'm' },
  });
  const firma = repositoryOf('firma');
  const finished = live(watchCompletedAppointments(firma, { technicianUid: 'usta' })).value.records;
  // The expected sum is what the phone reckons from the same finished jobs, not a fixed number, so
  // the test fails as soon as the server's sum and the phone's differ.
  const onThePhone = technicianBalanceSummary([], [], finished);
  expect(await sumOfJobEarnings(firma, 'usta')).toBe(onThePhone.jobs);
  expect(await sumOfTechnicianPayments(firma, 'usta', 'avans')).toBe(40);
  // Purchases add and payments subtract: 1000 - 300 = 700 for `t`, with both cancelled entries
  // left out. Without a supplier the 5 of `other` is added, giving 705.
  expect([await sumOfSupplierBalance(firma, 't'), await sumOfSupplierBalance(firma)]).toEqual([700, 705]);
  expect(await countCustomerRecords(firma, 'm')).toBe('2 iş kaydı, 1 sözleşme');
});

test('a contract is found what it was charged, whatever its years were', () => {
  // `c_d_…` also begins with `c_`, so matching on that prefix alone would charge contract `c` with
  // the fee of `c_d`. `b` and `d` sort on either side of it.
  const charged = ['c_20270630', 'c_20281231', 'c_d_20270630', 'b_20270630', 'd_20270630'];
  put(Object.fromEntries(charged.map((id) => [`isler/sozucret_${id}`, { cari: true }])));
  expect(ids(live(watchContractFees(repositoryOf('firma'), 'c')))).toBe(
    'sozucret_c_20270630 sozucret_c_20281231',
  );
  // Both ids begin like those of the fees but aren't fees, so the number found has to stay at the
  // five written above.
  put({ 'isler/sozlesme': {}, 'isler/soz': {} });
  expect(wholeIds(live(showContractFees(repositoryOf('firma')))).split(' ')).toHaveLength(charged.length);
});

test('a technician works from the vehicle that lists him, and the vehicle sees what will end in it', () => {
  put({
    'zimmetler/usta': { kalemler: { a: { ad: 'Boru', miktar: 1 } } },
    'zimmetler/arac_1': { kalemler: { b: { ad: 'Vana', miktar: 2 }, c: { ad: 'Dirsek', miktar: -2 } } },
    'malzemeTalepleri/own': { tasiyici: 'arac_1', tarih: day(2) },
    'malzemeTalepleri/coming': { ustaUid: 'usta', tarih: day(3) },
    'malzemeTalepleri/elsewhere': { ustaUid: 'usta', tasiyici: 'arac_2', tarih: day(4) },
  });
  // One subscription stays open through the whole test, so the later expectations show that the
  // query moves to another vehicle by itself when the crews change.
  const vehicle = live(watchVehicle(repositoryOf('usta'), 'usta'));
  const lines = () => [vehicle.value.custody.id, ...vehicle.value.custody.lines.map((line) => line.ad)];
  expect(lines()).toEqual(['usta', 'Boru']);
  put({ 'ekipAraclari/1': { ad: 'Ekip 1', uyeler: ['usta'] } });
  // `Dirsek` is missing because its amount is -2.
  expect(lines()).toEqual(['arac_1', 'Vana']);
  // `coming` names no carrier and counts for the vehicle through its technician; `elsewhere` has
  // the same technician but names another carrier. The newest comes first.
  expect(ids(live(watchVehicleRequests(repositoryOf('depo'), '1')))).toBe('coming own');
  // He leaves one vehicle and joins the other in a single write. Nothing is stored for `arac_2`,
  // so its custody has an id and no lines.
  put({ 'ekipAraclari/1': { ad: 'Ekip 1', uyeler: [] }, 'ekipAraclari/2': { uyeler: ['usta'] } });
  expect(lines()).toEqual(['arac_2']);
});

test('the depot sees every open list but those of cancelled jobs that it has not begun', () => {
  const request = (more: Fields) => ({ tur: 'liste', durum: 'bekliyor', tarih: day(9), ...more });
  // The two cancelled lists differ only in `hazir` on their line: one line made ready is enough to
  // count as begun. `soon` has the earliest `zaman` and is expected first.
  put({
    'malzemeTalepleri/cancelled': request({ randevuIptal: true, kalemler: [{ ad: 'Boru' }] }),
    'malzemeTalepleri/begun': request({ randevuIptal: true, kalemler: [{ ad: 'Boru', hazir: true }] }),
    'malzemeTalepleri/soon': request({ zaman: day(1) }),
  });
  const open = ids(live(watchOpenMaterialRequests(repositoryOf('depo')))).split(' ');
  expect(open[0]).toBe('soon');
  expect(open).toContain('begun');
  expect(open).not.toContain('cancelled');
});

test('what still needs somebody is found, however much has come and gone since', () => {
  // Ids start with 0, and a second call for the same collection writes to the same 210 paths
  // instead of adding more.
  const many = (collection: string, record: Fields) =>
    put(Object.fromEntries(Array.from({ length: 210 }, (_, index) => [`${collection}/0${index}`, record])));
  const found = (query: (repository: DataRepository) => Observable<{ id: string }[]>, uid = 'firma') =>
    live(query(repositoryOf(uid))).value.map(({ id }) => id);

  many('malzemeTalepleri', { tur: 'liste', durum: 'bekliyor', randevuIptal: true, tarih: day(9) });
  put({ 'malzemeTalepleri/yeni': { durum: 'bekliyor', tarih: day(10) } });
  expect(found(watchOpenMaterialRequests, 'depo')).toContain('yeni');

  many('malzemeTalepleri', { ustaUid: 'usta', durum: 'teslim', tarih: day(9), zaman: day(9) });
  // Its `tarih` is older than that of the other 210 while its `zaman` is still ahead, so a list
  // cut off by `tarih` would lose it first.
  put({ 'malzemeTalepleri/kombi': { ustaUid: 'usta', durum: 'teslim', tarih: day(1), zaman: day(28) } });
  const his = found((one) => watchMaterialRequestsOfTechnician(one, 'usta', day(28)), 'usta');
  expect([his.length, his.at(-1)]).toEqual([211, 'kombi']);

  many('atolyeKayitlari', { durum: 'iade', tarih: day(9) });
  put({ 'atolyeKayitlari/parca': { durum: 'atolyede', tarih: day(1) } });
  expect(found(watchWorkshopIntakes).at(-1)).toBe('parca');

  many('randevular', { tur: 'gorusme', durum: 'basladi', zaman: day(9), satisciUid: 'satis' });
  put({ 'randevular/ertelenen': { tur: 'is', durum: 'bekliyor', zaman: new Date(Date.UTC(2025, 9, 1)) } });
  // The 210 meetings are just as open and also lie before `day(28)`, but they neither show up for
  // the business nor push out the one job. Asked as `satis`, they are what is listed, up to 200.
  expect(found((one) => watchOpenAppointmentsBefore(one, day(28)))).toEqual(['ertelenen']);
  expect(found((one) => watchOpenAppointmentsBefore(one, day(28)), 'satis')).toHaveLength(200);
});

test('meetings with a customer are told from work, but all visits of a representative are meetings', () => {
  const visits = {
    'randevular/spoken': { musteriId: 'ece', tur: 'gorusme' },
    'randevular/planned': { musteriId: 'ece', tur: 'is' },
    'randevular/other': { musteriId: 'can', tur: 'is' },
  };
  put(visits);
  // The same visits under a second business whose profile has the role `temsilci`; there `planned`
  // counts as a meeting although its `tur` is `is`. `other` belongs to another customer and is
  // found in neither.
  write(buildBusiness({ owner: 'gezgin', profile: { rol: 'temsilci' }, documents: visits }).writes);
  const found = (uid: string) =>
    ids({ value: live(showMeetingsOfCustomer(repositoryOf(uid), 'ece')).value.records });
  expect([found('firma'), found('gezgin')]).toEqual(['spoken', 'planned spoken']);
});

test('costs come from their own documents, and only to who may see them', () => {
  // Movement `a` has a cost document that disagrees with its own amount, 8 against 3, which shows
  // which one is used. `b` has none and falls back to its own 4.
  put({
    'stokHareketleri/a': { stokId: 'boru', tarih: day(1), miktar: 1, tutar: 3 },
    'stokHareketleri/b': { stokId: 'boru', tarih: day(2), miktar: 1, tutar: 4 },
    'stokHareketMaliyetleri/a': { stokId: 'boru', tarih: day(1), birimMaliyet: 8, tutar: 8 },
    'sayimlar/s': { farkTutari: 1500, farklar: { a: { fark: -1, tutar: 1500 } } },
    'satinAlmalar/old': { durum: 'siparis', tarih: day(1), kalemler: [{ stokId: 'boru', ad: 'Boru' }] },
    'satinAlmaFiyatlari/old': { kalemler: [{ stokId: 'boru', birimFiyat: 6 }], tutar: 6, guncelleme: day(1) },
  });
  // A hundred newer purchases, so `old` is found for its state and not for its date.
  for (let index = 0; index < 100; index++) {
    put({ [`satinAlmalar/${index}`]: { durum: 'tamam', tarih: day(2) } });
  }
  const seen = (uid: string) => {
    const repository = repositoryOf(uid);
    const movements = live(watchStockMovementsOfItem(repository, 'boru')).value;
    const count = live(watchStockCount(repository, 's')).value!;
    const purchases = live(watchPurchases(repository)).value;
    return [
      movements.map((one) => one.tutar),
      [count.farkTutari, count.farklar.a!.tutar, count.esikAsildi],
      [purchases.length, purchases.at(-1)!.id, purchases.at(-1)!.tutar],
    ];
  };
  expect(seen('firma')).toEqual([
    [4, 8],
    [1500, 1500, null],
    [101, 'old', 6],
  ]);
  // The depot gets zeros even where the amount stands in the document itself, as with the
  // movements and the count. For the count it gets `esikAsildi` instead, which is null for the
  // owner.
  expect(seen('depo')).toEqual([
    [0, 0],
    [0, 0, true],
    [101, 'old', 0],
  ]);
});

test('of the last days only what an owner looks at is read, and what was written and cancelled in them once', async () => {
  put({
    'kasa/twice': { tarih: day(20), iptalTarihi: day(21), iptal: true },
    'kasa/late': { tarih: day(2), odendi: day(20) },
    'kasa/paid': { tarih: day(18), odendi: day(18) },
    'kasa/before': { tarih: day(17), iptalTarihi: day(18), iptal: true },
    'tahsilatlar/before': { tarih: day(17), iptalTarihi: day(18), iptal: true },
    'tahsilatlar/older': { tarih: day(16), iptalTarihi: day(17), iptal: true },
  });
  // This collection lies outside `users` and is shared by businesses, so `isletmeUid` has to tell
  // them apart. `b` fails on that, `c` on its `olay`.
  write([
    { path: 'islemGecmisi/a', set: { isletmeUid: 'firma', tarih: day(20), olay: 'stok.fiyat' } },
    { path: 'islemGecmisi/b', set: { isletmeUid: 'other', tarih: day(20), olay: 'stok.fiyat' } },
    { path: 'islemGecmisi/c', set: { isletmeUid: 'firma', tarih: day(20), olay: 'randevu.durum' } },
  ]);
  put({
    'stokHareketleri/counted': { tarih: day(20), tur: 'sayim' },
    'stokHareketleri/used': { tarih: day(20), tur: 'sarf' },
  });
  // `late` was written long before `day(19)` but paid after it. `twice` was both written and
  // cancelled since then and may appear only once.
  const { cashEntries, log, movements } = await loadRecentActivity(repositoryOf('firma'), day(19));
  expect([cashEntries, log, movements].map((found) => found.map((one) => one.id))).toEqual([
    ['twice', 'late'],
    ['a'],
    ['counted'],
  ]);
  // From `day(18)` on, that day included: `paid` now counts, and `before` does through its
  // cancellation, though written a day earlier. The collection `older` was cancelled on `day(17)`
  // and stays out.
  const desk = live(watchCashSinceCount(repositoryOf('firma'), day(18)));
  expect(ids({ value: desk.value.movements })).toBe('paid twice late before');
  expect(ids({ value: desk.value.collections })).toBe('before');
});
