import { expect, test } from 'vitest';
import { followMaterialRequest } from '#cloud/functions/material/followMaterialRequest';
import { followInvoice } from '#cloud/functions/purchasing/followInvoice';
import { followPurchase } from '#cloud/functions/purchasing/followPurchase';
import { requestOfUnordered } from '#cloud/functions/purchasing/settledInvoices';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('an invoice is held against its order: differences are told, and the average cost follows', async () => {
  const root = 'users/patron';
  const line = (stokId: string, ad: string, miktar: number) => ({ stokId, ad, miktar, birim: 'adet' });
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'su', name: 'Su Ak', departments: ['muhasebe'] }],
      documents: {
        'stok/vida': { ad: 'Vida', miktar: 20 },
        // 2 at 500 were there when 18 came at 600.
        'stokMaliyetleri/vida': { ortalamaMaliyet: 590 },
        // All used up: there is nothing left that an invoice could make dearer.
        'stok/kablo': { ad: 'Kablo', miktar: 0 },
        'stokMaliyetleri/kablo': { ortalamaMaliyet: 50 },
        'satinAlmalar/o1': {
          siparisNo: 'SP-0007',
          durum: 'kismen',
          kalemler: [
            { ...line('vida', 'Vida', 20), gelen: 18 },
            { ...line('kablo', 'Kablo', 4), gelen: 4 },
            // Never bought before, so no price was agreed.
            { ...line('pul', 'Pul', 3), gelen: 3 },
          ],
          kabuller: [{ alanAd: 'Can' }],
        },
        'satinAlmaFiyatlari/o1': {
          kalemler: [
            { stokId: 'vida', birimFiyat: 600 },
            { stokId: 'kablo', birimFiyat: 50 },
          ],
        },
      },
    }),
    { triggers: [followInvoice, followPurchase, followMaterialRequest] },
  );
  const invoice = {
    siparisId: 'o1',
    faturaNo: 'GIB1',
    durum: 'mal-bekliyor',
    kalemler: [
      { ...line('vida', 'VİDA M8', 12), tutar: 7440, maliyetDuzelt: true },
      { ...line('vida', 'VİDA M8 (2. koli)', 8), tutar: 4960, maliyetDuzelt: true },
      { ...line('kablo', 'Kablo', 4), tutar: 240, maliyetDuzelt: true },
      { ...line('conta', 'Conta', 1), tutar: 5 },
      { ...line('pul', 'Pul', 3), tutar: 30 },
    ],
  };
  await cloud.write('su', { path: `${root}/alisFaturalari/f1`, set: invoice });

  expect(cloud.stored(`${root}/satinAlmalar/o1`)).toMatchObject({ faturaNo: 'GIB1', faturaId: 'f1' });
  const differences = cloud.stored(`${root}/alisFaturalari/f1`)?.siparisFarklari as string[];
  expect(differences.map((one) => one.replaceAll('\u00a0', ' '))).toEqual([
    'Vida: siparişte 600 ₺, faturada 620 ₺',
    'Vida: gelen 18 adet, faturada 20 adet',
    'Kablo: siparişte 50 ₺, faturada 60 ₺',
    'Conta siparişte yok',
  ]);
  // What is still missing may come yet.
  const log = () => cloud.documentsIn('islemGecmisi').map((entry) => entry.yazi);
  const billed = [
    'SP-0007: Vida · faturadaki fiyat siparişten farklı',
    'SP-0007: Kablo · faturadaki fiyat siparişten farklı',
    'SP-0007: Conta · faturada var, siparişte yok',
  ];
  expect(log()).toEqual(billed);
  expect(cloud.stored(`${root}/stokMaliyetleri/vida`)?.ortalamaMaliyet).toBe(608);
  expect(cloud.stored(`${root}/stokMaliyetleri/kablo`)?.ortalamaMaliyet).toBe(50);
  expect(cloud.documentsIn(`${root}/stokHareketleri`)).toMatchObject([
    { tur: 'maliyet', miktar: 0, kaynak: 'GIB1' },
  ]);
  expect(cloud.documentsIn(`${root}/stokHareketMaliyetleri`)).toMatchObject([
    { birimMaliyet: 20, tutar: 360 },
  ]);

  await cloud.write('su', { path: `${root}/satinAlmalar/o1`, update: { durum: 'tamam' } });
  expect(cloud.stored(`${root}/alisFaturalari/f1`)?.durum).toBe('mal-bekliyor');
  // The depot takes in by itself what was never ordered.
  const [unordered] = cloud.documentsIn(`${root}/malzemeTalepleri`);
  expect(unordered).toMatchObject({ tur: 'kabul', kalemler: [{ ad: 'Conta', miktar: 1 }] });
  const request = `${root}/malzemeTalepleri/${requestOfUnordered('f1')}`;
  await cloud.write('su', {
    path: request,
    update: { durum: 'teslim', alinan: unordered!.kalemler, teslimEdenAd: 'Can' },
  });
  expect(cloud.stored(`${root}/alisFaturalari/f1`)).toMatchObject({
    durum: 'alindi',
    alanAd: 'Can',
    siparisFarklari: differences,
    eksikler: [{ ad: 'Vida', birim: 'adet', beklenen: 20, alinan: 18, eksik: 2, tutar: 1488 }],
    eksikTutar: 1488,
  });
  expect(log()).toEqual([...billed, 'SP-0007: Vida · gelen 18 adet, faturada 20 adet']);

  // A phone that was out of reach ties another invoice to it: those goods are taken in by themselves.
  const late = { ...invoice, faturaNo: 'GIB2', tedarikciAd: 'Isı Deposu' };
  await cloud.write('su', { path: `${root}/alisFaturalari/f2`, set: late });
  expect(cloud.stored(`${root}/satinAlmalar/o1`)?.faturaId).toBe('f1');
  const talepId = cloud.stored(`${root}/alisFaturalari/f2`)?.talepId;
  expect(cloud.stored(`${root}/malzemeTalepleri/${talepId}`)).toMatchObject({
    tur: 'kabul',
    durum: 'bekliyor',
    ad: 'Mal kabul · Isı Deposu',
    faturaId: 'f2',
    adet: 5,
  });

  // Of carriage alone nobody has to know.
  const carriage = { ...late, faturaNo: 'GIB3', kalemler: [{ ...line('', 'Kargo', 1), tutar: 90 }] };
  await cloud.write('su', { path: `${root}/alisFaturalari/f3`, set: carriage });
  expect(cloud.stored(`${root}/alisFaturalari/f3`)).toMatchObject({ durum: 'alindi' });
  expect(cloud.documentsIn(`${root}/malzemeTalepleri`)).toHaveLength(2);
  expect(await cloud.repeatEvents()).toEqual([]);
});
