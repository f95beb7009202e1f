import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import { button, keepsApplication, openMortalPhone, openPhone } from '#e2e/browser';
import { type Business, signIn, startBusiness } from '#e2e/business';
import { takePhoto } from '#e2e/takePhoto';

const cable = { ad: 'NYM kablo', birim: 'metre', stokId: 'kablo' };
const valve = { ad: 'Vana', birim: 'adet', stokId: 'vana' };
const now = new Date();
const job = {
  durum: 'basladi',
  zaman: now,
  aciklama: 'Kombi bakımı',
  atananUid: 'usta',
  kontrolListesi: {
    id: 'k',
    ad: 'Kombi bakımı',
    maddeler: [
      { baslik: 'Gaz kaçağı yok', tur: 'onay', zorunlu: true },
      { baslik: 'Basınç', tur: 'olcum', birim: 'bar', zorunlu: true },
    ],
  },
};

let business: Business;
beforeAll(async () => {
  business = await startBusiness({
    documents: {
      'randevular/ece': { ...job, musteriAd: 'Ece Öz' },
      'malzemeTalepleri/teslim': {
        tur: 'liste',
        durum: 'teslim',
        ustaOnay: 'onaylandi',
        zimmeteYazildi: true,
        ustaUid: 'usta',
        randevuId: 'ece',
        kalemler: [{ ...cable, miktar: 10 }],
        tarih: now,
      },
      'zimmetler/usta': { kalemler: { s_kablo: { ...cable, miktar: 10 }, s_vana: { ...valve, miktar: 5 } } },
    },
  });
});
afterAll(() => business.stop());

const visit = (id: string) => appointment.read(id, business.stored(`randevular/${id}`), new Date());

async function openTechnician(): Promise<Page> {
  const page = await openPhone(business.url, keepsApplication);
  await signIn(page, 'usta');
  return page;
}

async function openFinish(page: Page, customer: string): Promise<void> {
  await button(page.getByRole('article', { name: customer }), 'İşi bitirdim').click();
  await page.getByRole('heading', { name: 'İşi bitir', exact: true }).waitFor();
}

async function answer(page: Page): Promise<void> {
  await button(page.getByRole('group', { name: 'Gaz kaçağı yok' }), 'Uygun').click();
  await page.getByLabel('Basınç').fill('1,5');
}

async function sign(page: Page): Promise<void> {
  await button(page, 'Müşteriye imzalat').click();
  const { x, y } = (await page.getByRole('img', { name: 'Buraya imza atın' }).boundingBox())!;
  await page.mouse.move(x + 40, y + 60);
  await page.mouse.down();
  await page.mouse.move(x + 200, y + 120, { steps: 12 });
  await page.mouse.up();
  await button(page, 'İmzayı al').click();
  await page.getByRole('img', { name: 'Müşterinin imzası' }).waitFor();
}

async function useFromVehicle(page: Page, quantity: string): Promise<void> {
  await button(page, 'Araçtan ekle').click();
  await page.getByRole('dialog').getByRole('button', { name: /^Vana/ }).click();
  await page.getByLabel('Vana: kullanılan').fill(quantity);
}

test('a technician finishes a job with proof, material and the customer’s signature', async () => {
  const page = await openTechnician();
  await openFinish(page, 'Ece Öz');
  expect(await button(page, 'İşi bitirdim').last().isDisabled()).toBe(true);
  await takePhoto(page);
  await answer(page);
  await page.getByLabel('NYM kablo: kullanılan').fill('7,5');
  await useFromVehicle(page, '2');
  await sign(page);
  await button(page, 'İşi bitirdim').last().click();
  await page.getByText('Kontrol bekliyor').waitFor();

  await expect.poll(() => visit('ece').kontrol, { timeout: 10_000 }).toBe('bekliyor');
  expect(visit('ece')).toMatchObject({
    durum: 'tamam',
    musteriImzaAd: 'Ece ÖZ',
    kontrolSonuclari: [{ deger: 'evet' }, { deger: '1,5', birim: 'bar' }],
    kullanilan: [
      { ad: 'NYM kablo', miktar: 7.5, kaynak: 'depo' },
      { ad: 'Vana', miktar: 2, kaynak: 'arac' },
    ],
  });
  // What he used has left his vehicle.
  await expect
    .poll(() => business.stored('zimmetler/usta').kalemler, { timeout: 10_000 })
    .toMatchObject({ s_kablo: { miktar: 2.5 }, s_vana: { miktar: 3 } });
});

test('a job that is left for another, then finished in a cellar on a phone that dies twice, arrives once', async () => {
  business.change({ path: 'users/patron/randevular/can', set: { ...job, musteriAd: 'Can Ak' } });
  const phone = await openMortalPhone(business.url, keepsApplication);
  let { page } = phone;
  await signIn(page, 'usta');
  await openFinish(page, 'Can Ak');
  await takePhoto(page);
  await answer(page);
  await button(page, 'Geri').click();
  await page.getByText('İş bitmedi; yazdıkların ve fotoğrafların telefonda duruyor.').waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);
  await business.goAway();

  page = await phone.restart();
  await openFinish(page, 'Can Ak');
  await page.getByRole('img', { name: '1. fotoğraf' }).waitFor();
  expect(await page.getByLabel('Basınç').inputValue()).toBe('1,5');
  await useFromVehicle(page, '1');
  await sign(page);
  await button(page, 'İşi bitirdim').last().click();
  const finished = () => page.getByRole('article', { name: 'Can Ak' }).getByText('Kontrol bekliyor');
  await finished().waitFor();

  page = await phone.restart();
  await finished().waitFor();
  const photoArrived = page.waitForResponse(
    (answer) => answer.ok() && answer.request().method() === 'POST' && answer.url().includes('/v0/b/'),
  );
  await business.comeBack();
  await expect.poll(() => visit('can').durum, { timeout: 30_000 }).toBe('tamam');
  expect(visit('can')).toMatchObject({ kontrol: 'bekliyor', musteriImzaAd: 'Can AK' });
  expect(visit('can').fotolar).toHaveLength(1);
  await photoArrived;
  const uses = business
    .storedIn('malzemeTalepleri')
    .map((fields) => materialRequest.read('', fields, new Date()))
    .filter((request) => request.tur === 'kullanim' && request.randevuId === 'can');
  expect(uses).toHaveLength(1);
  expect(await page.getByText('Kaydedilemeyen iş').count()).toBe(0);
});

test('a finish that comes too late stays on the phone, with its proof at the office, until it is taken', async () => {
  const path = 'users/patron/randevular/ali';
  business.change({ path, set: { ...job, musteriAd: 'Ali Kaya' } });
  const page = await openTechnician();
  await openFinish(page, 'Ali Kaya');
  await takePhoto(page);
  await answer(page);
  business.change({ path, update: { atananUid: 'muhendis' } });
  await button(page, 'İşi bitirdim').last().click();
  await button(page, 'İmzasız bitir').click();

  const kept = page.getByRole('region', { name: 'Kaydedilemeyen iş' });
  await kept.getByText('Ali Kaya · Kombi bakımı').waitFor();
  await kept.getByText(/ofis görür/).waitFor();
  expect(visit('ali')).toMatchObject({ durum: 'basladi', kanitFotolari: [{ sebep: 'baskaUsta' }] });

  business.change({ path, update: { atananUid: 'usta' } });
  await button(kept, 'Yeniden dene').click();
  await expect.poll(() => visit('ali').durum, { timeout: 10_000 }).toBe('tamam');
  expect(visit('ali').fotolar).toHaveLength(1);
  expect(await kept.count()).toBe(0);
});
