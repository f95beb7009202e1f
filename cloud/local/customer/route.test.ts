import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { plant } from '#cloud/local/demo/plant';
import { readableFields } from '#cloud/local/documents/plainValues';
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

async function startEmptyServer() {
  const dataDir = mkdtempSync(join(tmpdir(), 'customer-'));
  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  onTestFinished(async () => {
    await server.close();
    rmSync(dataDir, { recursive: true });
  });
  return server;
}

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
  const list = await (await fetch(`${server.url}/f/liste1`)).text();
  expect(list).toMatch(/Keşif &lt;1 saat.*500.*Vana.*408/s);
  expect(list).not.toMatch(/Ücretsiz|Onaysız/);
  expect((await fetch(`${server.url}/f/eski`)).status).toBe(404);
});

test('somebody with the address reads the quote, answers it, and signs the contract once', async () => {
  const server = await startEmptyServer();
  const business = buildBusiness({
    owner: 'patron',
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz',
      sozlesmeMetni: '{FİRMA} ile {MÜŞTERİ}, {TOPLAM}, {SATIŞÇI}',
    },
    team: [{ userName: 'ece', name: 'Ece Ak', departments: ['satis'] }],
    documents: {
      'teklifler/t1': quote,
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
  expect(await page('gizli2')).toMatch(/^404 .*artık geçerli değil/s);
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
  const yes = { cevap: 'kabul', ad: 'Ayşe Işık', imza: png };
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
