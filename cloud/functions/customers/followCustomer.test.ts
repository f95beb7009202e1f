import { expect, test } from 'vitest';
import { removed } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const card = 'users/patron/musteriler/ece';

/** The business with these records, each naming Ece as her card did. */
async function openWith(records: Record<string, object>) {
  const copied = { musteriId: 'ece', musteriAd: 'Ece Öz', musteriTel: '0532', musteriAdres: 'Eski Sokak 1' };
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'burak', name: 'Burak Tan', departments: ['satis'] }],
      documents: {
        'musteriler/ece': { ad: 'Ece Öz', tel: '0532', adres: 'Eski Sokak 1', satisciUid: 'can' },
        ...Object.fromEntries(
          Object.entries(records).map(([path, fields]) => [
            path,
            { ...copied, satisciUid: 'can', ...fields },
          ]),
        ),
      },
    }),
  );
  /** The records in which this field says so by now. */
  const saying = (field: string, value: string) =>
    Object.keys(records).filter((path) => cloud.stored(`users/patron/${path}`)?.[field] === value);
  return { cloud, saying };
}

test('a corrected card reaches what still goes on with the customer', async () => {
  const signed = { durum: 'kabul', sozlesme: { musteriAd: 'Ece Öz', tarih: new Date() } };
  const { cloud, saying } = await openWith({
    'randevular/planned': { durum: 'bekliyor' },
    'randevular/onTheWay': { durum: 'yolda' },
    'randevular/done': { durum: 'tamam' },
    'randevular/cancelled': { durum: 'iptal', musteriNot: 'Zil bozuk' },
    'randevular/other': { durum: 'bekliyor', musteriId: 'ali' },
    'atolyeKayitlari/inside': { durum: 'atolyede', no: 1 },
    'atolyeKayitlari/ready': { durum: 'hazir', no: 2 },
    'atolyeKayitlari/returned': { durum: 'iade', no: 3 },
    'teklifler/draft': { durum: 'taslak' },
    'teklifler/sent': { durum: 'gonderildi' },
    'teklifler/accepted': { durum: 'kabul' },
    'teklifler/signed': signed,
    'teklifler/replaced': { durum: 'revize' },
  });
  await cloud.write('patron', { path: card, update: { not: 'Köpek var', sonIs: new Date() } });
  expect(saying('musteriAd', 'Ece Öz')).toHaveLength(13);
  const visits = ['randevular/planned', 'randevular/onTheWay'];
  expect(saying('musteriNot', 'Köpek var')).toEqual(visits);

  await cloud.write('patron', { path: card, update: { adres: 'Yeni Cadde 99', tel: '0533', ad: 'Ece Ak' } });
  const devices = ['atolyeKayitlari/inside', 'atolyeKayitlari/ready'];
  expect(saying('musteriAdres', 'Yeni Cadde 99')).toEqual(visits);
  expect(saying('musteriTel', '0533')).toEqual([...visits, ...devices]);
  expect(saying('musteriAd', 'Ece Ak')).toEqual([
    ...visits,
    ...devices,
    'teklifler/draft',
    'teklifler/sent',
    'teklifler/accepted',
  ]);

  await cloud.write('patron', {
    path: 'users/patron/randevular/cancelled',
    update: { durum: 'bekliyor', iptalSebep: removed },
  });
  expect(saying('musteriAdres', 'Yeni Cadde 99')).toContain('randevular/cancelled');
  expect(saying('musteriNot', 'Köpek var')).toContain('randevular/cancelled');
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a note that nobody wrote for technicians reaches none of them', async () => {
  const { cloud, saying } = await openWith({ 'randevular/cancelled': { durum: 'iptal' } });
  await cloud.write('patron', { path: card, update: { not: 'Geç öder' } });
  const reopened = { durum: 'bekliyor', iptalSebep: removed };
  await cloud.write('ofis', { path: 'users/patron/randevular/cancelled', update: reopened });
  await cloud.write('ofis', { path: card, update: { adres: 'Yeni Cadde 99' } });
  expect(saying('musteriAdres', 'Yeni Cadde 99')).toHaveLength(1);
  expect(saying('musteriNot', 'Geç öder')).toEqual([]);
});

test('a customer who goes to another salesperson takes his visits along, and what was agreed with the former one', async () => {
  const meeting = { tur: 'gorusme', atananUid: 'can', atananAd: 'Can' };
  const { cloud, saying } = await openWith({
    'randevular/planned': { durum: 'bekliyor' },
    'randevular/done': { durum: 'tamam' },
    'randevular/other': { durum: 'bekliyor', musteriId: 'ali' },
    'randevular/meeting': { ...meeting, durum: 'bekliyor' },
    'randevular/cancelled': { ...meeting, durum: 'iptal' },
    'randevular/nobodys': { ...meeting, durum: 'bekliyor', atananUid: null },
    'randevular/ended': { ...meeting, durum: 'tamam' },
    'randevular/ofOwner': { ...meeting, durum: 'bekliyor', atananUid: 'patron' },
  });
  const his = ['planned', 'done', 'meeting', 'cancelled', 'nobodys', 'ended', 'ofOwner'].map(
    (id) => `randevular/${id}`,
  );
  await cloud.write('ofis', { path: card, update: { satisciUid: 'burak' } });
  expect(saying('satisciUid', 'burak')).toEqual(his);
  expect(saying('atananAd', 'Burak Tan')).toEqual(
    ['meeting', 'cancelled', 'nobodys'].map((id) => `randevular/${id}`),
  );
  await cloud.write('ofis', { path: card, update: { satisciUid: removed } });
  expect(saying('satisciUid', '')).toEqual(his);
  expect(saying('atananAd', 'Burak Tan')).toEqual([]);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a corrected device reaches the work that is still to be done at it, with the place where it stands', async () => {
  const atDevice = { cihazId: 'c1', cihazBaslik: 'Baymak kombi' };
  const { cloud, saying } = await openWith({
    'cihazlar/c1': { tur: 'Kombi', marka: 'Baymak' },
    'randevular/planned': { ...atDevice, durum: 'bekliyor' },
    'randevular/done': { ...atDevice, durum: 'tamam' },
    'randevular/cancelled': { ...atDevice, durum: 'iptal' },
    'randevular/other': { ...atDevice, durum: 'bekliyor', cihazId: 'c2' },
  });
  const path = 'users/patron/cihazlar/c1';
  await cloud.write('ofis', { path, update: { marka: 'Demirdöküm' } });
  expect(saying('cihazBaslik', 'Demirdöküm kombi')).toEqual(['randevular/planned']);
  await cloud.write('ofis', { path, update: { konum: 'Daire 9' } });
  expect(saying('cihazBaslik', 'Demirdöküm kombi · Daire 9')).toEqual(['randevular/planned']);
  await cloud.write('ofis', { path: 'users/patron/randevular/cancelled', update: { durum: 'bekliyor' } });
  expect(saying('cihazBaslik', 'Demirdöküm kombi · Daire 9')).toEqual([
    'randevular/planned',
    'randevular/cancelled',
  ]);
  const fromQuote = { cihazId: 'c1', cihazBaslik: 'Demirdöküm kombi' };
  await cloud.write('ofis', { path: 'users/patron/randevular/other', update: fromQuote });
  expect(saying('cihazBaslik', 'Demirdöküm kombi · Daire 9')).toContain('randevular/other');
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('an archived customer comes back with the visit that somebody gives him, not with one by contract', async () => {
  const { cloud } = await openWith({});
  const archived = { arsiv: true, arsivTarihi: new Date(), arsivleyen: 'Patron' };
  const visit = { musteriId: 'ece', durum: 'bekliyor', zaman: new Date() };
  await cloud.write('patron', { path: card, update: archived });
  await cloud.write('', { path: 'users/patron/randevular/soz_s1_20270104', set: visit });
  expect(cloud.stored(card)).toMatchObject({ arsiv: true });

  await cloud.write('ofis', { path: 'users/patron/randevular/r1', set: visit });
  expect(Object.keys(cloud.stored(card)!).filter((key) => key.startsWith('arsiv'))).toEqual([]);
  await cloud.write('patron', { path: card, update: archived });
  expect(await cloud.repeatEvents()).toEqual([]);
});
