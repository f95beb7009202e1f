import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import type { Fields } from '#/model/writes';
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

/** The page of one quote, without a server: pressed at any time, by whoever has the address. */
async function quotePageOf(fields: Fields, profile: Fields = {}) {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, ...profile },
      team: [{ userName: 'ece', name: 'Ece Ak', departments: ['satis'] }],
      documents: {
        'teklifler/t': { ...quote, ...fields },
        'musteriLinkleri/t': { anahtar: 'gizli' },
        'imzalar/ece': { png: 'ECE' },
        'imzalar/patron': { png: 'PATRON' },
      },
    }),
    { triggers: [] },
  );
  return {
    change: (update: Fields) => cloud.write('patron', { path: 'users/patron/teklifler/t', update }),
    changeBusiness: (update: Fields) => cloud.write('patron', { path: 'users/patron', update }),
    stored: () => cloud.stored('users/patron/teklifler/t')!,
    storedLink: () => cloud.stored('users/patron/musteriLinkleri/t')!,
    /** After a form, the page to which its answer leads. */
    async page(form?: { [name: string]: string }, now = cloud.now) {
      const ask = async (method: string, path: string) => {
        const url = new URL(path, 'http://ortafel.test');
        const body = () => Buffer.from(new URLSearchParams(form).toString());
        const request = { method, url, userAgent: undefined, body };
        return (await customerPage(request, cloud.cloudAt(now)))!;
      };
      const answered = form && (await ask('POST', '/m/gizli'));
      if (answered && answered.status !== 303) return `${answered.status} ${answered.html}`;
      return (await ask('GET', answered?.headers.Location ?? '/m/gizli')).html;
    },
  };
}

test('nobody signs another offer than the one that he has read', async () => {
  const device = (ad: string) => ({ malzemeler: [{ ad, miktar: 1, birimFiyat: 8000 }] });
  const { page, change, changeBusiness, stored } = await quotePageOf(
    { ...device('Klima A'), durum: 'taslak', cihazBaslik: 'Arkon klima', not: 'İskele <müşterinin>' },
    { fiyatKdv: 'haric', firmaTel: '0212 555 66 77', logo: 'TE9HTw==', sozlesmeMetni: 'Madde 1, {TARİH}' },
  );
  const read = await page();
  expect(read).toMatch(/Arkon klima.*Klima A.*KDV ayrıca eklenir.*İskele &lt;müşterinin&gt;.*Madde 1/s);
  expect(read).toContain('href="tel:02125556677"');
  expect(read).toContain(';base64,TE9HTw=="');

  // Its link has gone out, and the draft is still written on: another device at the same price, another condition.
  let seen = read;
  const changes = [
    () => change(device('Klima B')),
    () => change({ not: 'İskele bizden' }),
    () => changeBusiness({ sozlesmeMetni: 'Madde 2' }),
  ];
  for (const makeChange of changes) {
    await makeChange();
    seen = await page({ cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(seen) });
    expect(seen).toMatch(/Teklif bu arada değişti.*<form/s);
  }
  expect(stored().musteriOnay).toBeUndefined();
  // The contract names the day, and the day alone is no other contract.
  const tomorrow = new Date(Date.now() + 86_400_000);
  const yes = { cevap: 'kabul', ad: 'Ayşe', imza: png, gorulen: markIn(seen) };
  expect(await page(yes, tomorrow)).toContain('Teklif onaylandı');
  expect(stored().musteriOnay).toMatchObject({ ad: 'Ayşe' });

  await changeBusiness({ sozlesmeMetni: 'Madde 3' });
  expect(await page()).toMatch(/Teklif onaylandı.*Madde 2/s);
});

test('a seller who has left signs nothing more: the owner does', async () => {
  const profile = { yetkiliAdi: 'Ada Kara', sozlesmeMetni: 'Satıcı {SATIŞÇI}' };
  const { page, changeBusiness, stored } = await quotePageOf({}, profile);
  expect(await page()).toContain('Satıcı Ece Ak');
  await changeBusiness({ 'ekip.ece.durdu': true });
  const shown = await page();
  expect(shown).toContain('Satıcı Ada Kara');
  await page({ cevap: 'kabul', ad: 'Ayşe', imza: png, gorulen: markIn(shown) });
  expect(stored().sozlesme).toMatchObject({
    metin: 'Satıcı Ada Kara',
    satisciAd: 'Ada Kara',
    satisciImza: 'PATRON',
  });
});

test('under a new version by the owner stands her signature, not that of its seller', async () => {
  const profile = { yetkiliAdi: 'Ada Kara', sozlesmeMetni: 'Satıcı {SATIŞÇI}' };
  for (const [yapan, satisciAd, satisciImza] of [
    ['Ada Kara (patron)', 'Ada Kara', 'PATRON'],
    ['Ece Ak', 'Ece Ak', 'ECE'],
  ]) {
    const { page, stored } = await quotePageOf({ revizyon: 1, yapan }, profile);
    await page({ cevap: 'kabul', ad: 'Ayşe', imza: png, gorulen: markIn(await page()) });
    expect(stored().sozlesme).toMatchObject({ metin: 'Satıcı Ece Ak', satisciAd, satisciImza });
  }
});

test('what an offer said about VAT holds, whatever the business chooses later', async () => {
  const { page, change } = await quotePageOf({ fiyatKdv: 'dahil' }, { fiyatKdv: 'haric' });
  expect(await page()).toContain('KDV dahildir');
  await change({ fiyatKdv: 'yok' });
  expect(await page()).not.toContain('KDV');
});

test('a price holds until the end of its last day; then the customer can still ask for a call', async () => {
  const fields = { tarih: new Date('2026-12-01T09:00:00Z'), gecerlilikGun: 15 };
  const { page, change, stored } = await quotePageOf(fields, { sozlesmeMetni: 'Madde 1' });
  const evening = new Date('2026-12-16T20:59:00Z');
  const midnight = new Date('2026-12-16T21:00:00Z');
  const read = await page(undefined, evening);
  const yes = { cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(read) };
  const late = await page(yes, midnight);
  expect(late).toContain('Teklifin süresi doldu; güncel fiyat için bizi arayın.');
  expect(late).not.toContain('Onaylıyorum');
  expect(stored().musteriOnay).toBeUndefined();

  expect(await page({ cevap: 'ret' }, midnight)).toMatch(/istemiyorsunuz\.<.*Beni arayın/s);
  expect(stored().musteriCevap).toBe('ret');
  await page({ cevap: 'ara' }, midnight);
  // Now he stands among those who are to be called.
  expect(stored().musteriCevap).toBe('ara');
  expect(stored().kararTarihi).toMatchObject({ seconds: midnight.getTime() / 1000 });

  // What was sold is signed whenever he likes.
  await change({ durum: 'kabul' });
  const approved = await page(yes, midnight);
  expect(approved).toContain('Teklif onaylandı');
  expect(approved).not.toContain('Madde 1');
});

test('who has bought is asked for nothing but the yes that is missing, and is promised no call', async () => {
  const { page, change, storedLink } = await quotePageOf({});
  expect(await page({ cevap: 'ara' })).toMatch(/sizi arayacağız.*Onaylıyorum.*Beni arayın.*İstemiyorum/s);
  await change({ durum: 'kabul' });
  const sold = await page();
  expect(sold).toContain('Onaylıyorum');
  expect(sold).not.toMatch(/arayacağız|Beni arayın|İstemiyorum/);
  // Signed on the seller's screen.
  await change({ sozlesme: { metin: 'Madde 1', musteriImza: png, tarih: new Date('2027-01-27T15:00:00Z') } });
  for (const shown of [await page(), await page({ cevap: 'ret', aciklama: 'Vazgeçtim' })]) {
    expect(shown).toMatch(/Teklif onaylandı · 27 Ocak 2027.*Madde 1/s);
    expect(shown).not.toMatch(/<form|istemiyorsunuz/);
  }
  // His page had stood open.
  expect(storedLink()).toMatchObject({ cevap: 'ret', cevapNotu: 'Vazgeçtim' });
});

test('what a customer wrote stays when he answers again; beside a yes stands only what he wrote with it', async () => {
  const { page, storedLink } = await quotePageOf({});
  const discount = 'İndirim yapar mısınız?';
  const both = `${discount} · Öğleden sonra arayın`;
  const steps = [
    ['ara', discount, discount],
    ['ara', 'Öğleden sonra arayın', both],
    ['ara', '', both],
    // His browser's way back.
    ['ret', discount, both],
    ['ara', 'arayın', `${both} · arayın`],
  ] as const;
  for (const [cevap, aciklama, cevapNotu] of steps) {
    await page({ cevap, aciklama });
    expect(storedLink()).toMatchObject({ cevap, cevapNotu });
  }
  for (const sign of ['1', '2', '3']) await page({ cevap: 'ara', aciklama: sign.repeat(1000) });
  expect(storedLink().cevapNotu).toMatch(/^1{994} · 2{1000} · 3{1000}$/);
  await page({ cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(await page()) });
  expect(storedLink().cevapNotu).toBe('');
});

test('who answers and opens without end is written down a few times, and his yes is taken all the same', async () => {
  const { page, storedLink } = await quotePageOf({}, { firmaTel: '0212 555 66 77' });
  const now = new Date();
  const later = (seconds: number) => new Date(now.getTime() + seconds * 1000);
  const answers = ['ara', 'ret'].flatMap((cevap) => Array(10).fill({ cevap }));
  for (const answer of answers) expect(await page(answer, now)).toContain('<form');
  expect(storedLink().acilisSayisi).toBe(1);
  expect(await page({ cevap: 'ara' }, later(599))).toMatch(
    /^429 .*tel:02125556677.*Çok fazla deneme yapıldı\./s,
  );
  expect(storedLink()).toMatchObject({ cevap: 'ret', acilisSayisi: 1 });
  await page({ cevap: 'ara' }, later(600));
  expect(storedLink()).toMatchObject({ cevap: 'ara', acilisSayisi: 2 });

  for (const answer of answers) await page(answer, later(601));
  expect(await page({ cevap: 'ret' }, later(602))).toMatch(/^429 /);
  const yes = { cevap: 'kabul', ad: 'Ayşe', gorulen: markIn(await page()) };
  expect(await page(yes, later(602))).toContain('Teklif onaylandı');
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
  // Who works alone enters prices with VAT, as his stock asks for them.
  for (const update of [{ fiyatKdv: 'dahil' }, { fiyatKdv: '', isletme: false }]) {
    server.store.commit([wireWrite({ path: 'users/patron', update })]);
    expect(await read()).toMatch(/Vana.*340/s);
  }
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
      'isler/m': { dogrulamaAnahtari: 'is3', formNo: 15, tarih: signed, randevuId: 'm' },
      'randevular/m': { musteriImza: 'x', musteriImzaTarihi: signed },
      'isler/n': { dogrulamaAnahtari: 'is4', formNo: 16, tarih: signed, randevuId: 'm/x' },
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
    /^200 Poyraz Servis Formu Form no 0012 Tarih 30\.12\.2026 Tutar 1\.700 ₺ İmza zamanı 30\.12\.2026 12:05 /,
  );
  expect(await read('is1')).not.toMatch(/Ayşe|Vana/);
  expect(await read('is2')).toMatch(/iptal edildi.* Form no 0013/);
  // Its customer signed at the end of the visit, and the paper says when.
  expect(await read('is3')).toMatch(/ 0015 .* İmza zamanı 30\.12\.2026 12:05 /);
  expect(await read('is4')).toMatch(/ 0016 .* İmza zamanı İmzalanmadı/);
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
      'teklifler/t1': { ...quote, durum: 'ret', musteriId: 'm1' },
      'musteriler/m1': { ad: 'Ayşe', aday: true },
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
  const fetchedBy = async (agent: string) =>
    (await fetch(`${server.url}/m/gizli1`, { headers: { 'User-Agent': agent } })).text();

  expect(await page('yok')).toMatch(/^404 .*Bağlantı geçersiz\./s);
  expect(await page('gizli2')).toMatch(/^404 .*<h1>.*Poyraz.*tel:02125556677.*artık geçerli değil/s);
  expect(await page('gizli2', { cevap: 'ret' })).toMatch(/^404/);

  expect(await page('gizli1?onizleme=1')).not.toContain('<form');
  // What a messenger shows of the page while its address is being sent, nobody has opened yet.
  expect(await fetchedBy('WhatsApp/2.23.18.78 A')).toContain('T-0004');
  expect(await fetchedBy('facebookexternalhit/1.1')).toContain('T-0004');
  expect(stored('musteriLinkleri/t1').acilisSayisi).toBe(0);
  const shown = await page('gizli1');
  expect(shown).toContain('Poyraz · Teklif\u00a0T-0004');
  expect(shown).toContain('Ayşe &lt;b&gt;');
  expect(shown).toContain('<form');
  expect(stored('musteriLinkleri/t1')).toMatchObject({ acilisSayisi: 1, ilkAcilis: {}, sonAcilis: {} });

  expect(await page('gizli1', { cevap: 'ara', aciklama: 'Akşam arayın' })).toContain('sizi arayacağız');
  expect(stored('musteriLinkleri/t1')).toMatchObject({ cevap: 'ara', cevapNotu: 'Akşam arayın' });
  // He is promised a call, and nobody calls about an offer that is closed.
  expect(stored('teklifler/t1')).toMatchObject({ durum: 'gonderildi', musteriCevap: 'ara' });
  expect(stored('teklifler/t1')).not.toHaveProperty('musteriOnay');
  expect(stored('musteriler/m1').aday).toBe(true);

  expect(await page('gizli1', { cevap: 'kabul' })).toMatch(/^400/);
  const yes = { cevap: 'kabul', ad: 'Ayşe Işık', imza: png, gorulen: markIn(shown) };
  // The page that he comes back to later isn't the answer to a form.
  const sent = { method: 'POST', body: new URLSearchParams(yes), redirect: 'manual' } as const;
  expect((await fetch(`${server.url}/m/gizli1`, sent)).status).toBe(303);
  expect(await page('gizli1?degisti')).toMatch(/^200 .*Teklif onaylandı/s);
  for (const answer of [yes, yes, { cevap: 'ret' }]) {
    expect(await page('gizli1', answer)).toMatch(/^200 .*Teklif onaylandı/s);
  }
  expect(stored('musteriLinkleri/t1').cevap).toBe('kabul');
  // When she phones, the office finds her.
  expect(stored('musteriler/m1')).toEqual({ ad: 'Ayşe' });
  expect(stored('teklifler/t1')).toMatchObject({
    durum: 'gonderildi',
    musteriOnay: { imza: png, ad: 'Ayşe Işık', kaynak: 'link' },
    sozlesme: {
      metin: 'Poyraz ile Ayşe <b>, 900 TL, Ece Ak',
      musteriImza: png,
      satisciImza: 'PATRON',
      satisciAd: 'Poyraz',
      kaynak: 'link',
    },
  });
});
