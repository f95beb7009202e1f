import { gunzipSync, gzipSync } from 'node:zlib';
import { beforeEach, expect, test, vi } from 'vitest';
import { addDays } from '#/kit/text/calendar';
import {
  backupNow,
  downloadBackup,
  listBackups,
  returnToBackup,
} from '#cloud/functions/backup/backupFunctions';
import { deleteAccount } from '#cloud/functions/backup/deleteAccount';
import { nightlyBackup } from '#cloud/functions/backup/nightlyBackup';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const day = new Date('2026-03-05T06:00:00.000Z');
/** What the file writes for dates, in a record that somebody made by hand. */
const odd = { toDate: 5, '@zaman': 'dün', metin: 'iki\nsatır\u2028üç' };
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  const firm = buildBusiness({
    owner: 'patron',
    profile: { isletme: true, firmaAdi: 'Poyraz' },
    team: [{ userName: 'ali', name: 'Ali Demir', departments: ['usta'] }],
    documents: {
      'musteriler/m1': { ad: 'Ayşe', olusturma: day, notlar: [{ an: day }, null, 2.5, odd] },
      'musteriler/m2': { ad: 'Veli' },
      'malzemeTalepleri/t1': { tur: 'satis', durum: 'teslim', kalemler: [{ stokId: 'vida', miktar: 1 }] },
      'stok/vida': { ad: 'Vida', miktar: 5 },
      'sayaclar/form': { son: 7 },
    },
  });
  const admin = buildBusiness({ owner: 'yonetici', profile: { rol: 'admin' } });
  const other = buildBusiness({ owner: 'yabanci', documents: { 'musteriler/x': {} } });
  cloud = await openTestCloud({
    userNames: [firm, admin, other].flatMap((one) => one.userNames),
    writes: [firm, admin, other].flatMap((one) => one.writes),
  });
  const photo = cloud.files.file(`${root}/isler/j1/a.jpg`);
  await photo.save('foto', { contentType: 'image/jpeg', metadata: { metadata: { yukleyen: 'ali' } } });
});
const call = (one: typeof backupNow, data: object) => cloud.call(one, 'yonetici', { ...data });
const newest = async (uid = 'patron') => {
  const { yedekler } = await call(listBackups, { uid });
  return (yedekler as { yol: string; tur: string; sayilar: object }[])[0]!;
};
const tree = () => cloud.store.collectionsBelow(root).flatMap((name) => cloud.documentsIn(name));

test.each(['a document a line', 'all in one line, as older ones'])(
  'from a file with %s, what was deleted comes back as it was, and sets nothing in motion',
  async (form) => {
    await call(backupNow, { uid: 'patron' });
    const { yol, tur, sayilar } = await newest();
    const file = cloud.files.file(yol);
    const text = gunzipSync((await file.download())[0]).toString();
    expect(text.split('\n')).toHaveLength(9);
    if (form.startsWith('all')) {
      await file.save(gzipSync(JSON.stringify(JSON.parse(text))), { contentType: 'application/gzip' });
    }
    expect([tur, sayilar]).toEqual([
      'elle',
      { hesap: 1, calisan: 1, musteriler: 2, malzemeTalepleri: 1, stok: 1 },
    ]);
    const { json } = await call(downloadBackup, { yol });
    expect(JSON.parse(json as string).belgeler[`${root}/musteriler/m1`].olusturma).toEqual({
      '@zaman': day.toISOString(),
    });

    const before = cloud.stored(`${root}/musteriler/m1`);
    for (const path of ['musteriler/m1', 'malzemeTalepleri/t1']) {
      await cloud.write('patron', { path: `${root}/${path}`, delete: true });
    }
    await cloud.write('patron', { path: `${root}/musteriler/m2`, update: { ad: 'Veli Ak' } });
    await cloud.files.deleteFiles({ prefix: `${root}/` });
    cloud.now = new Date(cloud.now.getTime() + 1000);
    expect(await call(returnToBackup, { yol, tamamen: false })).toMatchObject({
      yazilan: 2,
      foto: 1,
      acilanGiris: [],
      uyarilar: [],
      oncekiYedek: expect.stringContaining('geri-yukleme-oncesi'),
    });
    expect(cloud.stored(`${root}/musteriler/m1`)).toEqual(before);
    expect(cloud.stored(`${root}/musteriler/m2`)?.ad).toBe('Veli Ak');
    expect(cloud.stored(`${root}/stok/vida`)?.miktar).toBe(5);
    expect((await cloud.files.getFiles({ prefix: root }))[0][0]?.metadata.metadata).toEqual({
      yukleyen: 'ali',
    });
  },
);

test('a whole return takes back what came later, but gives no number twice', async () => {
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  await cloud.write('', { path: `${root}/musteriler/m3`, set: {} });
  await cloud.write('', { path: `${root}/musteriler/m2`, update: { ad: 'Başka' } });
  await cloud.write('', { path: `${root}/sayaclar/form`, update: { son: 9 } });
  await cloud.write('', { path: 'users/yeni', set: { rol: 'calisan', isletmeUid: 'patron' } });
  // Who works alone counts on his own document.
  await cloud.write('', { path: root, update: { sonFormNo: 12, firmaAdi: 'Başka' } });
  cloud.now = new Date(cloud.now.getTime() + 1000);
  expect(await call(returnToBackup, { yol, tamamen: true })).toMatchObject({ yazilan: 3, silinen: 1 });
  expect(cloud.documentsIn(`${root}/musteriler`).map((one) => one.ad)).toEqual(['Ayşe', 'Veli']);
  expect(cloud.stored(`${root}/sayaclar/form`)?.son).toBe(9);
  expect(cloud.stored('users/yeni')).toBeDefined();
  expect(cloud.stored(root)).toMatchObject({ sonFormNo: 12, firmaAdi: 'Poyraz' });
});

test('each return keeps what was before it, also when one soon follows another', async () => {
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  for (let time = 0; time < 2; time++) {
    cloud.now = new Date(cloud.now.getTime() + 1000);
    await call(returnToBackup, { yol, tamamen: true });
  }
  const { yedekler } = await call(listBackups, { uid: 'patron' });
  expect(yedekler).toHaveLength(3);
});

test('what is missing comes back without reservations for goods that have been handed over since', async () => {
  const request = { tur: 'liste', durum: 'bekliyor', kalemler: [{ stokId: 'vida', miktar: 2 }] };
  const [fitted, deleted] = ['l1', 'l2'].map((id) => `${root}/malzemeTalepleri/${id}`) as [string, string];
  await cloud.write('patron', { path: fitted, set: request }, { path: deleted, set: request });
  const reserved = () => ['l1', 'l2'].filter((id) => cloud.stored(`${root}/rezervasyonlar/${id}`));
  expect(reserved()).toEqual(['l1', 'l2']);
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  const update = { durum: 'teslim', ustaOnay: 'onaylandi' };
  await cloud.write('patron', { path: fitted, update }, { path: deleted, delete: true });
  expect(reserved()).toEqual([]);

  await call(returnToBackup, { yol, tamamen: false });
  expect(reserved()).toEqual(['l2']);
  cloud.now = new Date(cloud.now.getTime() + 1000);
  await call(returnToBackup, { yol, tamamen: true });
  expect(reserved()).toEqual(['l1', 'l2']);
});

test('what is missing comes back without the cost of a visit whose job has it by now, or of a cancelled job', async () => {
  const goods = { malzemeler: [{ stokId: 'vida', ad: 'Vida', miktar: 2 }] };
  const done = { durum: 'tamam', kullanilan: [{ stokId: 'vida', ad: 'Vida', miktar: 2 }] };
  await cloud.write(
    'patron',
    ...['r1', 'r2'].map((id) => ({ path: `${root}/randevular/${id}`, set: done })),
    { path: `${root}/isler/j2`, set: goods },
  );
  const noted = () => ['r1', 'r2', 'j1', 'j2'].filter((id) => cloud.stored(`${root}/isMaliyetleri/${id}`));
  expect(noted()).toEqual(['r1', 'r2', 'j2']);
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  await cloud.write(
    'patron',
    { path: `${root}/isler/j1`, set: { ...goods, randevuId: 'r1' } },
    { path: `${root}/randevular/r1`, update: { isId: 'j1' } },
    { path: `${root}/randevular/r2`, delete: true },
    { path: `${root}/isler/j2`, update: { iptal: true } },
  );
  expect(noted()).toEqual(['j1']);
  await call(returnToBackup, { yol, tamamen: false });
  expect(noted()).toEqual(['r2', 'j1']);
});

test('who has left since then doesn’t come back with the old records', async () => {
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  await cloud.write('', { path: root, update: { ekip: { veli: { ad: 'Veli' } } } });
  await cloud.write('', { path: 'users/ali', update: { durdu: true, departmanlar: [] } });
  await call(returnToBackup, { yol, tamamen: true });
  expect(Object.keys(cloud.stored(root)?.ekip as object)).toEqual(['veli']);
  expect(cloud.stored('users/ali')).toMatchObject({ durdu: true, departmanlar: [] });
});

test('a deleted account leaves nothing but its backup, and returns with its people', async () => {
  await cloud.write('ali', { path: 'users/ali/bildirimJetonlari/t1', set: {} });
  await call(backupNow, { uid: 'ali' });
  const listedAsDeleted = () => ['patron', 'ali'].map((uid) => cloud.stored(`yedekDizin/${uid}`)?.silindi);
  await expect(call(deleteAccount, { uid: 'yonetici' })).rejects.toThrow('Yönetici hesabı buradan silinmez.');
  // A deletion that was broken off had closed his sign-in already.
  await cloud.accounts.deleteUser('ali');
  for (let time = 0; time < 2; time++) await call(deleteAccount, { uid: 'patron' });
  expect([cloud.stored(root), cloud.stored('users/ali'), tree()]).toEqual([undefined, undefined, []]);
  expect(cloud.documentsIn('users/ali/bildirimJetonlari')).toEqual([]);
  await expect(cloud.accounts.getUser('ali')).rejects.toThrow();
  expect((await cloud.files.getFiles({ prefix: root }))[0]).toEqual([]);
  expect(cloud.stored('yedekDizin/patron')?.ad).toBe('Poyraz');
  expect(listedAsDeleted()).toEqual([true, true]);
  expect(cloud.documentsIn('users/yabanci/musteriler')).toHaveLength(1);

  const { yol } = await newest();
  await expect(call(returnToBackup, { yol, tamamen: true })).rejects.toThrow(
    'Silinmiş hesap önce geri getirilir.',
  );
  expect(await call(returnToBackup, { yol, tamamen: false })).toMatchObject({
    acilanGiris: ['patron', 'ali'],
    foto: 1,
  });
  expect(cloud.stored('users/ali')?.calisanAdi).toBe('Ali Demir');
  expect(cloud.documentsIn(`${root}/musteriler`)).toHaveLength(2);
  expect(listedAsDeleted()).toEqual([false, false]);
});

test('nights are kept for a month, the first of each month for a year', async () => {
  const start = new Date('2026-01-31T00:00:00Z');
  for (let night = 0; night < 40; night++) await nightlyBackup.run(cloud.cloudAt(addDays(start, night)));
  const { yedekler } = await call(listBackups, { uid: 'patron' });
  const days = (yedekler as { gun: string }[]).map((one) => one.gun);
  expect(days).toHaveLength(32);
  expect([days[0], days.at(-2), days.at(-1)]).toEqual(['2026-03-11', '2026-02-09', '2026-02-01']);
  expect(cloud.stored('yedekDurum/son')).toMatchObject({ hesap: 4, toplamHesap: 4, foto: 0, hatalar: [] });
  const [kept] = await cloud.files.getFiles({ prefix: 'yedekler/patron/2026' });
  expect(kept).toHaveLength(32);
});

test('a photo that can’t be read is named, and all else is saved and comes back', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [lost, kept] = [`${root}/isler/j1/a.jpg`, `${root}/isler/j1/b.jpg`];
  await cloud.files.file(kept).save('foto', { contentType: 'image/jpeg' });
  cloud.loseBytes(lost);
  await nightlyBackup.run(cloud.cloudAt(cloud.now));
  expect(cloud.stored('yedekDurum/son')).toMatchObject({ hesap: 4, foto: 1, hatalar: [] });
  expect(log).toHaveBeenCalledWith(expect.stringContaining(lost), expect.any(Error));

  await cloud.files.deleteFiles({ prefix: root });
  expect(await call(returnToBackup, { yol: (await newest()).yol, tamamen: false })).toMatchObject({
    foto: 1,
  });
  log.mockRestore();
});

test('who was left out one night is first in the next', async () => {
  const night = async (date: string, most: number) => {
    let begun = 0;
    await nightlyBackup.run(cloud.cloudAt(new Date(date)), () => begun++ < most);
    const { hesap, toplamHesap, kalan } = cloud.stored('yedekDurum/son')!;
    return [hesap, toplamHesap, kalan];
  };
  expect(await night('2026-03-01T00:00:00Z', 3)).toEqual([3, 4, 1]);
  expect(await night('2026-03-02T00:00:00Z', 1)).toEqual([1, 4, 3]);
  expect(cloud.documentsIn('yedekDizin')).toHaveLength(4);
});

test('of a deleted account nothing is left after a year', async () => {
  await call(deleteAccount, { uid: 'patron' });
  const left = async () => (await cloud.files.getFiles({ prefix: 'yedekler/patron/' }))[0].length;
  await nightlyBackup.run(cloud.cloudAt(addDays(cloud.now, 360)));
  expect(await left()).toBe(2);
  await nightlyBackup.run(cloud.cloudAt(addDays(cloud.now, 370)));
  expect([await left(), cloud.stored('yedekDizin/patron')]).toEqual([0, undefined]);
  expect(cloud.stored('yedekDizin/yabanci')).toBeDefined();
});

test('only administrators, and only files that are listed', async () => {
  await call(backupNow, { uid: 'patron' });
  const { yol } = await newest();
  await expect(cloud.call(downloadBackup, 'patron', { yol })).rejects.toThrow('yetkin yok');
  await expect(cloud.call(downloadBackup, 'yonetici', { yol }, null)).rejects.toThrow('iki adımlı giriş');
  for (const path of [
    `${root}/isler/j1/a.jpg`,
    yol.replace('patron/', 'patron/../patron/'),
    'yedekler/patron/x.json.gz',
  ]) {
    await expect(call(downloadBackup, { yol: path }), path).rejects.toThrow('Bu yedek bulunamadı.');
  }
});
