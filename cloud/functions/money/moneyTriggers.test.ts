import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { followCashMovement } from '#cloud/functions/money/followCashMovement';
import { followCollection } from '#cloud/functions/money/followCollection';
import { followStaffMovement } from '#cloud/functions/money/followStaffMovement';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const offset = {
  'personelHareketleri/p1': { tur: 'mahsup', etki: -500, onay: 'onaylandi' },
  'nakitTeslimleri/mahsup_p1': { durum: 'onaylandi', tutar: 500 },
  'kasa/teslim_mahsup_p1': { kaynak: 'nakitTeslimi', kaynakId: 'mahsup_p1', tutar: 500 },
  'kasa/mahsup_p1': { kaynak: 'personel', kaynakId: 'p1', gider: true, tutar: 500 },
};
const refund = (kasaId: string, tutar: number) => ({ kasaId, tutar, sebep: 'x', iptal: false });

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      documents: {
        'teklifler/s1': { odenen: 300, iadeEdilen: 200, iadeler: [refund('k1', 50), refund('k2', 150)] },
        'isler/j1': { odenen: 1000, iadeEdilen: 300, iadeler: [refund('k3', 300)] },
        'kasa/k2': { kaynak: 'iadeSatis', kaynakId: 's1', tutar: 150, gider: true },
        'kasa/k3': { kaynak: 'iade', kaynakId: 'j1', tutar: 300, gider: true },
        'kasa/teslim_h1': { kaynak: 'nakitTeslimi', kaynakId: 'h1', tutar: 900 },
        'nakitTeslimleri/h1': { durum: 'onaylandi', tutar: 900 },
        ...offset,
      },
    }),
    { triggers: [followCollection, followCashMovement, followStaffMovement] },
  );
});
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const merge = (path: string, fields: Fields) =>
  cloud.write('patron', { path: `${root}/${path}`, merge: fields });
const cancel = (path: string) => merge(path, { iptal: true, iptalSebep: 'Yanlış', iptalEden: 'Ada' });
const stored = (path: string) => cloud.stored(`${root}/${path}`);

test('a refund that is cancelled counts as paid again on a sale, and as open on a job', async () => {
  await cancel('kasa/k2');
  expect(stored('teklifler/s1')).toEqual({
    odenen: 450,
    iadeEdilen: 50,
    iadeler: [refund('k1', 50), { ...refund('k2', 150), iptal: true }],
  });
  await cancel('kasa/k3');
  expect(stored('isler/j1')).toMatchObject({ odenen: 1000, iadeEdilen: 0, iadeler: [{ iptal: true }] });
});

test('cash that never reached the desk is on the person again', async () => {
  await cancel('kasa/teslim_h1');
  expect(stored('nakitTeslimleri/h1')).toMatchObject({ durum: 'reddedildi', redSebebi: 'Yanlış' });
});

test.each(['kasa/teslim_mahsup_p1', 'personelHareketleri/p1'])(
  '%s takes the whole offset back',
  async (path) => {
    await cancel(path);
    expect(stored('personelHareketleri/p1')).toMatchObject({ iptal: true, iptalEden: 'Ada' });
    expect(stored('nakitTeslimleri/mahsup_p1')).toMatchObject({ durum: 'reddedildi', redSebebi: 'Yanlış' });
    expect(stored('kasa/teslim_mahsup_p1')?.iptal).toBe(true);
    expect(stored('kasa/mahsup_p1')).toMatchObject({ iptal: true, iptalSebep: 'Yanlış' });
  },
);

test('who keeps the desk doesn’t cancel his own pay there', async () => {
  await merge('personelHareketleri/maas', { tur: 'odeme', etki: -900 });
  await merge('kasa/x', { kaynak: 'nakitTeslimi', kaynakId: 'mahsup_maas', tutar: 1 });
  await cancel('kasa/x');
  expect(stored('personelHareketleri/maas')).toEqual({ tur: 'odeme', etki: -900 });
});

test('a card charged at the wholesaler’s lowers the debt there', async () => {
  const paid = { tutar: 700, musteriAd: 'Ayşe', tedarikciId: 'isi', tarih: cloud.now };
  await merge('tahsilatlar/a', { ...paid, yontem: 'Toptancı POS' });
  await merge('tahsilatlar/b', { ...paid, yontem: 'Kart' });
  expect(cloud.documentsIn(`${root}/tedarikciHareketleri`)).toMatchObject([
    { tur: 'pos', tutar: 700, tedarikciId: 'isi', aciklama: 'Müşteri kartı · Ayşe', vade: null },
  ]);
  expect(stored('tedarikciHareketleri/pos_a')).toBeDefined();
});
