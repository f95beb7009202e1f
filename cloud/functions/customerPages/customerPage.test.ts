import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { customerPage } from '#cloud/functions/customerPages/customerPage';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { plant } from '#cloud/local/demo/plant';
import { readableFields } from '#cloud/local/documents/plainValues';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { startServer } from '#cloud/local/server';

const png = Buffer.from('89504e470d0a1a0a0000', 'hex').toString('base64');
const quote = {
  musteriAd: 'Ayşe <b>',
  no: 4,
  onay: 'onaylandi',
  durum: 'gonderildi',
  hazirlayanUid: 'ece',
  iscilik: 900,
};

const markIn = (page: string) => /name="gorulen" value="([^"]+)"/.exec(page)![1]!;

async function startEmptyServer() {
  const dataDir = mkdtempSync(join(tmpdir(), 'customer-'));
  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  onTestFinished(async () => {
    await server.close();
    rmSync(dataDir, { recursive: true });
  });
  return server;
}

test('nobody signs another offer than the one that he has read', async () => {
  const device = (ad: string) => ({ malzemeler: [{ ad, miktar: 1, birimFiyat: 8000 }] });
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, fiyatKdv: 'haric', firmaTel: '0212 555 66 77' },
      documents: {
        'teklifler/t': { ...quote, ...device('Klima A'), durum: 'taslak' },
        'musteriLinkleri/t': { anahtar: 'gizli' },
      },
    }),
    { triggers: [] },
  );
  const page = async (form?: { [name: string]: string }) => {
    const url = new URL('http://ortafel.test/m/gizli');
    const body = () => Buffer.from(new URLSearchParams(form).toString());
    const shown = await customerPage({ method: form ? 'POST' : 'GET', url, body }, cloud.cloudAt(cloud.now));
    return shown!.html;
  };
  const read = await page();
  expect(read).toContain('KDV ayrıca eklenir.');
  expect(read).toContain('href="tel:02125556677"');

  // Its link has gone out, and the draft is still written on: another device at the same price.
  await cloud.write('patron', { path: 'users/patron/teklifler/t', update: device('Klima B') });
  const changed = await page({ cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(read) });
  expect(changed).toMatch(/Teklif bu arada değişti.*Klima B.*<form/s);
  const approval = () => cloud.stored('users/patron/teklifler/t')?.musteriOnay;
  expect(approval()).toBeUndefined();
  expect(await page({ cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(changed) })).toContain('Teklif onaylandı');
  expect(approval()).toMatchObject({ ad: 'Ayşe' });
});

test('the price list on the wall names what has a price; a renewed address is dead', async () => {
  const server = await startEmptyServer();
  const services = [
    { ad: 'Keşif <1 saat', birim: 'iş', fiyat: 500 },
    { ad: 'Ücretsiz', birim: 'iş', fiyat: 0 },
  ];
  const business = buildBusiness({
    owner: 'patron',
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz',
      fiyatAnahtari: 'liste1',
      hizmetFiyatlari: services,
      fiyatListesiStok: true,
    },
    documents: {
      'stok/vana': { ad: 'Vana', birim: 'adet', kdv: 20 },
      'stokFiyatlari/vana': { satisFiyati: 340 },
      'stok/yeni': { ad: 'Onaysız', onay: 'bekliyor' },
      'stokFiyatlari/yeni': { satisFiyati: 10 },
    },
  });
  await plant(business, server);
  const read = async () => (await fetch(`${server.url}/f/liste1`)).text();
  const list = await read();
  expect(list).toMatch(/Keşif &lt;1 saat.*500.*Vana.*408/s);
  expect(list).not.toMatch(/Ücretsiz|Onaysız/);
  server.store.commit([wireWrite({ path: 'users/patron', update: { fiyatKdv: 'dahil' } })]);
  expect(await read()).toMatch(/Vana.*340/s);
  expect((await fetch(`${server.url}/f/eski`)).status).toBe(404);
});

test('the code on a service form shows what the business has on record, and nothing else', async () => {
  const server = await startEmptyServer();
  const signed = new Date('2026-12-30T09:05:00Z');
  const business = buildBusiness({
    owner: 'patron',
    profile: { firmaAdi: 'Poyraz' },
    documents: {
      'isler/j': {
        dogrulamaAnahtari: 'is1',
        formNo: 12,
        tarih: signed,
        iscilik: 1500,
        malzemeler: [{ ad: 'Vana', miktar: 2, birimFiyat: 100 }],
        imzaTarihi: signed,
        musteriAd: 'Ayşe',
      },
      'isler/k': { dogrulamaAnahtari: 'is2', formNo: 13, iptal: true },
      'randevular/r': { dogrulamaAnahtari: 'randevu1', formNo: 14, zaman: signed, durum: 'tamam' },
    },
  });
  await plant(business, server);
  const read = async (key: string) => {
    const response = await fetch(`${server.url}/d/${key}`);
    const shown = (await response.text()).split('<header>')[1]!.replace(/<[^>]*>/g, ' ');
    return `${response.status} ${shown}`.replace(/\s+/g, ' ');
  };
  expect(await read('is1')).toMatch(
    /^200 Poyraz · Servis Formu Form no 0012 Tarih 30\.12\.2026 Tutar 1\.700 ₺ İmza zamanı 30\.12\.2026 12:05 /,
  );
  expect(await read('is1')).not.toMatch(/Ayşe|Vana/);
  expect(await read('is2')).toMatch(/iptal edildi.* Form no 0013/);
  expect(await read('randevu1')).toMatch(/ 0014 Tarih 30\.12\.2026 İmza zamanı İmzalanmadı/);
  expect(await read('yok')).toMatch(/^404 Bağlantı geçersiz\./);
});

test('somebody with the address reads the quote, answers it, and signs the contract once', async () => {
  const server = await startEmptyServer();
  const business = buildBusiness({
    owner: 'patron',
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz',
      firmaTel: '0212 555 66 77',
      sozlesmeMetni: '{FİRMA} ile {MÜŞTERİ}, {TOPLAM}, {SATIŞÇI}',
    },
    team: [{ userName: 'ece', name: 'Ece Ak', departments: ['satis'] }],
    documents: {
      // She had said no on the phone.
      'teklifler/t1': { ...quote, durum: 'ret' },
      'musteriLinkleri/t1': { anahtar: 'gizli1', cevap: '', acilisSayisi: 0 },
      'teklifler/t2': { ...quote, durum: 'iptal' },
      'musteriLinkleri/t2': { anahtar: 'gizli2' },
      'imzalar/patron': { png: 'PATRON' },
    },
  });
  await plant(business, server);
  const stored = (path: string) => readableFields(server.store.get(`users/patron/${path}`)!.fields);
  const page = async (path: string, form?: { [name: string]: string }) => {
    const body = form && new URLSearchParams(form);
    const response = await fetch(`${server.url}/m/${path}`, body && { method: 'POST', body });
    return `${response.status} ${await response.text()}`;
  };

  expect(await page('yok')).toMatch(/^404 .*Bağlantı geçersiz\./s);
  expect(await page('gizli2')).toMatch(/^404 .*artık geçerli değil.*tel:02125556677/s);
  expect(await page('gizli2', { cevap: 'ret' })).toMatch(/^404/);

  expect(await page('gizli1?onizleme=1')).not.toContain('<form');
  expect(stored('musteriLinkleri/t1').acilisSayisi).toBe(0);
  const shown = await page('gizli1');
  expect(shown).toContain('Poyraz · T-0004');
  expect(shown).toContain('Ayşe &lt;b&gt;');
  expect(shown).toContain('<form');
  expect(stored('musteriLinkleri/t1')).toMatchObject({ acilisSayisi: 1, ilkAcilis: {}, sonAcilis: {} });

  expect(await page('gizli1', { cevap: 'ara', aciklama: 'Akşam arayın' })).toContain('sizi arayacağız');
  expect(stored('musteriLinkleri/t1')).toMatchObject({ cevap: 'ara', cevapNotu: 'Akşam arayın' });
  expect(stored('teklifler/t1')).not.toHaveProperty('musteriOnay');

  expect(await page('gizli1', { cevap: 'kabul' })).toMatch(/^400/);
  const yes = { cevap: 'kabul', ad: 'Ayşe Işık', imza: png, gorulen: markIn(shown) };
  for (const answer of [yes, yes, { cevap: 'ret' }]) {
    expect(await page('gizli1', answer)).toMatch(/^200 .*Teklif onaylandı/s);
  }
  expect(stored('musteriLinkleri/t1').cevap).toBe('kabul');
  expect(stored('teklifler/t1')).toMatchObject({
    durum: 'gonderildi',
    musteriOnay: { imza: png, ad: 'Ayşe Işık', kaynak: 'link' },
    sozlesme: {
      metin: 'Poyraz ile Ayşe <b>, 900 TL, Ece Ak',
      musteriImza: png,
      satisciImza: 'PATRON',
      satisciAd: 'Ece Ak',
      kaynak: 'link',
    },
  });
});
