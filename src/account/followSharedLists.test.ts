import { BehaviorSubject } from 'rxjs';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { followSharedLists } from '#/account/followSharedLists';
import { LiveLists } from '#/account/LiveLists';
import { SharedLists } from '#/account/SharedLists';
import { repositoryOf, write } from '#/data/query.test.support';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { Department } from '#/model/departments';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

vi.mock('#/data/query', () => import('#/data/query.test.support'));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({ showSnackMessage: vi.fn() }));

const now = new Date('2026-03-20T09:00:00Z');
const hour = (hours: number) => new Date(now.getTime() + hours * 3_600_000);
const team: Department[] = ['satis', 'ofis', 'mudur', 'muhendis', 'usta', 'depo', 'muhasebe', 'patron'];

beforeEach(() => {
  vi.mocked(showSnackMessage).mockClear();
  const documents = {
    'musteriler/ada': { ad: 'Ada', satisciUid: 'satis', guncelleme: hour(1) },
    'musteriler/can': { ad: 'Can', guncelleme: now },
    'teklifler/planlanacak': { durum: 'kabul', randevuId: null },
    'teklifler/planli': { durum: 'kabul', randevuId: 'bugun' },
    'stok/boru': { ad: 'Boru', miktar: 10, alisFiyati: 5, satisFiyati: 9 },
    'stok/vana': { ad: 'Vana', miktar: 2 },
    'stok/eski': { ad: 'Eski boru', aktif: false },
    'stokMaliyetleri/boru': { ortalamaMaliyet: 7 },
    'stokFiyatlari/boru': { satisFiyati: 12 },
    'randevular/bugun': { zaman: hour(1), durum: 'bekliyor' },
    'randevular/ustanin': { zaman: hour(-24 * 50), durum: 'tamam', kapanis: now, atananUid: 'usta' },
    'randevular/geriGonderilen': {
      zaman: hour(-24 * 75),
      durum: 'tamam',
      kontrol: 'eksik',
      atananUid: 'usta',
    },
    'randevular/gecen': { zaman: hour(-100), durum: 'basladi', tur: 'is', satisciUid: 'satis' },
    'randevular/kapanmadi': { zaman: hour(-90), durum: 'tamam', tur: 'is' },
    'randevular/kapandi': { zaman: hour(-90), durum: 'tamam', kapanis: now },
    'randevular/gorusuldu': { zaman: hour(-90), durum: 'tamam', tur: 'gorusme', atananUid: 'satar' },
    'randevular/sonucuYok': { zaman: hour(-90), durum: 'basladi', tur: 'gorusme', atananUid: 'planlar' },
    'teklifler/gonderilmedi': { durum: 'taslak', tarih: now },
    'sayimlar/raf': { durum: 'yeniden' },
  };
  write(
    buildBusiness({
      owner: 'firma',
      profile: { isletme: true },
      team: [
        ...team.map((duty) => ({ userName: duty, name: duty, departments: [duty] })),
        { userName: 'veren', name: 'Veli', departments: ['satis'], givesAppointments: true },
        { userName: 'satar', name: 'Hülya', departments: ['satis', 'muhasebe'] },
        { userName: 'planlar', name: 'Elif', departments: ['satis', 'ofis'] },
      ],
      documents,
    }).writes,
  );
  write(buildBusiness({ owner: 'tek', team: [{ userName: 'yardimci', name: 'Yusuf' }], documents }).writes);
});

async function listsOf(uid: string) {
  vi.useFakeTimers({ now });
  const repository = repositoryOf(uid);
  const business = new BehaviorSubject(repository.business);
  const [lists, live] = [new SharedLists(), new LiveLists()];
  const costsShown = new Set<number>();
  lists.activeStockCards.subscribe((cards) => cards?.[0] && costsShown.add(cards[0].ortalamaMaliyet));
  followSharedLists({ lists, live, repository, business });
  onTestFinished(() => {
    live.stop();
    vi.useRealTimers();
  });
  await vi.advanceTimersByTimeAsync(0);
  return { lists, business, costsShown, readErrorBanner: live.readErrorBanner };
}
const ids = (list: { value: readonly { id: string }[] | undefined }) =>
  list.value?.map((one) => one.id).join(' ');

test.each([
  // Who, his customers, appointments and stock cards; undefined where a list never begins.
  ['firma', 'ada can', 'gecen bugun', 'boru vana'],
  ['tek', 'ada can', 'gecen kapanmadi bugun', 'boru vana'],
  ['yardimci', 'ada can', 'gecen kapanmadi bugun', 'boru vana'],
  ['satis', 'ada', 'gecen', 'boru vana'],
  ['veren', '', '', 'boru vana'],
  ['ofis', 'ada can', 'gecen bugun', 'boru vana'],
  ['mudur', 'ada can', 'gecen bugun', 'boru vana'],
  ['muhendis', 'ada can', 'gecen bugun', 'boru vana'],
  ['muhasebe', 'ada can', '', 'boru vana'],
  // Who sells beside the books has the meetings that were given to her.
  ['satar', 'ada can', 'gorusuldu', 'boru vana'],
  ['planlar', 'ada can', 'gecen sonucuYok bugun', 'boru vana'],
  ['depo', '', '', 'boru vana'],
  ['usta', '', '', ''],
  ['patron', '', '', ''],
])('%s gets the lists that the access rules open to him', async (uid, customers, appointments, cards) => {
  const { lists, readErrorBanner } = await listsOf(uid);
  expect(readErrorBanner.value).toBeUndefined();
  expect(showSnackMessage).not.toHaveBeenCalled();
  expect([ids(lists.customers), ids(lists.openAppointments), ids(lists.activeStockCards)]).toEqual([
    customers,
    appointments,
    cards,
  ]);
  expect(ids(lists.planningAppointments)).toBe(uid === 'veren' ? 'gecen bugun' : undefined);
  expect(lists.ownJobs.value?.records.map(({ id }) => id)).toEqual(
    uid === 'usta' ? ['geriGonderilen', 'ustanin'] : undefined,
  );
  expect(lists.ownVehicle.value?.custody.id).toBe(uid === 'usta' ? 'usta' : undefined);
  // Buttons wait for a list that is on its way, and would do so for one that never begins.
  const awaited = Object.entries(lists).filter(([, list]) => !list.hasArrived);
  expect(awaited.map(([name]) => name)).toEqual([]);
});

test('who works alone is asked for the offers that he never sent, his helper also for what he has to count again', async () => {
  for (const uid of ['tek', 'yardimci']) {
    const { lists } = await listsOf(uid);
    expect([ids(lists.quoteDrafts), ids(lists.countsAwaitingApproval)]).toEqual(['gonderilmedi', 'raf']);
  }
});

test('a card carries the costs and prices that one may see', async () => {
  const costsOf = async (uid: string) => {
    const { lists } = await listsOf(uid);
    const { alisFiyati, ortalamaMaliyet, satisFiyati } = lists.activeStockCards.value![0]!;
    return [alisFiyati, ortalamaMaliyet, satisFiyati];
  };
  expect([await costsOf('firma'), await costsOf('ofis'), await costsOf('depo')]).toEqual([
    [5, 7, 12],
    [0, 0, 12],
    [0, 0, 0],
  ]);
});

test('no card passes for one without a cost while the costs are on their way', async () => {
  const { costsShown } = await listsOf('firma');
  expect([...costsShown]).toEqual([7]);
});

test('the team follows both its accounts and the business', async () => {
  const { lists, business } = await listsOf('firma');
  expect(ids(lists.staffAccounts)).toContain('usta');
  expect(ids(lists.teamMembers)).toContain('usta');
  const { usta, ...others } = business.value.ekip;
  business.next({ ...business.value, ekip: others });
  expect(ids(lists.teamMembers)).not.toContain('usta');
  write([{ path: 'users/ofis', merge: { durdu: true } }]);
  expect(ids(lists.teamMembers)).not.toContain('ofis');
  expect(ids(lists.staffAccounts)).toContain('ofis');
});

test('a sale leaves those without an appointment as soon as it has one', async () => {
  const { lists } = await listsOf('firma');
  expect(ids(lists.salesAwaitingAppointment)).toBe('planlanacak');
  write([{ path: 'users/firma/teklifler/planlanacak', merge: { randevuId: 'gecen' } }]);
  expect(ids(lists.salesAwaitingAppointment)).toBe('');
});
