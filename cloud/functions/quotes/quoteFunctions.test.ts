import { beforeEach, describe, expect, test } from 'vitest';
import { customerLinkKey } from '#cloud/functions/quotes/customerLinkKey';
import { marginCheck, marginVerdict } from '#cloud/functions/quotes/marginCheck';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, gizliTasindi: true, fiyatKdv: 'haric' },
      team: [
        { userName: 'ece', name: 'Ece Ak', departments: ['satis'] },
        { userName: 'usta', name: 'Ali Demir', departments: ['usta'] },
        { userName: 'mudur', name: 'Can Er', departments: ['mudur'] },
      ],
      documents: {
        'gizli/sahip': { marjUyari: 20 },
        'stok/vida': { alisFiyati: 99, miktar: 9 },
        'stokMaliyetleri/vida': { ortalamaMaliyet: 40, alisFiyati: 50 },
        // Sold out: the next one costs what its card says.
        'stok/boru': { alisFiyati: 100, ortalamaMaliyet: 70 },
        'teklifler/hazir': { hazirlayanUid: 'ece', onay: 'sinirAlti' },
        'teklifler/onaysiz': { hazirlayanUid: 'ece' },
        'teklifler/bekleyen': { hazirlayanUid: 'ece', onay: 'bekliyor' },
        'teklifler/iptal': { hazirlayanUid: 'ece', onay: 'onaylandi', durum: 'iptal' },
        'teklifler/satis': { hazirlayanUid: 'ece', onay: 'onaylandi', tur: 'perakende' },
        'teklifler/baskasi': { hazirlayanUid: 'patron', onay: 'onaylandi' },
        'teklifMaliyetleri/hazir': { toplam: 800 },
        'teklifler/kdvli': { fiyatKdv: 'dahil' },
        'teklifMaliyetleri/kdvli': { toplam: 800 },
      },
    }),
    { triggers: [] },
  );
});

describe('the margin of a price', () => {
  test.each([
    [79, 80, 15, 'zarar'],
    [80, 80, 15, 'marj'],
    [90, 80, 15, 'marj'],
    [95, 80, 15, 'yok'],
    [0, 0, 15, 'yok'],
  ])('%d for a cost of %d, wishing %d percent: %s', (price, cost, wished, verdict) => {
    expect(marginVerdict(price, cost, wished)).toBe(verdict);
  });

  test('is worked out from the average cost, else the purchase price, by the business’s own limit', async () => {
    const kalemler = [
      { stokId: 'vida', miktar: 2.5 },
      { stokId: 'boru', miktar: 1 },
      { stokId: 'yok', miktar: 9 },
    ];
    const ask = (data: object) => cloud.call(marginCheck, 'mudur', { ...data });
    expect(await ask({ kalemler, tutar: 199 })).toEqual({ durum: 'zarar', sinir: 0 });
    expect(await ask({ kalemler, tutar: 249 })).toEqual({ durum: 'marj', sinir: 20 });
    expect(await ask({ kalemler, tutar: 250 })).toEqual({ durum: 'yok', sinir: 0 });
    expect(await ask({ teklifId: 'hazir', tutar: 799 })).toMatchObject({ durum: 'zarar' });
    // Its prices hold VAT, so the goods cost 960.
    expect(await ask({ teklifId: 'kdvli', tutar: 959 })).toMatchObject({ durum: 'zarar' });
    // Whoever approves nothing could find every purchase price with a few questions.
    for (const uid of ['ece', 'usta']) {
      await expect(cloud.call(marginCheck, uid, { kalemler, tutar: 1 })).rejects.toThrow('yetkin yok');
    }
  });

  test('can’t be searched for the cost, but one question may be asked again and again', async () => {
    const ask = (tutar: number) => cloud.call(marginCheck, 'mudur', { teklifId: 'hazir', tutar });
    const earlier = Array.from({ length: 299 }, (_, index) => [`soru${index}`, cloud.now.getTime()]);
    await cloud.write('', { path: 'denemeler/marj_mudur', set: { sorular: Object.fromEntries(earlier) } });
    expect(await ask(1)).toMatchObject({ durum: 'zarar' });
    await expect(ask(2)).rejects.toThrow('Çok fazla deneme');
    expect(await ask(1)).toMatchObject({ durum: 'zarar' });
    cloud.now = new Date(cloud.now.getTime() + 3601_000);
    expect(await ask(2)).toMatchObject({ durum: 'zarar' });
  });
});

describe('the customer’s link', () => {
  test('is made once, and lets nobody guess it', async () => {
    const { anahtar } = await cloud.call(customerLinkKey, 'ece', { teklifId: 'hazir' });
    expect(anahtar).toMatch(/^[\w-]{24}$/);
    expect(await cloud.call(customerLinkKey, 'patron', { teklifId: 'hazir' })).toEqual({ anahtar });
    expect(cloud.stored('users/patron/musteriLinkleri/hazir')).toEqual({
      anahtar,
      cevap: '',
      acilisSayisi: 0,
    });
    // Who made it worked alone then: nobody had to approve it.
    expect((await cloud.call(customerLinkKey, 'ece', { teklifId: 'onaysiz' })).anahtar).toHaveLength(24);
  });

  test.each([
    ['ece', 'bekleyen', 'Onaylanmamış teklife bağlantı verilmez.'],
    ['ece', 'iptal', 'Kapanmış teklife bağlantı verilmez.'],
    ['ece', 'satis', 'Perakende satışa bağlantı verilmez.'],
    ['ece', 'baskasi', 'yetkin yok'],
    ['usta', 'hazir', 'yetkin yok'],
    ['ece', 'yok', 'Kayıt bulunamadı.'],
  ])('%s gets none for the quote "%s"', async (uid, teklifId, message) => {
    await expect(cloud.call(customerLinkKey, uid, { teklifId })).rejects.toThrow(message);
  });
});
