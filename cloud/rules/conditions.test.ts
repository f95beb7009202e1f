import { describe, expect, test } from 'vitest';
import { canApproveDiscount } from '#/model/quoteApproval';
import { readUserProfile } from '#/model/user';
import { testBusiness } from '#cloud/rules/testBusiness';
import { now, type Plain } from '#cloud/rules/testRules';

const quote = {
  hazirlayanUid: 'satis',
  durum: 'taslak',
  onay: 'bekliyor',
  malzemeler: [],
  iscilik: 1000,
  indirim: 0,
  toplam: 1000,
  odenen: 0,
};
const visit = { atananUid: 'usta', satisciUid: 'satis', tur: 'is', durum: 'basladi', baslama: now };
const job = { musteriId: 'c', ucret: 500, odenen: 200, kalan: 300 };
const demand = { tur: 'liste', durum: 'teslim', ustaOnay: 'bekliyor', ustaUid: 'usta', tasiyici: 'arac_v' };
const mark = { iptal: true, iptalSebep: 'Yanlış', iptalEden: 'Ayşe', iptalTarihi: now };

const { reads, lists, writes, cloud } = testBusiness({
  'musteriler/c': { satisciUid: 'satis' },
  'musteriler/aldi': { satisciUid: 'satis' },
  'musteriler/baska': { satisciUid: 'x' },
  'musteriler/aday': { satisciUid: 'satis', aday: true },
  'cihazlar/d': { musteriId: 'c' },
  'teklifler/taslak': quote,
  'teklifler/acildi': quote,
  'musteriLinkleri/taslak': { anahtar: 'k' },
  'musteriLinkleri/acildi': { anahtar: 'k', ilkAcilis: now },
  'teklifler/mudurun': { ...quote, hazirlayanUid: 'mudur' },
  'teklifler/onayli': { ...quote, onay: 'onaylandi', durum: 'gonderildi', odenen: 100, iadeEdilen: 50 },
  'teklifler/hazir': { ...quote, onay: 'onaylandi' },
  'teklifler/satis': { ...quote, tur: 'perakende', onay: 'onaylandi', durum: 'kabul' },
  'teklifler/tezgah': { ...quote, tur: 'perakende', onay: 'onaylandi', durum: 'kabul', randevuId: '' },
  'teklifler/imzali': { ...quote, durum: 'gonderildi', musteriOnay: { ad: 'Ece' } },
  'teklifler/linktenImzali': { ...quote, musteriOnay: { ad: 'Ece' } },
  'teklifler/taslakSozlesme': { ...quote, sozlesme: { metin: 'Madde 1' } },
  'teklifler/verildi': { ...quote, tur: 'perakende', onay: 'onaylandi', durum: 'kabul', teslim: 'tamam' },
  'teklifler/sozlesmeli': { ...quote, onay: 'onaylandi', durum: 'kabul', sozlesme: { metin: 'Madde 1' } },
  'teklifler/satildi': { ...quote, onay: 'onaylandi', durum: 'kabul', farkTutar: 400 },
  'teklifler/faturali': { ...quote, onay: 'onaylandi', durum: 'kabul', faturaNo: 'A1', faturaKdv: 200 },
  'teklifler/planli': { ...quote, onay: 'onaylandi', durum: 'kabul', randevuId: 'r' },
  'teklifler/iptal': { ...quote, durum: 'iptal' },
  'teklifler/reddedildi': { ...quote, onay: 'onaylandi', durum: 'ret' },
  'teklifler/revize': { ...quote, durum: 'revize' },
  'randevular/r': visit,
  'randevular/yolda': { ...visit, durum: 'yolda', baslama: null },
  'randevular/bitti': { ...visit, durum: 'tamam', kontrol: 'bekliyor' },
  'randevular/onayli': { ...visit, durum: 'tamam', kontrol: 'tamam' },
  'randevular/eksik': { ...visit, durum: 'tamam', kontrol: 'eksik', eksikler: [{ id: '1', metin: 'Kapak' }] },
  'randevular/kazandi': { ...visit, durum: 'tamam', hakedis: 500 },
  'randevular/gorusmeKazandi': { ...visit, tur: 'gorusme', hakedis: 500 },
  'randevular/listeli': { ...visit, malzemeTalepId: 'l' },
  'randevular/yazildi': { ...visit, durum: 'tamam', isId: 'j' },
  'randevular/kesif': { ...visit, tur: 'kesif', durum: 'tamam', sonrakiRandevuId: 'r' },
  'randevular/acikKesif': { ...visit, tur: 'kesif' },
  'randevular/iptal': { ...visit, durum: 'iptal', iptalSebep: 'Vazgeçti', iptalEden: 'Ad', iptalTarihi: now },
  'randevular/baskaGun': { ...visit, durum: 'iptal', teklifId: 'planli' },
  'randevular/gunsuz': { ...visit, durum: 'iptal', teklifId: 'satildi' },
  'randevular/satissiz': { ...visit, durum: 'iptal', teklifId: 'iptal' },
  'randevular/kesiften': { ...visit, durum: 'iptal' },
  'islenen/iptal_gunsuz': { ekler: [], teklifId: 'satildi', kesifId: 'acikKesif' },
  'islenen/iptal_kesiften': { ekler: [], teklifId: '', kesifId: 'kesif' },
  'randevular/gorusmeIptal': { ...visit, tur: 'gorusme', durum: 'iptal', iptalSebep: 'Vazgeçti' },
  'randevular/baska': { ...visit, atananUid: 'x', satisciUid: 'x' },
  'randevular/kendi': { ...visit, durum: 'tamam', atananUid: 'muhasebe' },
  'randevular/gorusme': { ...visit, atananUid: 'satis', tur: 'gorusme' },
  'isler/j': job,
  'isler/iptal': { ...job, odenen: 0, iptal: true, kalan: 0 },
  'isler/imzali': { ...job, odenen: 0, imza: 'png' },
  'isler/numarali': { ...job, odenen: 0, formNo: 7 },
  'isler/baska': { ...job, musteriId: 'baska' },
  'malzemeTalepleri/liste': demand,
  'malzemeTalepleri/hazir': { ...demand, durum: 'hazir', ustaUid: 'x', tasiyici: '' },
  'malzemeTalepleri/uzadi': { tur: 'liste', durum: 'bekliyor', kalemler: [{ ad: 'Conta' }, { ad: 'Boru' }] },
  'malzemeTalepleri/satis': { tur: 'satis', durum: 'bekliyor', teklifId: 'taslak' },
  'malzemeTalepleri/satisIptal': { tur: 'satis', durum: 'iptal', teklifId: 'iptal' },
  'malzemeTalepleri/duzeltme': { ...demand, ustaOnay: 'duzeltme' },
  'malzemeTalepleri/onayli': { ...demand, ustaOnay: 'onaylandi' },
  'malzemeTalepleri/es': { ...demand, ustaUid: 'x' },
  'malzemeTalepleri/esinVerdigi': { ...demand, ustaUid: 'x', tasiyici: 'x', randevuId: 'r' },
  'malzemeTalepleri/esinIsi': { ...demand, ustaUid: 'x', tasiyici: 'x', randevuId: 'baska' },
  'malzemeTalepleri/kullanim': { ...demand, tur: 'kullanim', randevuId: 'r' },
  'malzemeTalepleri/kabul': { tur: 'kabul', durum: 'teslim', alinan: [{ ad: 'Conta', miktar: 10 }] },
  'malzemeTalepleri/gecersiz': { tur: 'kabul', durum: 'iptal' },
  'malzemeTalepleri/iade': { tur: 'iade', durum: 'bekliyor' },
  'malzemeTalepleri/reddedilen': { tur: 'iade', durum: 'reddedildi' },
  'malzemeTalepleri/esinAraci': { ...demand, ustaUid: 'x', tasiyici: 'arac_w' },
  'sozlesmeler/eski': { musteriId: 'silindi', durum: 'aktif' },
  'ekipAraclari/v': { uyeler: ['usta'] },
  'ekipAraclari/w': { uyeler: ['x'] },
  'zimmetler/arac_satildi': { kalemler: [] },
  // A former version kept what it cost here.
  'stok/k': { ad: 'Conta', miktar: 5, satisFiyati: 10, kdv: 20, rezerve: 2, alisFiyati: 6 },
  'sayimlar/bitti': { durum: 'tamam', sayanUid: 'depo', satirlar: { k: { sayilan: 3 } } },
  'sayimlar/s': { durum: 'sayiliyor', sayanUid: 'depo', satirlar: { k: { sayilan: null } } },
  'kasa/k': { gider: true, tutar: 5 },
  'kasa/iptal': { gider: true, tutar: 5, iptal: true },
  'kasa/sayim': { gider: true, tutar: 5, kaynak: 'sayim' },
  'kasa/maas': { gider: true, tutar: 5, kaynak: 'personel' },
  'kasa/usta': { gider: true, tutar: 5, kaynak: 'usta' },
  'maasOdemeleri/m': { kisiId: 'usta', tutar: 5 },
  'ustaOdemeleri/o': { ustaUid: 'usta', tutar: 5, kasaId: 'usta' },
  'ustaOdemeleri/kendi': { ustaUid: 'muhasebe', tutar: 5 },
  'kasaTanimlari/acilis': { tur: 'acilis', tutar: 900, tarih: now },
  'kasaTanimlari/yeni': { tur: 'tekrar', tutar: 900 },
  'kasaTanimlari/kira': { tur: 'tekrar', tutar: 900, sonAy: '2026-11' },
  'tedarikciHareketleri/odeme': { tur: 'odeme', tutar: 5 },
  'tedarikciHareketleri/pos_1': { tur: 'pos', tutar: 5 },
  'nakitTeslimleri/t': { kisiUid: 'satis', tutar: 50, durum: 'bekliyor' },
  'nakitTeslimleri/alindi': { kisiUid: 'satis', tutar: 50, durum: 'onaylandi', alinanTutar: 0 },
  'nakitTeslimleri/kendi': { kisiUid: 'muhasebe', tutar: 50, durum: 'bekliyor' },
  'personelHareketleri/elden': { kisiUid: 'usta', tur: 'avans', tutar: 50, etki: -50, onay: 'bekliyor' },
  'personelHareketleri/itirazli': { kisiUid: 'usta', tur: 'avans', tutar: 50, etki: -50, onay: 'itiraz' },
  'personelHareketleri/alindi': { kisiUid: 'usta', tur: 'avans', tutar: 50, etki: -50, onay: 'alindi' },
  'personelHareketleri/mahsup': { kisiUid: 'usta', tur: 'mahsup', tutar: 50, etki: 0, onay: 'bekliyor' },
});

const reopened = { durum: 'bekliyor', iptalSebep: undefined, iptalEden: undefined, iptalTarihi: undefined };

type Case = [who: string, batch: { [path: string]: Plain | null }, allowed: boolean];
const approval = (uid: string, indirim: number) => ({
  onay: 'onaylandi',
  onayNotu: '',
  onaylayan: 'Ad',
  onaylayanUid: uid,
  onayTarihi: now,
  indirim,
  toplam: 1000 - indirim,
});
const business = readUserProfile('b', { isletme: true });
const manager = readUserProfile('mudur', { rol: 'calisan', departmanlar: ['mudur'] });
const refusal = (uid: string) => ({ ...approval(uid, 0), onay: 'reddedildi' });

const cases: { [subject: string]: Case[] } = {
  'a quote waits for approval, which nobody gives himself': [
    ['satis', { 'teklifler/n': quote }, true],
    ['satis', { 'teklifler/n': { ...quote, ...approval('satis', 0) } }, false],
    ['satis', { 'teklifler/n': { ...quote, hazirlayanUid: 'x' } }, false],
    ['satis', { 'teklifler/n': { ...quote, onay: 'sinirAlti' } }, false],
    ['satis', { 'teklifler/taslak': { durum: 'gonderildi' } }, false],
    ['satis', { 'teklifler/taslak': { iscilik: 900, toplam: 900 } }, true],
    ['satis', { 'teklifler/onayli': { iscilik: 900, toplam: 900 } }, false],
    ['satis', { 'teklifler/hazir': { iscilik: 900, toplam: 900, onay: 'bekliyor' } }, true],
    ['satis', { 'teklifler/imzali': { iscilik: 900, toplam: 900, onay: 'bekliyor' } }, false],
    // Who has the link of a draft may have signed it.
    ['satis', { 'teklifler/linktenImzali': { iscilik: 900, toplam: 900, onay: 'bekliyor' } }, false],
    ['b', { 'teklifler/taslakSozlesme': { iscilik: 900, toplam: 900 } }, false],
    // A phone that had no connection changes a draft that its customer has meanwhile got, or bought.
    ['satis', { 'teklifler/onayli': { iscilik: 900, toplam: 900, onay: 'bekliyor' } }, false],
    ['satis', { 'teklifler/onayli': { not: 'x', onay: 'bekliyor' } }, false],
    ['b', { 'teklifler/onayli': { iscilik: 900, toplam: 900 } }, false],
    ['b', { 'teklifler/onayli': { not: 'İskele müşteriye aittir' } }, false],
    ['b', { 'teklifler/imzali': { cihazBaslik: 'Arkon klima' } }, false],
    ['b', { 'teklifler/imzali': { aciklama: 'Klima montajı' } }, false],
    ['b', { 'teklifler/imzali': { fiyatKdv: 'haric' } }, false],
    ['b', { 'teklifler/hazir': { aciklama: 'Klima montajı' } }, true],
    ['satis', { 'teklifler/satildi': { iscilik: 900, toplam: 900, onay: 'bekliyor' } }, false],
    ['satis', { 'teklifler/mudurun': { not: 'x' } }, false],
    ['satis', { 'teklifler/taslak': { hazirlayanUid: 'x' } }, false],
    ['ofis', { 'teklifler/taslak': { hazirlayanUid: 'ofis' } }, false],
    ['satis', { 'teklifler/hazir': { indirim: 900 } }, false],
    ['ofis', { 'teklifler/taslak': approval('ofis', 0) }, false],
    ['satis', { 'teklifler/taslak': { musteriOnay: { ad: 'Ece' } } }, false],
    ['satis', { 'teklifler/n': { ...quote, musteriOnay: { ad: 'Ece' } } }, false],
    ['b', { 'teklifler/taslak': approval('b', 600) }, true],
    ['b', { 'teklifler/taslak': { onay: 'sinirAlti' } }, false],
    // A sale isn't begun at its end, past everybody who looks at it.
    ['satis', { 'teklifler/n': { ...quote, durum: 'kabul' } }, false],
    ['satis', { 'teklifler/n': { ...quote, odenen: 1000 } }, false],
  ],
  'a manager approves up to his limit, and sends back whatever it is': [
    // as his phone does
    ...[0, 99, 100, 101, 1000].map((discount): Case => {
      const allowed = canApproveDiscount(manager, business, { discount, subtotal: 1000 });
      return ['mudur', { 'teklifler/taslak': approval('mudur', discount) }, allowed];
    }),
    ['mudur', { 'teklifler/taslak': approval('b', 100) }, false],
    ['mudur', { 'teklifler/mudurun': approval('mudur', 0) }, false],
    ['mudur', { 'teklifler/taslak': refusal('mudur') }, true],
    ['mudur', { 'teklifler/mudurun': refusal('mudur') }, false],
    ['ofis', { 'teklifler/taslak': refusal('ofis') }, false],
    ['mudur', { 'teklifler/n': { ...quote, ...approval('mudur', 100), oncekiId: 'taslak' } }, true],
    ['mudur', { 'teklifler/n': { ...quote, ...approval('mudur', 101), oncekiId: 'taslak' } }, false],
    [
      'ofis',
      { 'teklifler/n': { ...quote, oncekiId: 'taslak' }, 'teklifler/taslak': { durum: 'revize' } },
      true,
    ],
  ],
  'a signed contract stays as it was signed': [
    ['satis', { 'teklifler/onayli': { sozlesme: { metin: 'Madde 1' } } }, true],
    ['satis', { 'teklifler/sozlesmeli': { sozlesme: { metin: 'Madde 2' } } }, false],
    ['b', { 'teklifler/sozlesmeli': { sozlesme: undefined } }, false],
    ['b', { 'teklifler/sozlesmeli': { iscilik: 900, toplam: 900 } }, false],
    ['satis', { 'teklifler/sozlesmeli': { odenen: 300 } }, true],
  ],
  'the outcome of a quote': [
    ['satis', { 'teklifler/onayli': { durum: 'kabul', sonucTarihi: now, odenen: 300 } }, true],
    ['satis', { 'teklifler/onayli': { odenen: 99 } }, false],
    ['satis', { 'teklifler/onayli': { odenen: 1000 } }, true],
    // Two people took money, one of them without a connection.
    ['satis', { 'teklifler/satildi': { odenen: 1001 } }, true],
    ['muhasebe', { 'teklifler/revize': { odenen: 300 } }, false],
    ['muhasebe', { 'teklifler/iptal': { odenen: 300 } }, false],
    ['satis', { 'teklifler/satildi': { durum: 'kabul', sonucTarihi: now, odenen: 300 } }, false],
    ['satis', { 'teklifler/satis': { durum: 'kabul', sonucTarihi: now } }, false],
    ['mudur', { 'teklifler/onayli': refusal('mudur') }, false],
    // A sale stays one, and in its month: the seller's commission was counted there.
    ['satis', { 'teklifler/satildi': { durum: 'gonderildi' } }, false],
    ['satis', { 'teklifler/satildi': { durum: 'ret', sonucTarihi: now } }, false],
    ['satis', { 'teklifler/satildi': { sonucTarihi: now } }, false],
    // As a counter sale its goods and price could be changed.
    ['satis', { 'teklifler/satildi': { tur: 'perakende' } }, false],
    ['satis', { 'teklifler/satildi': { musteriId: 'baska' } }, false],
    ['ofis', { 'teklifler/satildi': { durum: 'kabul', randevuId: 'r', sonucTarihi: now } }, true],
    ['ofis', { 'teklifler/planli': { durum: 'kabul', randevuId: 'baska' } }, false],
    ['ofis', { 'teklifler/planli': { randevuId: null } }, true],
    ['satis', { 'teklifler/satildi': { farkTutar: 0 } }, false],
    ['mudur', { 'teklifler/satildi': { farkTutar: 500 } }, true],
    ['satis', { 'teklifler/faturali': { faturaKdv: 0 } }, false],
    ['satis', { 'teklifler/faturali': { faturaNo: '' } }, false],
    ['mudur', { 'teklifler/faturali': { faturaNo: '', faturaKdv: 0 } }, true],
    ['muhasebe', { 'teklifler/satildi': { farkTutar: 900, farkNotu: 'Vinç', faturaNo: 'A1' } }, true],
    ['satis', { 'teklifler/onayli': { iadeEdilen: undefined } }, false],
    [
      'muhasebe',
      { 'teklifler/onayli': { faturaNo: 'A1', faturaTuru: 'e-Arşiv', faturaTarihi: now, faturaKdv: 200 } },
      true,
    ],
    ['muhasebe', { 'teklifler/onayli': { iscilik: 1 } }, false],
    ['b', { 'teklifler/satis': { malzemeler: [{ ad: 'Conta' }] } }, false],
    ['mudur', { 'teklifler/onayli': { ...mark, iptal: undefined, durum: 'iptal' } }, true],
    ['ofis', { 'teklifler/onayli': { ...mark, iptal: undefined, durum: 'iptal' } }, false],
    // A phone reads the '' of a counter sale as null. One that knows of no visit doesn't cancel work that has one.
    ['mudur', { 'teklifler/tezgah': { ...mark, iptal: undefined, durum: 'iptal', randevuId: null } }, true],
    ['mudur', { 'teklifler/planli': { ...mark, iptal: undefined, durum: 'iptal', randevuId: null } }, false],
    ['b', { 'teklifler/iptal': { durum: 'taslak' } }, false],
    ['b', { 'teklifler/taslak': null }, true],
    ['b', { 'teklifler/acildi': null }, false],
    ['b', { 'teklifler/onayli': null }, false],
    ['b', { 'teklifler/satildi': null }, false],
    ['ofis', { 'teklifler/satildi': { durum: 'iptal' } }, false],
    ['usta', { 'teklifler/onayli': { odenen: 300 } }, false],
  ],
  'a technician finishes the visit that is still his': [
    [
      'usta',
      {
        'randevular/r': { durum: 'tamam', kontrol: 'bekliyor', musteriImza: 'png', kullanilan: [] },
        'malzemeTalepleri/kullanim_r_usta': { ...demand, tur: 'kullanim', randevuId: 'r' },
        'malzemeTalepleri/es': { kullanilan: [], kullanimTarihi: now },
        // A colleague got it, before the visit became his.
        'malzemeTalepleri/esinVerdigi': { kullanilan: [], kullanimTarihi: now },
      },
      true,
    ],
    [
      'usta',
      { 'malzemeTalepleri/kullanim': { ...demand, tur: 'kullanim', randevuId: 'r', tarih: now } },
      true,
    ],
    ['usta', { 'cihazlar/n': { kaynakRandevuId: 'r' } }, true],
    ['usta', { 'cihazlar/n': { kaynakRandevuId: 'baska' } }, false],
    ['usta', { 'randevular/baska': { durum: 'tamam', kontrol: 'bekliyor' } }, false],
    ['usta', { 'randevular/bitti': { kontrol: 'tamam' } }, false],
    ['usta', { 'randevular/iptal': { durum: 'tamam' } }, false],
    ['usta', { 'randevular/r': { durum: 'iptal' } }, false],
    // He drives to another customer first; what he has begun he doesn't put back.
    ['usta', { 'randevular/yolda': { durum: 'bekliyor', yolaCikis: null } }, true],
    ['usta', { 'randevular/r': { durum: 'bekliyor', baslama: null } }, false],
    ['usta', { 'randevular/r': { durum: 'tamam', kontrol: 'tamam' } }, false],
    // Past the final check, and out of a vehicle that nobody has.
    ['usta', { 'randevular/r': { durum: 'tamam' } }, false],
    ['usta', { 'randevular/acikKesif': { durum: 'tamam', kesifNotu: 'Bakır boru' } }, true],
    ['usta', { 'malzemeTalepleri/n': { ...demand, tur: 'kullanim', tasiyici: 'arac_yok' } }, false],
    ['usta', { 'malzemeTalepleri/n': { ...demand, tur: 'kullanim', tasiyici: 'arac_satildi' } }, true],
    ['usta', { 'randevular/r': { hakedis: 500 } }, false],
    ['usta', { 'randevular/r': { kanitFotolari: [{ yol: 'x' }] } }, false],
  ],
  'others at an appointment': [
    ['muhendis', { 'randevular/bitti': { kontrol: 'tamam', kontrolEden: 'Ad', kontrolTarihi: now } }, true],
    ['ofis', { 'randevular/bitti': { kontrol: 'tamam', kontrolEden: 'Ad', kontrolTarihi: now } }, false],
    ['muhendis', { 'randevular/r': { kontrol: 'tamam', kontrolEden: 'Ad', kontrolTarihi: now } }, false],
    ['muhasebe', { 'randevular/bitti': { hakedis: 500, hakedisKalem: 'Montaj' } }, true],
    ['muhasebe', { 'randevular/kendi': { hakedis: 500 } }, false],
    ['ofis', { 'randevular/bitti': { hakedis: 500 } }, false],
    // Nobody takes over what somebody else has earned.
    ['muhendis', { 'randevular/kazandi': { atananUid: 'muhendis' } }, false],
    ['muhendis', { 'randevular/bitti': { atananUid: 'muhendis' } }, false],
    ['satis', { 'randevular/gorusmeKazandi': { atananUid: 'satis' } }, false],
    ['muhasebe', { 'randevular/bitti': { isId: 'j', durum: 'tamam' }, 'isler/n': job }, true],
    ['muhasebe', { 'randevular/yazildi': { isId: 'n', durum: 'tamam' }, 'isler/n': job }, false],
    // An engineer has done it himself, with goods of the depot.
    [
      'muhendis',
      {
        'malzemeTalepleri/n': { ...demand, tur: 'liste', durum: 'bekliyor' },
        'isler/n': job,
        'randevular/r': { isId: 'n', durum: 'tamam' },
      },
      true,
    ],
    ['b', { 'randevular/yazildi': { isId: 'n' } }, false],
    ['ofis', { 'randevular/yazildi': { isId: 'j', not: 'x' } }, true],
    // Who sees what jobs cost may say that one was free; that it waits for its amount only the server says.
    ['muhasebe', { 'randevular/onayli': { tutar: 'yok' } }, true],
    ['muhasebe', { 'randevular/onayli': { tutar: 'bekliyor' } }, false],
    ['usta', { 'randevular/onayli': { tutar: 'yok' } }, false],
    ['satis', { 'randevular/onayli': { tutar: 'yok' } }, false],
    ['ofis', { 'randevular/listeli': { malzemeTalepId: 'n' } }, false],
    ['ofis', { 'randevular/listeli': { malzemeTalepId: null } }, true],
    ['ofis', { 'randevular/r': { malzemeTalepId: 'n' } }, true],
    ['ofis', { 'randevular/bitti': { sonrakiRandevuId: 'n' } }, true],
    ['ofis', { 'randevular/kesif': { sonrakiRandevuId: 'n' } }, false],
    ['muhasebe', { 'randevular/r': { zaman: now } }, false],
    ['satis', { 'randevular/gorusme': { durum: 'tamam', verilenTeklifId: 'taslak' } }, true],
    [
      'satis',
      {
        'randevular/gorusme': { durum: 'tamam', kesifNotu: 'x' },
        'teklifler/taslak': { gorusmeId: 'gorusme' },
      },
      true,
    ],
    ['satis', { 'randevular/r': { zaman: now } }, false],
    ['satis', { 'randevular/n': { ...visit, tur: 'gorusme' } }, true],
    // Nobody plans himself an earning, or a job that needs no final check.
    ['muhendis', { 'randevular/n': { ...visit, atananUid: 'muhendis', durum: 'tamam' } }, true],
    [
      'muhendis',
      { 'randevular/n': { ...visit, atananUid: 'muhendis', durum: 'tamam', hakedis: 9000 } },
      false,
    ],
    ['muhendis', { 'randevular/n': { ...visit, kontrol: 'tamam', kontrolEden: 'Ad' } }, false],
    ['ofis', { 'randevular/n': { ...visit, durum: 'tamam', kontrol: 'tamam' } }, false],
    ['satis', { 'randevular/gorusme': { durum: 'tamam', hakedis: 9000 } }, false],
    ['satis', { 'randevular/n': { ...visit, tur: 'gorusme', hakedis: 9000 } }, false],
    ['satis', { 'randevular/n': visit }, false],
  ],
  'what comes from a phone that had no connection comes too late': [
    // a visit that was cancelled: nobody goes on with it, and only its reopening brings it back
    ...(['yolda', 'basladi', 'tamam'] as const).flatMap((durum): Case[] => [
      ['b', { 'randevular/iptal': { durum } }, false],
      ['ofis', { 'randevular/iptal': { durum } }, false],
      ['satis', { 'randevular/gorusmeIptal': { durum } }, false],
    ]),
    ['ofis', { 'randevular/iptal': { durum: 'bekliyor' } }, false],
    ['ofis', { 'randevular/iptal': reopened }, true],
    ['satis', { 'randevular/gorusmeIptal': reopened }, true],
    // nor does it come back once its sale or survey has another day, or the sale was cancelled
    ['ofis', { 'randevular/gunsuz': reopened }, true],
    ['ofis', { 'randevular/baskaGun': reopened }, false],
    ['ofis', { 'randevular/satissiz': reopened }, false],
    ['ofis', { 'randevular/kesiften': reopened }, false],
    // its customer was told another hour, which nobody keeps
    ['ofis', { 'randevular/iptal': { zaman: now } }, false],
    ['ofis', { 'randevular/iptal': { atananUid: 'x' } }, false],
    ['ofis', { 'randevular/bitti': { zaman: now } }, false],
    // the technician has begun what the office moves, or gives to a colleague, as if he were still on his way
    ...[{ zaman: now }, { atananUid: 'x' }, { atananUid: null }].flatMap((change): Case[] => [
      ['ofis', { 'randevular/r': { durum: 'bekliyor', ...change } }, false],
      ['ofis', { 'randevular/r': { durum: 'bekliyor', baslama: null, ...change } }, true],
    ]),
    ['ofis', { 'randevular/r': { durum: 'bekliyor', baslama: null } }, false],
    // a phone of the former version says that of all to which somebody was on his way
    ['ofis', { 'randevular/r': { durum: 'bekliyor', baslama: undefined, zaman: now } }, false],
    ['ofis', { 'randevular/r': { durum: 'bekliyor', baslama: undefined, atananUid: 'x' } }, true],
    // finished work stays finished
    ['usta', { 'randevular/bitti': { durum: 'basladi' } }, false],
    ['ofis', { 'randevular/bitti': { durum: 'iptal', iptalSebep: 'Vazgeçti' } }, false],
    ['ofis', { 'randevular/r': { durum: 'iptal', iptalSebep: 'Vazgeçti' } }, true],
    // a colleague has judged it already; the technician had finished on another phone
    ...(['usta', 'mudur'] as const).map(
      (who): Case => [
        who,
        { 'randevular/onayli': { durum: 'tamam', kontrol: 'bekliyor', kullanilan: [] } },
        false,
      ],
    ),
    ['usta', { 'randevular/eksik': { kontrol: 'bekliyor', eksikler: [{ id: '1', kapandi: true }] } }, true],
    [
      'muhendis',
      { 'randevular/onayli': { kontrol: 'eksik', eksikler: [{ id: '2', metin: 'Boya' }] } },
      false,
    ],
    ['muhendis', { 'randevular/eksik': { kontrol: 'tamam', eksikler: [] } }, false],
    ['muhendis', { 'randevular/eksik': { kontrol: 'tamam' } }, true],
    // a quote that was replaced or cancelled; one that was refused may still be planned
    ['ofis', { 'teklifler/revize': { durum: 'kabul', randevuId: 'r', sonucTarihi: now } }, false],
    ['b', { 'teklifler/revize': { durum: 'gonderildi' } }, false],
    ['ofis', { 'teklifler/iptal': { durum: 'kabul', randevuId: 'r', sonucTarihi: now } }, false],
    ['ofis', { 'teklifler/reddedildi': { durum: 'kabul', randevuId: 'r', sonucTarihi: now } }, true],
    // who revises or closes it had not heard of its customer's signature
    ['satis', { 'teklifler/imzali': { durum: 'revize', sonrakiId: 'n', musteriOnay: null } }, false],
    ['satis', { 'teklifler/imzali': { durum: 'revize', sonrakiId: 'n' } }, true],
    ['satis', { 'teklifler/onayli': { durum: 'revize', sonrakiId: 'n', musteriOnay: null } }, true],
    ['satis', { 'teklifler/imzali': { durum: 'ret', musteriOnay: null } }, false],
    ['satis', { 'teklifler/imzali': { durum: 'ret' } }, true],
    // who cancels a quote had not heard of its payment, or of the visit
    ['mudur', { 'teklifler/onayli': { durum: 'iptal', odenen: 0, randevuId: null } }, false],
    ['mudur', { 'teklifler/onayli': { durum: 'iptal', odenen: 200, randevuId: null } }, false],
    ['mudur', { 'teklifler/onayli': { durum: 'iptal', odenen: 100, randevuId: null } }, true],
    ['mudur', { 'teklifler/planli': { durum: 'iptal', odenen: 0, randevuId: null } }, false],
    ['mudur', { 'teklifler/planli': { durum: 'iptal', odenen: 0, randevuId: 'r' } }, true],
    // nor that its goods were handed over
    ['mudur', { 'teklifler/verildi': { durum: 'iptal', odenen: 0, randevuId: null, teslim: '' } }, false],
    ['mudur', { 'teklifler/verildi': { durum: 'iptal', odenen: 0, randevuId: null, teslim: 'tamam' } }, true],
    // a debt that was cancelled isn't changed; money that was taken for it stays, to be given back
    ['ofis', { 'isler/iptal': { ucret: 900, kalan: 900 } }, false],
    ['ofis', { 'isler/iptal': { odenen: 300, kalan: 0 } }, true],
    // nobody signs what was cancelled or replaced, nor for another price than he saw
    ['ofis', { 'isler/iptal': { imza: 'png', ucret: 500 } }, false],
    ['ofis', { 'isler/j': { imza: 'png', ucret: 400 } }, false],
    ['ofis', { 'isler/j': { imza: 'png', ucret: 500 } }, true],
    ['b', { 'teklifler/iptal': { sozlesme: { metin: 'Madde 1' } } }, false],
    ['b', { 'teklifler/revize': { sozlesme: { metin: 'Madde 1' } } }, false],
    // a delivery that was confirmed isn't asked about again
    ['depo', { 'malzemeTalepleri/onayli': { ustaOnay: 'bekliyor' } }, false],
    ['depo', { 'malzemeTalepleri/onayli': { durum: 'teslim', ustaOnay: 'bekliyor', kalemler: [] } }, false],
    // a count that was ended
    ['depo', { 'sayimlar/bitti': { satirlar: { k: { sayilan: 4 } }, guncelleme: now } }, false],
    // whoever has bought meanwhile
    ['satis', { 'musteriler/aldi': { aday: true, not: 'Köpek var' } }, false],
    ['satis', { 'musteriler/aldi': { not: 'Köpek var' } }, true],
    ['satis', { 'musteriler/aday': { aday: false } }, true],
    ['satis', { 'musteriler/baska': { satisciUid: 'satis' } }, false],
    // nobody is visited whose card was deleted; his old contract can be ended
    ['ofis', { 'sozlesmeler/yeni': { musteriId: 'silindi', durum: 'aktif' } }, false],
    ['ofis', { 'sozlesmeler/eski': { durum: 'iptal' } }, true],
  ],
  'a job keeps its signature and its money': [
    ['satis', { 'isler/j': { not: 'x', odenen: 300, kalan: 200 } }, true],
    ['satis', { 'isler/baska': { odenen: 500, kalan: 0 } }, false],
    ['ofis', { 'isler/j': { not: 'x', odenen: 300, kalan: 200 } }, true],
    ['ofis', { 'isler/j': { odenen: 199 } }, false],
    ['usta', { 'isler/j': { odenen: 300, kalan: 200 } }, false],
    ['ofis', { 'isler/j': { musteriId: 'baska' } }, false],
    ['ofis', { 'isler/imzali': { not: 'x' } }, false],
    ['ofis', { 'isler/imzali': { formGonderildi: now, fotolar: [] } }, true],
    ['ofis', { 'isler/imzali': { imza: 'yeni' } }, false],
    ['muhasebe', { 'isler/imzali': { odenen: 500, kalan: 0, odemeGunu: null } }, true],
    ['mudur', { 'isler/imzali': { ...mark, kalan: 0 } }, true],
    ['mudur', { 'isler/j': { ...mark, kalan: 300 } }, false],
    ['ofis', { 'isler/j': { ...mark, kalan: 0 } }, false],
    ['mudur', { 'isler/imzali': { ucret: 0, kalan: 0 } }, false],
    ['ofis', { 'isler/j': { malzemeMaliyeti: 80 } }, false],
    ['ofis', { 'isler/n': { ...job, malzemeMaliyeti: 80 } }, false],
    // The desk would pay it out again.
    ['ofis', { 'isler/j': { iadeEdilen: 100 } }, false],
    ['ofis', { 'isler/n': { ...job, iadeEdilen: 100 } }, false],
    ...['j', 'imzali', 'numarali', 'iptal'].map((id): Case => ['b', { [`isler/${id}`]: null }, false]),
  ],
  'material on its way': [
    ['usta', { 'malzemeTalepleri/liste': { ustaOnay: 'onaylandi', ustaOnayTarihi: now } }, true],
    [
      'usta',
      { 'malzemeTalepleri/liste': { ustaOnay: 'onaylandi', kalemler: [{ ad: 'Conta', miktar: 1 }] } },
      false,
    ],
    ['usta', { 'malzemeTalepleri/es': { ustaOnay: 'onaylandi', ustaOnayTarihi: now } }, false],
    ['usta', { 'malzemeTalepleri/hazir': { durum: 'teslim' } }, false],
    ['usta', { 'malzemeTalepleri/liste': { zimmeteYazildi: true } }, false],
    ['usta', { 'malzemeTalepleri/n': { durum: 'bekliyor', ustaUid: 'usta', ad: 'Conta' } }, true],
    ['usta', { 'malzemeTalepleri/n': { durum: 'teslim', ustaUid: 'usta', ad: 'Conta' } }, false],
    ['usta', { 'malzemeTalepleri/n': { durum: 'bekliyor', ustaUid: 'x', ad: 'Conta' } }, false],
    ['usta', { 'malzemeTalepleri/n': { durum: 'bekliyor', ustaUid: 'x', tur: 'iade' } }, false],
    ['depo', { 'malzemeTalepleri/n': { durum: 'bekliyor', ustaUid: 'x', tur: 'iade', tasiyici: 'x' } }, true],
    ['ofis', { 'malzemeTalepleri/n': { tur: 'liste', durum: 'teslim' } }, false],
    ['satis', { 'malzemeTalepleri/n': { tur: 'satis', durum: 'teslim' } }, false],
    // An invoice with goods asks the depot to take them in, and takes in nothing itself.
    ['muhasebe', { 'malzemeTalepleri/n': { tur: 'kabul', durum: 'bekliyor' } }, true],
    ['muhasebe', { 'malzemeTalepleri/n': { tur: 'kabul', durum: 'teslim' } }, false],
    // What he confirmed doesn't vanish from his vehicle, and what he used comes out of no colleague's.
    ['usta', { 'malzemeTalepleri/onayli': { ustaOnay: 'onaylandi', ustaOnayTarihi: now } }, true],
    ['usta', { 'malzemeTalepleri/onayli': { ustaOnay: 'duzeltme', duzeltme: [] } }, false],
    ['usta', { 'malzemeTalepleri/duzeltme': { ustaOnay: 'onaylandi', ustaOnayTarihi: now } }, false],
    ['usta', { 'malzemeTalepleri/n': { ...demand, tur: 'kullanim', tasiyici: 'x' } }, false],
    ['usta', { 'malzemeTalepleri/kullanim': { tasiyici: 'x' } }, false],
    ['usta', { 'malzemeTalepleri/esinAraci': { kullanilan: [], kullanimTarihi: now } }, false],
    ['usta', { 'malzemeTalepleri/esinIsi': { kullanilan: [], kullanimTarihi: now } }, false],
    ['usta', { 'malzemeTalepleri/esinVerdigi': { ustaOnay: 'onaylandi', ustaOnayTarihi: now } }, false],
    ['ofis', { 'malzemeTalepleri/liste': null }, false],
    ['muhendis', { 'malzemeTalepleri/hazir': { durum: 'bekliyor', kalemler: [] } }, true],
    ['muhendis', { 'malzemeTalepleri/hazir': { durum: 'teslim' } }, false],
    // The office has added a line that the depot's phone didn't know when it ticked the others.
    ['depo', { 'malzemeTalepleri/uzadi': { durum: 'hazir', kalemler: [{ ad: 'Conta' }] } }, false],
    [
      'depo',
      { 'malzemeTalepleri/uzadi': { kalemler: [{ ad: 'Conta', hazir: true }, { ad: 'Boru' }] } },
      true,
    ],
    [
      'ofis',
      { 'malzemeTalepleri/uzadi': { kalemler: [{ ad: 'Conta' }, { ad: 'Boru' }, { ad: 'Vana' }] } },
      true,
    ],
    ['depo', { 'malzemeTalepleri/hazir': { durum: 'teslim', ustaOnay: 'bekliyor' } }, true],
    ['depo', { 'malzemeTalepleri/liste': { ustaOnay: 'onaylandi' } }, false],
    // Material that a technician never got isn't put on him, nor more than he has confirmed.
    ['depo', { 'malzemeTalepleri/liste': { ustaOnay: '' } }, false],
    ['depo', { 'malzemeTalepleri/hazir': { durum: 'teslim', ustaOnay: '' } }, false],
    ['depo', { 'malzemeTalepleri/onayli': { kalemler: [{ ad: 'Conta', miktar: 50 }] } }, false],
    ['depo', { 'malzemeTalepleri/liste': { durum: 'bekliyor' } }, false],
    ['depo', { 'malzemeTalepleri/duzeltme': { ustaOnay: 'onaylandi', kalemler: [], depoNotu: '' } }, true],
    ['depo', { 'malzemeTalepleri/kabul': { alinan: [{ ad: 'Conta', miktar: 10 }], teslimTarih: now } }, true],
    ['depo', { 'malzemeTalepleri/kabul': { alinan: [], teslimTarih: now } }, false],
    ['depo', { 'malzemeTalepleri/gecersiz': { durum: 'teslim', alinan: [] } }, false],
    ['depo', { 'malzemeTalepleri/satis': { durum: 'teslim', teslimTarih: now } }, true],
    ['depo', { 'malzemeTalepleri/satisIptal': { durum: 'teslim', teslimTarih: now } }, false],
    ['depo', { 'malzemeTalepleri/iade': { durum: 'teslim', stokaGeri: true } }, true],
    ['depo', { 'malzemeTalepleri/reddedilen': { durum: 'teslim', stokaGeri: true } }, false],
    ['ofis', { 'malzemeTalepleri/hazir': { ustaUid: 'usta', ustaAd: 'Ad', zaman: now } }, true],
    ['ofis', { 'malzemeTalepleri/liste': { ustaUid: 'usta2', ustaAd: 'Ad' } }, false],
    ['mudur', { 'malzemeTalepleri/hazir': { ustaUid: 'usta2', ustaAd: 'Ad' } }, true],
    ['mudur', { 'malzemeTalepleri/liste': { ustaUid: 'usta2', ustaAd: 'Ad' } }, false],
  ],
  'stock: a changed quantity brings its reason, prices are the accountant’s': [
    ['depo', { 'stok/k': { miktar: 6, sonHareket: { tur: 'giris', an: now } } }, true],
    ['depo', { 'stok/k': { miktar: 6 } }, false],
    ['depo', { 'stok/k': { miktar: 4, sonHareket: { tur: 'sayim', an: now } } }, false],
    ['b', { 'stok/k': { miktar: 4, sonHareket: { tur: 'sayim', an: now } } }, true],
    ['depo', { 'stok/k': { miktar: 6, sonHareket: { tur: 'giris', an: new Date(0) } } }, false],
    // Only the server's own bookings name a movement: this one would leave no trace.
    ['depo', { 'stok/k': { miktar: 1, sonHareket: { tur: 'sarf', an: now, hareket: 'k_1' } } }, false],
    ['depo', { 'stok/n': { miktar: 6, onay: 'bekliyor', sonHareket: { tur: 'acilis', an: now } } }, true],
    ['depo', { 'stok/n': { miktar: 6, onay: 'bekliyor' } }, false],
    ['mudur', { 'stok/n': { miktar: 0, satisFiyati: 1 } }, false],
    ['satis', { 'stok/n': { miktar: 0, satisFiyati: 1, onay: 'bekliyor' } }, false],
    ['depo', { 'stok/k': { satisFiyati: 12 } }, false],
    ['muhasebe', { 'stok/k': { satisFiyati: 12, onay: '' } }, true],
    ['muhasebe', { 'stok/k': { miktar: 6, sonHareket: { tur: 'giris', an: now } } }, false],
    ['b', { 'stok/k': { alisFiyati: 7 } }, false],
    ['muhasebe', { 'stok/k': { paketFiyati: 600 } }, false],
    ['muhasebe', { 'stok/n': { miktar: 0, alisFiyati: 7 } }, false],
    ['b', { 'stok/k': { rezerve: 0 } }, false],
    ['satis', { 'stok/n': { miktar: 0, onay: 'bekliyor' } }, true],
    ['satis', { 'stok/n': { miktar: 3, onay: 'bekliyor', sonHareket: { an: now } } }, false],
    ['b', { 'stokMaliyetleri/k': { ortalamaMaliyet: 1 } }, false],
    ['depo', { 'sayimlar/s': { satirlar: { k: { sayilan: 4 } }, guncelleme: now } }, true],
    ['depo', { 'sayimlar/s': { satirlar: { k: {}, yeni: {} } } }, false],
    ['depo', { 'sayimlar/s': { durum: 'tamam' } }, false],
    ['mudur', { 'sayimlar/s': { satirlar: { k: { sayilan: 4 } } } }, false],
  ],
  'the cash desk': [
    ['muhasebe', { 'kasa/k': mark }, true],
    ['muhasebe', { 'kasa/k': { ...mark, tutar: 1 } }, false],
    ['muhasebe', { 'kasa/k': { ...mark, iptalTarihi: new Date(0) } }, false],
    ['muhasebe', { 'kasa/sayim': mark }, false],
    ['b', { 'kasa/sayim': mark }, true],
    ['muhasebe', { 'kasa/iptal': { ...mark, iptal: false } }, false],
    ['satis', { 'kasa/k': mark }, false],
    ['satis', { 'tedarikciHareketleri/odeme': mark }, false],
    ['muhasebe', { 'kasa/n': { gider: true, tutar: 0 } }, false],
    ['muhasebe', { 'kasa/n': { gider: true, tutar: 5, kaynak: 'iade', kaynakId: 'j' } }, false],
    ['muhasebe', { 'tedarikciHareketleri/pos_1': mark }, false],
    ['muhasebe', { 'tedarikciHareketleri/pos_2': { tur: 'pos', tutar: 5 } }, false],
    ['patron', { 'kasa/n': { gider: true, tutar: 5, kaynak: 'personel', kaynakId: 'p' } }, true],
    ['patron', { 'kasa/n': { gider: true, tutar: 5 } }, false],
    ['satis', { 'kasa/n': { gider: true, tutar: 5, kaynak: 'personel' } }, false],
    ['satis', { 'tahsilatlar/n': { tutar: 5, zimmetUid: 'x' } }, false],
    ['satis', { 'tahsilatlar/n': { tutar: -50 } }, false],
  ],
  'a count that doesn’t match books what is missing; only the owner begins anew without': [
    ['muhasebe', { 'kasaTanimlari/acilis': { tutar: 900, beklenen: 900 } }, true],
    ['muhasebe', { 'kasaTanimlari/acilis': { tutar: 400 } }, false],
    ['muhasebe', { 'kasaTanimlari/acilis': { tutar: 400, beklenen: 900 } }, false],
    ...([
      [true, 500, true],
      [true, 5, false],
      [false, 500, false],
    ].map(([gider, tutar, allowed]) => [
      'muhasebe',
      {
        [`kasa/sayim_${now.getTime()}`]: { gider, tutar, kaynak: 'sayim' },
        'kasaTanimlari/acilis': { tutar: 400, beklenen: 900 },
      },
      allowed,
    ]) as Case[]),
    ['b', { 'kasaTanimlari/acilis': { tutar: 400 } }, true],
  ],
  'one month’s rent is paid once': [
    ['kira', '2026-12', true],
    ['kira', '2026-11', false],
    ['kira', undefined, false],
    ['yeni', '2026-12', true],
  ].map(([kaynakId, sonAy, allowed]) => [
    'muhasebe',
    {
      'kasa/n': { gider: true, tutar: 900, kaynak: 'tekrar', kaynakId },
      ...(sonAy ? { [`kasaTanimlari/${kaynakId}`]: { sonAy } } : {}),
    },
    allowed as boolean,
  ]),
  'cash in hand is the cash of a payment; what is handed over enters the desk': [
    [
      'satis',
      {
        'teklifler/onayli': { odenen: 150 },
        'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', zimmetUid: 'satis' },
        'nakitZimmet/n': { kisiUid: 'satis', tutar: 50 },
      },
      true,
    ],
    ...([
      ['satis', 40],
      ['usta', 50],
    ].map(([kisiUid, tutar]) => [
      'satis',
      {
        'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', zimmetUid: 'satis' },
        'nakitZimmet/n': { kisiUid, tutar },
      },
      false,
    ]) as Case[]),
    // In nobody's hands it would be gone. What a job brings is the office's at once.
    ['satis', { 'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', teklifId: 'onayli', zimmetUid: '' } }, false],
    ['satis', { 'tahsilatlar/n': { tutar: 50, yontem: 'nakit', teklifId: 'onayli', zimmetUid: '' } }, false],
    // Nor is it in his own as long as his account doesn't say so.
    [
      'satis',
      { 'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', teklifId: 'onayli', zimmetUid: 'satis' } },
      false,
    ],
    [
      'satis',
      { 'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', teklifId: 'onayli', isId: 'j', zimmetUid: '' } },
      false,
    ],
    ['satis', { 'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', isId: 'j', zimmetUid: '' } }, true],
    [
      'muhasebe',
      { 'tahsilatlar/n': { tutar: 50, yontem: 'Nakit', teklifId: 'onayli', zimmetUid: '' } },
      true,
    ],
    ['satis', { 'nakitZimmet/n': { kisiUid: 'satis', tutar: 50 } }, false],
    ['satis', { 'nakitTeslimleri/n': { kisiUid: 'satis', tutar: 50, durum: 'onaylandi' } }, false],
    ['satis', { 'nakitTeslimleri/n': { kisiUid: 'usta', tutar: 50, durum: 'bekliyor' } }, false],
    ['usta', { 'nakitTeslimleri/t': { durum: 'reddedildi', redSebebi: 'Eksik' } }, false],
    ['muhasebe', { 'nakitTeslimleri/alindi': { durum: 'reddedildi', redSebebi: 'Eksik' } }, false],
    // Less than nothing on its way to the office would look like more in his hands.
    ['satis', { 'nakitTeslimleri/n': { kisiUid: 'satis', tutar: -900, durum: 'bekliyor' } }, false],
    ...([
      ['muhasebe', 't', 40, 40, true],
      ['muhasebe', 't', 40, 30, false],
      ['muhasebe', 't', 40, undefined, false],
      ['muhasebe', 't', 0, undefined, true],
      ['muhasebe', 'kendi', 40, 40, false],
      ['satis', 't', 40, 40, false],
    ].map(([who, id, alinanTutar, tutar, allowed]) => [
      who,
      {
        [`nakitTeslimleri/${id}`]: { durum: 'onaylandi', alinanTutar, alanAd: 'Ad', onayTarihi: now },
        ...(tutar ? { [`kasa/teslim_${id}`]: { gider: false, tutar, kaynak: 'nakitTeslimi' } } : {}),
      },
      allowed,
    ]) as Case[]),
  ],
  'pay: nobody settles with himself, and the person answers for what he got in hand': [
    ['muhasebe', { 'maaslar/muhasebe': { maas: 99 } }, false],
    ['muhasebe', { 'maaslar/usta': { maas: 99 } }, true],
    [
      'b',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'odeme', yon: 'odeme', tutar: 5, etki: -5 } },
      true,
    ],
    [
      'b',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'odeme', yon: 'odeme', tutar: 5, etki: 5 } },
      false,
    ],
    [
      'b',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'odeme', yon: 'hak', tutar: 5, etki: -5 } },
      false,
    ],
    [
      'b',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'avans', yon: 'avans', tutar: -50, etki: 50 } },
      false,
    ],
    // What he owed when the books began.
    [
      'b',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'acilis', yon: 'hak', tutar: 50, etki: -50 } },
      true,
    ],
    ...([
      [40, 60, true],
      [-900, 1000, false],
    ].map(([eskiOdenen, etki, allowed]) => [
      'muhasebe',
      { 'personelHareketleri/n': { kisiUid: 'usta', tur: 'maas', yon: 'hak', tutar: 100, eskiOdenen, etki } },
      allowed,
    ]) as Case[]),
    // Two phones that write the same pay name it alike: the second is refused.
    [
      'b',
      { 'personelHareketleri/elden': { kisiUid: 'usta', tur: 'avans', yon: 'avans', tutar: 50, etki: -50 } },
      false,
    ],
    ['b', { 'personelHareketleri/elden': { ...mark, etki: 0 } }, true],
    ['b', { 'personelHareketleri/elden': mark }, false],
    ['usta', { 'personelHareketleri/elden': { ...mark, etki: 0 } }, false],
    ['usta', { 'personelHareketleri/elden': { onay: 'alindi', onayTarihi: now } }, true],
    ['satis', { 'personelHareketleri/elden': { onay: 'alindi', onayTarihi: now } }, false],
    ['usta', { 'personelHareketleri/elden': { onay: 'alindi', etki: 0 } }, false],
    ['usta', { 'personelHareketleri/mahsup': { onay: 'alindi', onayTarihi: now } }, false],
    ['usta', { 'personelHareketleri/itirazli': { onay: 'alindi', onayTarihi: now, onayNotu: '' } }, true],
    ['satis', { 'personelHareketleri/itirazli': { onay: 'alindi', onayTarihi: now } }, false],
    ['usta', { 'personelHareketleri/alindi': { onay: 'itiraz', onayTarihi: now } }, false],
    // Whoever keeps the accounts also takes back what former versions paid.
    ['patron', { 'ustaOdemeleri/o': mark, 'kasa/usta': mark }, true],
    ['patron', { 'kasa/n': { gider: true, tutar: 5, kaynak: 'usta', kaynakId: 'o' } }, false],
    ['muhasebe', { 'ustaOdemeleri/o': mark, 'kasa/usta': mark }, true],
    ['muhasebe', { 'ustaOdemeleri/kendi': mark }, false],
    ['satis', { 'maasOdemeleri/m': mark }, false],
  ],
  'another business’s people change nothing, though the record names them': [
    ['tek', { 'randevular/n': { tur: 'gorusme', satisciUid: 'tek', durum: 'bekliyor' } }, false],
    ['tek', { 'malzemeTalepleri/n': { tur: 'ek', ustaUid: 'tek', durum: 'bekliyor' } }, false],
    ['tek', { 'malzemeTalepleri/n': { tur: 'kullanim', ustaUid: 'tek', durum: 'teslim' } }, false],
    ['tek', { 'malzemeTalepleri/n': { tur: 'satis', durum: 'bekliyor' } }, false],
    ['tek', { 'malzemeTalepleri/n': { tur: 'kabul', durum: 'teslim' } }, false],
    ['tek', { 'cihazlar/d': { sonBakim: now } }, false],
  ],
};

describe.each(Object.entries(cases))('%s', (_, rows) => {
  test.each(rows)('%s %j: %s', (who, batch, allowed) => expect(writes(who, batch)).toBe(allowed));
});

describe('whoever sees only his own asks for it by name', () => {
  test.each<[string, string, Plain, boolean]>([
    ['satis', 'musteriler', { satisciUid: 'satis' }, true],
    ['satis', 'musteriler', { satisciUid: ['satis', 'x'] }, false],
    ['satis', 'teklifler', { hazirlayanUid: 'satis', durum: 'gonderildi' }, true],
    ['satis', 'teklifler', { durum: 'gonderildi' }, false],
    ['satis', 'randevular', { musteriId: 'c', satisciUid: 'satis' }, true],
    ['satis', 'randevular', { musteriId: 'c' }, false],
    ['satis', 'isler', { musteriId: 'c' }, true],
    ['satis', 'isler', { musteriId: 'baska' }, false],
    ['satis', 'tahsilatlar', { musteriId: 'c' }, true],
    ['satis', 'tahsilatlar', { musteriId: 'baska' }, false],
    ['usta', 'randevular', { atananUid: 'usta' }, true],
    ['usta', 'randevular', { atananUid: null }, true],
    ['usta', 'randevular', { atananUid: 'x' }, false],
    ['usta', 'malzemeTalepleri', { tasiyici: 'arac_v' }, true],
    ['usta', 'malzemeTalepleri', { tasiyici: 'arac_w' }, false],
    ['usta', 'personelHareketleri', { kisiUid: 'usta', yon: 'hak' }, true],
    ['patron', 'randevular', { durum: 'tamam' }, true],
    ['tek', 'randevular', { durum: 'tamam' }, false],
    ['tek', 'randevular', { atananUid: null }, false],
    ['patron', 'kasa', { kaynak: 'personel' }, true],
  ])('%s lists %s %j: %s', (who, path, fixed, allowed) => expect(lists(who, path, fixed)).toBe(allowed));

  test('single records', () => {
    expect(reads('satis', 'isler/j')).toBe(true);
    expect(reads('satis', 'isler/baska')).toBe(false);
    expect(reads('satis', 'musteriLinkleri/taslak')).toBe(true);
    expect(reads('satis', 'malzemeTalepleri/satis')).toBe(true);
    expect(reads('usta', 'zimmetler/arac_v')).toBe(true);
    expect(reads('usta', 'zimmetler/arac_w')).toBe(false);
    expect(reads('usta', 'zimmetler/usta')).toBe(true);
  });
});

test('the limit of a manager may lie apart from the business’s own document', () => {
  const { cloud, writes } = testBusiness({
    'teklifler/q': quote,
    'gizli/teklif': { mudurIndirimSiniri: 30 },
  });
  expect(writes('mudur', { 'teklifler/q': approval('mudur', 300) })).toBe(false);
  cloud.put('users/b', { rol: 'usta', isletme: true, gizliTasindi: true, ekip: { mudur: {} } });
  expect(writes('mudur', { 'teklifler/q': approval('mudur', 300) })).toBe(true);
});

test('without a team a job is cancelled once: its goods come back to the stock in the same batch', () => {
  const cancel = (business: string) =>
    cloud.writes(business, { [`users/${business}/isler/k`]: { ...mark, kalan: 0 } });
  for (const business of ['b', 'tek']) cloud.put(`users/${business}/isler/k`, job);
  expect([cancel('b'), cancel('tek')]).toEqual([true, true]);
  const cancelled = { ...job, ...mark, iptalTarihi: new Date(0), kalan: 0 };
  for (const business of ['b', 'tek']) cloud.put(`users/${business}/isler/k`, cancelled);
  expect([cancel('b'), cancel('tek')]).toEqual([true, false]);
});

describe('the office takes over only cash that nobody else can hand over, and never its own', () => {
  const { cloud, writes } = testBusiness();
  const ekip = {
    satis: { departmanlar: ['satis'] },
    muhasebe: { departmanlar: ['muhasebe'] },
    mudur: { departmanlar: ['mudur'] },
    kapali: { departmanlar: ['satis'], durdu: true },
  };
  cloud.put('users/b', { rol: 'usta', isletme: true, ekip });
  test.each<[string, string, number | undefined, boolean]>([
    ['muhasebe', 'ayrildi', 50, true],
    ['muhasebe', 'kapali', 50, true],
    ['b', 'muhasebe', 50, true],
    ['muhasebe', 'muhasebe', 50, false],
    ['muhasebe', 'satis', 50, false],
    ['mudur', 'ayrildi', 50, false],
    ['muhasebe', 'ayrildi', 40, false],
    ['muhasebe', 'ayrildi', undefined, false],
  ])('%s from %s, with %s in the desk: %s', (who, kisiUid, tutar, allowed) => {
    const handover = { kisiUid, tutar: 50, alinanTutar: 50, durum: 'onaylandi', alanAd: 'Ad' };
    const income: { [path: string]: Plain } = tutar
      ? { 'kasa/teslim_devir': { gider: false, tutar, kaynak: 'nakitTeslimi' } }
      : {};
    expect(writes(who, { 'nakitTeslimleri/devir': handover, ...income })).toBe(allowed);
  });
});

test('400 appointments follow their customer to another salesperson in one batch', () => {
  const paths = Array.from({ length: 400 }, (_, n) => `users/b/randevular/toplu${n}`);
  for (const path of paths) cloud.put(path, visit);
  const batch = Object.fromEntries(paths.map((path) => [path, { satisciUid: 'yeni' }]));
  expect(cloud.writes('ofis', batch)).toBe(true);
});
