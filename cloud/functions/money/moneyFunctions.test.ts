import { afterEach, describe, expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { answerOffset } from '#cloud/functions/money/answerOffset';
import { cancelCollection } from '#cloud/functions/money/cancelCollection';
import { editRetailSale } from '#cloud/functions/money/editRetailSale';
import { refundMoney } from '#cloud/functions/money/refundMoney';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
async function open(documents: { [path: string]: Fields }) {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, yetkiliAdi: 'Ada', onayEsigi: 1000 },
      team: [
        { userName: 'ece', name: 'Ece Ak', departments: ['satis'] },
        { userName: 'su', name: 'Su Can', departments: ['muhasebe'] },
      ],
      documents,
    }),
  );
}
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const stored = (path: string) => cloud.stored(`${root}/${path}`);
/** With the sign's space as people type it. */
const refusal = async (call: Promise<unknown>) =>
  call.then(
    () => 'done',
    (error: Error) => error.message.replaceAll('\u00a0', ' '),
  );

describe('money back', () => {
  const refunded = (tutar: number, iptal = false) => ({ tutar, sebep: 'x', eden: 'Su', iptal });
  const refund = (data: Fields, uid = 'su') => cloud.call(refundMoney, uid, { sebep: 'Vazgeçti', ...data });

  test('on a sale leaves what it was paid, once for each call', async () => {
    await open({ 'teklifler/s1': { no: 42, durum: 'iptal', odenen: 500, musteriAd: 'Ayşe Işık' } });
    const call = { teklifId: 's1', tutar: 200, istekId: 'i1' };
    for (let time = 0; time < 2; time++) {
      expect(await refund(call)).toEqual({ iadeEdilen: 200, kalan: 300, kasaya: true });
    }
    expect(stored('teklifler/s1')).toMatchObject({ odenen: 300, iadeEdilen: 200, iadeler: [{ tutar: 200 }] });
    expect(cloud.documentsIn(`${root}/kasa`)).toMatchObject([
      {
        gider: true,
        tutar: 200,
        kategori: 'Müşteriye iade',
        aciklama: 'T-0042 · Ayşe Işık',
        kaynak: 'iadeSatis',
        kaynakId: 's1',
        giren: 'Su Can',
      },
    ]);
    expect(await refusal(refund({ teklifId: 's1', tutar: 301 }))).toBe('En çok 300 ₺ iade edilebilir.');
  });

  test('on a job counts beside what it was paid', async () => {
    await open({
      'isler/j1': {
        iptal: true,
        odenen: 1000,
        iadeEdilen: 500,
        iadeler: [refunded(300), refunded(200, true)],
      },
    });
    expect(await refund({ isId: 'j1', tutar: 700 })).toMatchObject({ iadeEdilen: 1000, kalan: 0 });
    expect(stored('isler/j1')).toMatchObject({ odenen: 1000, iadeEdilen: 1000 });
  });

  test.each<[string, Fields, string]>([
    ['su', { teklifId: 'acik', tutar: 5 }, 'İptal edilmemiş kaydın parası iade edilmez.'],
    ['su', { teklifId: 's1', tutar: 0 }, 'İade tutarını yaz.'],
    ['su', { teklifId: 's1', tutar: 5, sebep: ' ' }, 'İade sebebini yaz.'],
    ['su', { teklifId: 'yok', tutar: 5 }, 'Kayıt bulunamadı.'],
    ['su', { tutar: 5 }, 'İstek geçersiz; bilgileri kontrol et.'],
    ['ece', { teklifId: 's1', tutar: 5 }, 'Bu işlem için yetkin yok.'],
  ])('%s is refused: %o', async (uid, data, sentence) => {
    await open({
      'teklifler/s1': { durum: 'iptal', odenen: 9 },
      'teklifler/acik': { durum: 'kabul', odenen: 9 },
    });
    expect(await refusal(refund(data, uid))).toBe(sentence);
  });
});

describe('a payment that was never made', () => {
  const cancel = (tahsilatId: string, uid = 'su', sebep = 'Yanlış') =>
    cloud.call(cancelCollection, uid, { tahsilatId, sebep });

  test('is owed again, and leaves the hands and accounts that had it', async () => {
    await open({
      'isler/j1': { iscilik: 2000, odenen: 2000, kalan: 0 },
      'teklifler/s1': { iscilik: 900, odenen: 400, durum: 'kabul' },
      'tahsilatlar/a': { isId: 'j1', tutar: 2000, yontem: 'Toptancı POS' },
      'tahsilatlar/b': { isId: '', teklifId: 's1', tutar: 400 },
      'tahsilatlar/kimsesiz': { isId: '', teklifId: '', tutar: 5 },
      'tedarikciHareketleri/pos_a': { tur: 'pos', tutar: 2000 },
      'nakitZimmet/b': { kisiUid: 'ece', tutar: 400 },
    });
    for (let time = 0; time < 2; time++) expect(await cancel('a')).toEqual({ kalan: 2000 });
    expect(stored('isler/j1')).toMatchObject({ odenen: 0, kalan: 2000 });
    expect(stored('tedarikciHareketleri/pos_a')).toMatchObject({ iptal: true, iptalSebep: 'Yanlış' });
    expect(stored('tahsilatlar/a')).toMatchObject({ iptal: true, iptalEden: 'Su Can' });
    expect(await cancel('b')).toEqual({ kalan: 900 });
    expect(await cancel('kimsesiz')).toEqual({ kalan: 0 });
    expect(stored('nakitZimmet/b')?.iptal).toBe(true);
  });

  test('stays while some of it was given back', async () => {
    await open({
      'isler/j1': { iptal: true, odenen: 500, iadeler: [{ tutar: 200 }] },
      'teklifler/s1': { durum: 'iptal', odenen: 300 },
      'tahsilatlar/a': { isId: 'j1', tutar: 500 },
      'tahsilatlar/b': { teklifId: 's1', tutar: 500 },
    });
    const sentence = 'Bu ödemenin bir kısmı müşteriye iade edilmiş; önce iadeyi kasadan iptal et.';
    for (const id of ['a', 'b']) expect(await refusal(cancel(id))).toBe(sentence);
    expect(await refusal(cancel('a', 'su', ' '))).not.toBe('done');
    expect(await refusal(cancel('a', 'ece'))).toBe('Bu işlem için yetkin yok.');
    expect(stored('tahsilatlar/a')).not.toHaveProperty('iptal');
  });
});

test('cash in hand counts as paid when he agrees, as far as it is free', async () => {
  const entry = { kisiUid: 'ece', kisiAd: 'Ece Ak', tur: 'mahsup', tutar: 2500, etki: 0, onay: 'bekliyor' };
  await open({
    'nakitZimmet/a': { kisiUid: 'ece', tutar: 5000 },
    'nakitTeslimleri/a': { kisiUid: 'ece', tutar: 2000, alinanTutar: 2000, durum: 'onaylandi' },
    'nakitTeslimleri/b': { kisiUid: 'ece', tutar: 500, durum: 'bekliyor' },
    'personelHareketleri/p1': entry,
    'personelHareketleri/p2': { ...entry, tutar: 1 },
    'personelHareketleri/p3': { ...entry, iptal: true },
  });
  const answer = (hareketId: string, karar: string, uid = 'ece') =>
    cloud.call(answerOffset, uid, { sahipUid: 'patron', hareketId, karar });
  await expect(answer('p1', 'onay', 'su')).rejects.toThrow('Kayıt bulunamadı.');
  expect(await refusal(answer('p3', 'onay'))).toBe('Bu istek bu arada iptal edilmiş.');
  for (let time = 0; time < 2; time++) await answer('p1', 'onay');
  expect(stored('personelHareketleri/p1')).toMatchObject({ onay: 'onaylandi', etki: -2500 });
  const desk = cloud.documentsIn(`${root}/kasa`);
  expect(desk.map(({ gider, tutar, kategori }) => [gider, tutar, kategori])).toEqual([
    [true, 2500, 'Personel'],
    [false, 2500, 'Nakit teslimi'],
  ]);
  expect(await refusal(answer('p2', 'onay'))).toBe('Üzerinde en çok 0 ₺ var; bu kadarı düşülemez.');
  await answer('p2', 'red');
  expect(await refusal(answer('p2', 'onay'))).toBe('Bu istek daha önce yanıtlanmış.');
});

describe('other goods for a sale', () => {
  const vida = (miktar: number, birimFiyat = 100) => ({
    stokId: 'vida',
    ad: 'Vida',
    miktar,
    birim: 'adet',
    birimFiyat,
  });
  const sale = {
    tur: 'perakende',
    durum: 'kabul',
    onay: 'sinirAlti',
    hazirlayanUid: 'ece',
    no: 1,
    malzemeler: [vida(2)],
    indirim: 0,
    odenen: 150,
  };
  const openSale = (changes: Fields = {}, handOver = 'hazir') =>
    open({
      'stok/vida': { ad: 'Vida', miktar: 20 },
      'stokFiyatlari/vida': { satisFiyati: 100 },
      'stok/conta': { ad: 'Conta', miktar: 5 },
      'stok/boru': { ad: 'Boru', birim: 'metre', miktar: 5 },
      'stokFiyatlari/boru': { satisFiyati: 30 },
      'stok/vinc': { ad: 'Vinç', kartTuru: 'hizmet' },
      'stokFiyatlari/vinc': { satisFiyati: 50 },
      'teklifler/s1': { ...sale, ...changes },
      'malzemeTalepleri/x': { tur: 'satis', durum: handOver, teklifId: 's1', kalemler: [vida(2)] },
    });
  const edit = (kalemler: Fields[], uid = 'ece') =>
    cloud.call(editRetailSale, uid, { teklifId: 's1', kalemler });

  test('reach the depot, which prepares anew', async () => {
    await openSale();
    // Whatever the phone calls it, the price is that of the card.
    const answer = await edit([
      { ...vida(3), birimMaliyet: 40, ad: 'Kombi', birim: 'koli' },
      { ...vida(2, 30), stokId: 'boru' },
    ]);
    expect(answer).toEqual({ durum: 'kabul', onay: 'sinirAlti', toplam: 360 });
    expect(stored('teklifler/s1')).toMatchObject({
      toplam: 360,
      malzemeler: [{ miktar: 3, birimMaliyet: 0 }, {}],
    });
    expect(stored('malzemeTalepleri/x')).toMatchObject({
      durum: 'bekliyor',
      adet: 2,
      kalemler: [
        { ad: 'Vida', miktar: 3, birim: 'adet' },
        { ad: 'Boru', miktar: 2, birim: 'metre' },
      ],
    });
  });

  test('may be a service, which is never short', async () => {
    await openSale();
    expect(await edit([vida(2), { ...vida(1, 50), stokId: 'vinc' }])).toMatchObject({ toplam: 250 });
  });

  test.each<[string, Fields[]]>([
    ['cheaper than before and than the list', [vida(3, 99)]],
    ['grown to the limit', [vida(10)]],
  ])('go back to approval when %s, but not for the owner', async (_, lines) => {
    await openSale();
    expect(await edit(lines)).toMatchObject({ durum: 'taslak', onay: 'bekliyor' });
    expect(stored('teklifler/s1')).toMatchObject({ durum: 'taslak', onay: 'bekliyor', sonucTarihi: null });
    expect(stored('malzemeTalepleri/x')?.durum).toBe('iptal');
    expect(cloud.messages()).toContainEqual({
      uid: 'patron',
      baslik: 'Onay bekleyen teklif',
      hedef: 'teklif:s1',
    });
    await openSale();
    expect(await edit(lines, 'patron')).toMatchObject({ durum: 'kabul' });
  });

  test.each<[Fields, Fields[], string]>([
    [{ teslim: 'tamam' }, [vida(1)], 'Mal müşteriye teslim edilmiş; satış artık değişmez.'],
    [
      { musteriOnay: { ad: 'Ayşe', tarih: new Date() } },
      [vida(3)],
      'Müşteri bu satışı imzalamış; satış artık değişmez.',
    ],
    [{ faturaNo: 'A1', faturaKdv: 10 }, [vida(3)], 'Bu satışın faturası kesilmiş; satış artık değişmez.'],
    [{ sozlesme: { metin: 'Madde 1' } }, [vida(3)], 'Müşteri bu satışı imzalamış; satış artık değişmez.'],
    [{}, [], 'Stoktan en az bir ürün ekle.'],
    [{}, [vida(9), vida(-7)], 'Vida: miktar ve fiyat sıfırdan büyük olmalı.'],
    [{ durum: 'taslak' }, [vida(1)], 'Yalnız kabul edilmiş satış buradan değişir.'],
    [{ tur: '' }, [vida(3)], 'Yalnız kabul edilmiş satış buradan değişir.'],
    [{}, [{ ...vida(1), stokId: 'conta', ad: 'Conta' }], 'Conta: satış fiyatı yazılmamış; satılamaz.'],
    [{}, [vida(15), vida(6)], 'Vida: stokta 20 adet var. Girişi olmayan ürün satılmaz.'],
    [{ indirim: 250 }, [vida(2)], 'Onayda verilen 250 ₺ indirim ürünlerin toplamından büyük; ürün ekle.'],
    [{}, [vida(1)], 'Alınan 150 ₺ yeni tutardan fazla; satışı iptal edip yeniden yaz.'],
  ])('are refused (%o)', async (changes, lines, sentence) => {
    await openSale(changes);
    expect(await refusal(edit(lines))).toBe(sentence);
  });

  test('are refused from the moment the depot has handed over the old ones', async () => {
    await openSale({}, 'teslim');
    expect(await refusal(edit([vida(3)]))).toBe('Mal müşteriye teslim edilmiş; satış artık değişmez.');
  });
});
