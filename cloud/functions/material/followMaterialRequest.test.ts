import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { movementSummary, quantityChangeFields } from '#/model/stockCard';
import { type Fields, removed } from '#/model/writes';
import { followMaterialRequest } from '#cloud/functions/material/followMaterialRequest';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const filtre = (miktar: number) => ({ ad: 'Filtre', miktar, birim: 'adet', stokId: 'filtre' });
const bant = (miktar: number) => ({ ad: 'Bant', miktar, birim: 'rulo' });
const root = 'users/patron';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
async function open(documents: { [path: string]: Fields } = {}, isletme = true) {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme },
      team: [{ userName: 'ali', name: 'Ali Demir', departments: ['usta'] }],
      documents: {
        'stok/filtre': { ad: 'Filtre', birim: 'adet', miktar: 20, kritik: 16 },
        'stokMaliyetleri/filtre': { ortalamaMaliyet: 100 },
        'ekipAraclari/v1': { ad: 'Transit', uyeler: ['ali'] },
        ...documents,
      },
    }),
    // Both, so that no booking of the one is booked again by the other.
    { triggers: [followMaterialRequest, followStockCard] },
  );
}
beforeEach(() => open());
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));

const write = (id: string, merge: Fields) =>
  cloud.write('ali', { path: `${root}/malzemeTalepleri/${id}`, merge });
const request = (id: string) => cloud.stored(`${root}/malzemeTalepleri/${id}`);
const depot = () => cloud.stored(`${root}/stok/filtre`)?.miktar;
const reserved = () => cloud.stored(`${root}/stok/filtre`)?.rezerve;
const vehicle = (holder = 'arac_v1') => {
  const lines = (cloud.stored(`${root}/zimmetler/${holder}`)?.kalemler ?? {}) as { [key: string]: Fields };
  return Object.fromEntries(Object.values(lines).map((line) => [line.ad, line.miktar]));
};
const movements = () =>
  cloud
    .documentsIn(`${root}/stokHareketleri`)
    .map(({ tur, miktar, sonra, konum }) => `${konum} ${tur} ${miktar} → ${sonra}`)
    .sort();

const list = { tur: 'liste', durum: 'bekliyor', ustaUid: 'ali', randevuId: 'r1', isAdi: 'Montaj' };
const delivered = { durum: 'teslim', ustaOnay: 'bekliyor', teslimEdenAd: 'Can' };

describe('a list for a job', () => {
  test('is promised, goes with the technician, is used, corrected and taken back', async () => {
    await write('a', { ...list, kalemler: [filtre(5), bant(2)] });
    await write('b', { ...list, kalemler: [filtre(1.5)] });
    expect([depot(), reserved()]).toEqual([20, 6.5]);
    expect(cloud.stored(`${root}/rezervasyonlar/a`)).toMatchObject({
      kalemler: { filtre: 5 },
      neden: 'Montaj',
    });

    await write('a', delivered);
    expect([depot(), reserved()]).toEqual([20, 6.5]);
    await write('a', { ustaOnay: 'onaylandi' });
    expect([depot(), reserved()]).toEqual([15, 1.5]);
    expect(vehicle()).toEqual({ Filtre: 5, Bant: 2 });
    expect(request('a')).toMatchObject({ zimmeteYazildi: true, tasiyici: 'arac_v1', stokUyari: '' });
    expect(cloud.messages()).toEqual([{ uid: 'patron', baslik: 'Stok azaldı', hedef: 'satinalma' }]);

    await write('a', { kullanilan: [filtre(3), bant(0)] });
    await write('a', { kullanilan: [filtre(4), bant(0)] });
    expect(vehicle()).toEqual({ Filtre: 1, Bant: 2 });
    expect(movements()).toEqual([
      'arac sarf -1 → 1',
      'arac sarf -3 → 2',
      'arac zimmet 5 → 5',
      'depo zimmet -5 → 15',
    ]);

    await cloud.write('patron', { path: `${root}/malzemeTalepleri/a`, delete: true });
    expect([depot(), vehicle()]).toEqual([20, {}]);
  });

  test('lies in the vehicle that it was put into, though he drives in another when he confirms it', async () => {
    // There it has the name of its card, not his own word for it.
    await write('a', { ...list, ...delivered, kalemler: [{ ...filtre(5), ad: 'süzgeç' }] });
    await cloud.write('patron', { path: `${root}/ekipAraclari/v1`, update: { uyeler: [] } });
    await cloud.write('patron', { path: `${root}/ekipAraclari/v2`, set: { ad: 'Doblo', uyeler: ['ali'] } });
    await write('a', { ustaOnay: 'onaylandi' });
    expect([vehicle('arac_v1'), vehicle('arac_v2')]).toEqual([{ Filtre: 5 }, {}]);
  });

  test.each([
    ['has left', { 'ekip.ali.durdu': true }],
    ['is no technician any more', { 'ekip.ali.departmanlar': ['ofis'] }],
  ])('needs no answer of somebody who %s', async (_, update) => {
    await cloud.write('patron', { path: root, update });
    const disputed = { ...list, ...delivered, ustaOnay: 'duzeltme', kalemler: [filtre(5)] };
    await write('a', disputed);
    expect(request('a')?.ustaOnay).toBe('duzeltme');
    await write('a', { ustaOnay: 'bekliyor' });
    expect([depot(), request('a')?.ustaOnay]).toEqual([15, 'onaylandi']);
  });

  test('needs no answer once a colleague has used all of it', async () => {
    await write('a', { ...list, ...delivered, kalemler: [filtre(5), bant(2)] });
    await write('a', { kullanilan: [filtre(5), bant(1)] });
    expect([depot(), request('a')?.ustaOnay]).toEqual([20, 'bekliyor']);
    await write('a', { kullanilan: [filtre(5), bant(2)] });
    expect([depot(), vehicle(), request('a')?.ustaOnay]).toEqual([15, {}, 'onaylandi']);
  });

  test('may be more than the depot has', async () => {
    await write('a', { ...list, ...delivered, ustaOnay: 'onaylandi', kalemler: [filtre(25)] });
    expect(depot()).toBe(-5);
    expect(request('a')?.stokUyari).toBe('Filtre: istenen 25 adet, stokta 20 adet');
  });

  test('brings a service to the work, which is never short and lies nowhere', async () => {
    await cloud.write('patron', { path: `${root}/stok/vinc`, set: { ad: 'Vinç', kartTuru: 'hizmet' } });
    const crane = { ad: 'Vinç', miktar: 1, birim: 'adet', stokId: 'vinc' };
    await write('a', { ...list, kalemler: [filtre(5), crane] });
    await write('a', { ...delivered, ustaOnay: 'onaylandi' });
    await write('a', { kullanilan: [filtre(4), crane] });
    expect([depot(), vehicle(), request('a')?.stokUyari]).toEqual([15, { Filtre: 1 }, '']);
    expect(cloud.stored(`${root}/stok/vinc`)).toEqual({ ad: 'Vinç', kartTuru: 'hizmet' });
  });

  test('leaves the vehicle, though accounting has called it a service since it came there', async () => {
    await write('a', { ...list, ...delivered, ustaOnay: 'onaylandi', kalemler: [filtre(5)] });
    await cloud.write('patron', { path: `${root}/stok/filtre`, update: { kartTuru: 'hizmet' } });
    await write('a', { kullanilan: [filtre(3)] });
    expect(vehicle()).toEqual({ Filtre: 2 });
    const back = { tur: 'iade', durum: 'teslim', ustaUid: 'ali', tasiyici: 'arac_v1', stokaGeri: true };
    await write('i', { ...back, kalemler: [filtre(4)] });
    expect([depot(), vehicle()]).toEqual([15, {}]);
  });

  test('is free again when its job is cancelled, and without a technician it is simply used', async () => {
    await write('a', { ...list, kalemler: [filtre(5)] });
    await write('a', { randevuIptal: true });
    expect(reserved()).toBe(0);
    // The depot hadn't heard of that: until he says what he got, it lies nowhere else.
    await write('a', delivered);
    expect(reserved()).toBe(5);
    await write('a', { durum: 'iptal' });
    await write('b', { ...list, ...delivered, ustaUid: '', kalemler: [filtre(5)] });
    expect([depot(), request('b')?.ustaOnay]).toEqual([15, 'onaylandi']);
    expect(cloud.documentsIn(`${root}/zimmetler`)).toEqual([]);
  });

  test('that the depot books only after the job was done counts as used on it, until its technician says more', async () => {
    await write('a', { ...list, ...delivered, randevuBitti: true, kalemler: [filtre(5), bant(2)] });
    expect(depot()).toBe(20);
    await write('a', { ustaOnay: 'onaylandi' });
    expect([depot(), vehicle()]).toEqual([15, {}]);
    // The final check has sent him back, and he finishes it anew.
    await write('a', { kullanilan: [filtre(3), bant(2)] });
    expect([depot(), vehicle()]).toEqual([15, { Filtre: 2 }]);
  });

  test('that was brought back in part, and is deleted with its job, gives back what is left of it', async () => {
    await write('a', { ...list, ...delivered, ustaOnay: 'onaylandi', kalemler: [filtre(5)] });
    await write('a', { kullanilan: [filtre(2)] });
    const back = { tur: 'iade', durum: 'teslim', ustaUid: 'ali', tasiyici: 'arac_v1', stokaGeri: true };
    await write('i', { ...back, randevuId: 'r1', kalemler: [filtre(1)] });
    await write('j', { ...back, kalemler: [filtre(1)] });
    expect([depot(), vehicle()]).toEqual([17, { Filtre: 1 }]);
    for (const [id, left] of [
      ['i', [17, { Filtre: 1 }]],
      ['a', [20, {}]],
    ] as const) {
      await cloud.write('patron', { path: `${root}/malzemeTalepleri/${id}`, delete: true });
      expect([depot(), vehicle()]).toEqual(left);
    }
  });

  test('may move into another vehicle before it is used', async () => {
    await write('a', {
      ...list,
      ...delivered,
      ustaOnay: 'onaylandi',
      tasiyici: 'ali',
      kalemler: [filtre(5)],
    });
    const moved = { tur: 'aktarma', durum: 'teslim', ustaUid: 'ali', tasiyici: 'arac_v1' };
    await write('t', { ...moved, kalemler: [filtre(5)] });
    await write('a', { kullanilan: [filtre(3)] });
    expect([vehicle('ali'), vehicle()]).toEqual([{}, { Filtre: 2 }]);
  });

  test('that was booked before there were books moves only by what changes', async () => {
    const old = { ...list, ...delivered, ustaOnay: 'onaylandi', kalemler: [filtre(5)], tasiyici: 'ali' };
    await open({
      'malzemeTalepleri/eski': old,
      'zimmetler/ali': { kalemler: { s_filtre: filtre(5) } },
    });
    await write('eski', { depoNotu: 'x' });
    expect([depot(), vehicle('ali')]).toEqual([20, { Filtre: 5 }]);
    await write('eski', { kalemler: [filtre(3)] });
    expect([depot(), vehicle('ali')]).toEqual([22, { Filtre: 3 }]);
    await cloud.write('patron', { path: `${root}/malzemeTalepleri/eski`, delete: true });
    expect([depot(), vehicle('ali')]).toEqual([25, {}]);
  });
});

test('material from and to the vehicle', async () => {
  await open({ 'zimmetler/ali': { kalemler: { s_filtre: filtre(9) } } });
  const done = { durum: 'teslim', ustaUid: 'ali', tasiyici: 'ali' };
  await write('k', { ...done, tur: 'kullanim', randevuId: 'r1', kalemler: [filtre(2)] });
  await write('i', { ...done, durum: 'bekliyor', tur: 'iade', stokaGeri: true, kalemler: [filtre(3)] });
  expect(vehicle('ali')).toEqual({ Filtre: 7 });
  await write('i', { durum: 'teslim' });
  await write('b', { ...done, tur: 'iade', stokaGeri: false, neden: 'Bozuk çıktı', kalemler: [filtre(1)] });
  await write('t', { ...done, tur: 'aktarma', tasiyici: 'arac_v1', kalemler: [filtre(3)] });
  expect([depot(), vehicle('ali'), vehicle()]).toEqual([23, {}, { Filtre: 3 }]);
  expect(movements()).toEqual([
    'arac aktarma -3 → 0',
    'arac aktarma 3 → 3',
    'arac duzeltme -1 → 3',
    'arac iade -3 → 4',
    'arac sarf -2 → 7',
    'depo iade 3 → 23',
  ]);
  const halves = cloud.documentsIn(`${root}/stokHareketleri`).filter((one) => one.tur === 'aktarma');
  expect(new Set(halves.map((one) => one.kaynak)).size).toBe(1);
});

test('nobody makes material out of nothing, or uses up more than there can be', async () => {
  await open({ 'zimmetler/ali': { kalemler: { s_filtre: filtre(9) } } });
  const use = { tur: 'kullanim', durum: 'teslim', ustaUid: 'ali', tasiyici: 'ali' };
  await write('a', { ...use, kalemler: [filtre(-500), bant(-1)] });
  expect(vehicle('ali')).toEqual({ Filtre: 9 });
  await write('a', { kalemler: [filtre(1e308)] });
  await write('a', { kalemler: [filtre(2)] });
  expect(vehicle('ali')).toEqual({ Filtre: 7 });
  // What can't be the name of a card reserves nothing, and the rest of the list all the same.
  await write('b', { ...list, kalemler: [{ ...filtre(1), stokId: '__x__' }, filtre(2)] });
  expect(reserved()).toBe(2);
});

test('the depot hands over what was sold, not what is asked for in the name of the sale', async () => {
  await open({
    'teklifler/s1': { durum: 'kabul', malzemeler: [filtre(1)] },
    'teklifler/taslak': { durum: 'taslak', malzemeler: [filtre(1)] },
  });
  const sale = { tur: 'satis', durum: 'bekliyor' };
  await write('a', { ...sale, teklifId: 's1', kalemler: [filtre(1), { ...filtre(5), ad: 'Kombi' }] });
  expect(request('a')).toMatchObject({ durum: 'bekliyor', adet: 1, kalemler: [filtre(1)] });
  for (const other of [{ miktar: 5 }, { ad: 'Kombi' }, { birim: 'koli' }, { stokId: 'kombi' }]) {
    await write('a', { kalemler: [{ ...filtre(1), ...other }] });
    expect(request('a')?.kalemler).toMatchObject([filtre(1)]);
  }
  await write('b', { ...sale, teklifId: 'taslak', kalemler: [filtre(1)] });
  expect(request('b')).toMatchObject({ durum: 'iptal' });
});

test('goods of a sale leave the depot once, and the owner of few hears that little is left', async () => {
  await open({ 'teklifler/s1': { durum: 'kabul', malzemeler: [filtre(4)] } });
  const sale = { tur: 'satis', durum: 'bekliyor', teklifId: 's1', kalemler: [filtre(4)] };
  await write('eski', { ...sale, tarih: new Date('2026-01-01') });
  await write('yeni', { ...sale, tarih: new Date('2026-01-02') });
  expect([request('eski')?.durum, request('yeni')?.durum]).toEqual(['iptal', 'bekliyor']);
  await write('yeni', { durum: 'teslim', teslimTarih: new Date('2026-01-03') });
  expect(depot()).toBe(16);
  expect(cloud.stored(`${root}/teklifler/s1`)).toMatchObject({ teslim: 'tamam' });
});

describe('goods of an invoice', () => {
  const billed = (miktar: number, tutar: number) => ({ ...filtre(miktar), tutar, kdvOrani: 20 });
  const invoice = { kalemler: [billed(2, 25), billed(1, 13)], durum: 'mal-bekliyor' };
  const receipt = { tur: 'kabul', faturaId: 'f1', faturaNo: 'GIB1', kalemler: [filtre(2), filtre(1)] };

  test('come into stock as counted, at the printed price, and what is missing has its value', async () => {
    await open({
      'alisFaturalari/f1': invoice,
      'stok/filtre': { ad: 'Filtre', miktar: 0 },
      'stokMaliyetleri/filtre': {},
    });
    // An older phone asks the depot to count the carriage too.
    const carriage = { ad: 'Nakliye', miktar: 1, birim: 'adet', stokId: 'yol' };
    await write('m', { ...receipt, kalemler: [...receipt.kalemler, carriage], durum: 'bekliyor' });
    const alinan = [filtre(1), filtre(1)];
    await write('m', { durum: 'teslim', alinan, kabulNotu: 'Biri yok', teslimEdenAd: 'Can' });
    expect(depot()).toBe(2);
    expect(cloud.stored(`${root}/stokMaliyetleri/filtre`)?.ortalamaMaliyet).toBe(13);
    expect(cloud.stored(`${root}/ortalamalar/filtre`)?.tam).toBeCloseTo(12.6667, 4);
    expect(cloud.documentsIn(`${root}/stokHareketMaliyetleri`)).toMatchObject([
      { birimMaliyet: 13, tutar: 25 },
    ]);
    expect(cloud.documentsIn(`${root}/stokHareketleri`)).toMatchObject([{ tur: 'alim', kaynak: 'GIB1' }]);
    expect(cloud.stored(`${root}/alisFaturalari/f1`)).toMatchObject({
      durum: 'alindi',
      alanAd: 'Can',
      kabulNotu: 'Biri yok',
      eksikler: [{ ad: 'Filtre', beklenen: 3, alinan: 2, eksik: 1, tutar: 15 }],
      eksikTutar: 15,
    });
  });

  test('cost what the card says, once it counts them by another unit than the invoice', async () => {
    const card = {
      'stok/filtre': { ad: 'Filtre', birim: 'metre' },
      'stokMaliyetleri/filtre': { alisFiyati: 4 },
    };
    await open({ 'alisFaturalari/f1': invoice, ...card });
    await write('m', { ...receipt, durum: 'teslim', alinan: [filtre(3)] });
    expect(cloud.stored(`${root}/stokMaliyetleri/filtre`)?.ortalamaMaliyet).toBe(4);
  });

  test('are at once in the stock of who works alone, with their VAT', async () => {
    const empty = { 'stok/filtre': { ad: 'Filtre', miktar: 0 }, 'stokMaliyetleri/filtre': {} };
    await open({ 'alisFaturalari/f1': invoice, ...empty }, false);
    await write('m', { ...receipt, durum: 'teslim' });
    expect(depot()).toBe(3);
    expect(cloud.stored(`${root}/ortalamalar/filtre`)?.tam).toBeCloseTo(15.2, 6);
  });
});

test('the depot is told when a card falls to its minimum, and the owner where nobody keeps it', async () => {
  await write('a', { ...list, ...delivered, ustaOnay: removed, kalemler: [filtre(4)] });
  const told = () =>
    cloud
      .messages()
      .map(({ uid, baslik }) => `${uid}: ${baslik}`)
      .sort();
  expect(told()).toEqual(['patron: Stok azaldı']);
  await cloud.write('', {
    path: 'users/patron',
    update: { 'ekip.can': { ad: 'Can', departmanlar: ['depo'] } },
  });
  await cloud.write('', { path: `${root}/stok/filtre`, update: { miktar: 17 } });
  await write('b', { ...list, ...delivered, ustaOnay: 'onaylandi', kalemler: [filtre(1)] });
  expect(told()).toEqual(['can: Stok azaldı', 'patron: Stok azaldı']);

  // The same for what a phone takes from the shelf itself.
  await cloud.write('', { path: `${root}/stok/filtre`, update: { miktar: 17 } });
  const taken = quantityChangeFields(-1, movementSummary('sarf', 'Elif'));
  await cloud.write('patron', { path: `${root}/stok/filtre`, update: taken });
  expect(told()).toEqual(['can: Stok azaldı', 'can: Stok azaldı', 'patron: Stok azaldı']);
});
