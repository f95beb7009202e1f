import { resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { job } from '#/model/job';
import { button, openPhone } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';

const picture = resolve(import.meta.dirname, '../docs/ortafel.png');
let business: Business;
beforeEach(async () => {
  const now = new Date();
  business = await startBusiness({
    documents: {
      'musteriler/demir': { ad: 'Ayşe Demir', guncelleme: now },
      'isler/bakim': { musteriId: 'demir', tarih: now, islemler: ['Klima bakımı'], iscilik: 1500 },
    },
  });
});
afterEach(() => business.stop());

const title = (page: Page, count: number) => page.getByRole('heading', { name: `Fotoğraflar (${count}/4)` });
const storedPhotos = () => job.read('bakim', business.stored('isler/bakim'), new Date()).fotolar;

async function openPhotos(page: Page, entry: string) {
  await menu(page).getByText('Müşteriler').click();
  await page.getByRole('listitem').filter({ hasText: 'Ayşe Demir' }).getByRole('button').first().click();
  await openPhotosFromCard(page, entry);
}

async function openPhotosFromCard(page: Page, entry: string) {
  await button(page, /Klima bakımı/).click();
  await button(page, entry).click();
}

test('a photo taken without a connection is seen at once, survives a restart and reaches the office', async () => {
  const page = await openPhone(business.url);
  await signIn(page, 'ofis');
  await openPhotos(page, 'Fotoğraf ekle');
  await title(page, 0).waitFor();
  await page.context().setOffline(true);
  await button(page, 'İşten sonra').click();
  await button(page, 'Fotoğraf ekle').click();
  const camera = page.waitForEvent('filechooser');
  await button(page, 'Kamerayla çek').click();
  await (await camera).setFiles(picture);
  await title(page, 1).waitFor();
  await page.getByRole('img', { name: 'Sonra' }).waitFor();
  await page.getByText('Gönderilecek', { exact: true }).waitFor();
  expect(storedPhotos()).toEqual([]);

  // The line is back, but too weak for photos.
  const upload = /\/v0\/b\//;
  await page.context().route(upload, (request) => request.abort());
  await page.context().setOffline(false);
  await expect.poll(storedPhotos).toMatchObject([{ tur: 'sonra' }]);
  await page.reload();
  await openPhotosFromCard(page, 'Fotoğraflar (1/4)');
  await page.getByRole('img', { name: 'Sonra' }).waitFor();
  await page.getByText('Gönderilecek', { exact: true }).waitFor();
  await page.context().unroute(upload);
  // He looks at his phone again: what waits is tried at once.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.getByText('Gönderilecek', { exact: true }).waitFor({ state: 'detached' });

  const office = await openPhone(business.url);
  await signIn(office, 'mudur');
  await openPhotos(office, 'Fotoğraflar (1/4)');
  await office.getByRole('img', { name: 'Sonra' }).waitFor();
  await button(office, 'Sil').click();
  await office.getByRole('dialog').getByRole('button', { name: 'Sil' }).click();
  await title(page, 0).waitFor();
  expect(storedPhotos()).toEqual([]);
});

test('a photo stays on the job of whoever goes back while the phone still makes it smaller', async () => {
  const page = await openPhone(business.url);
  await signIn(page, 'ofis');
  await openPhotos(page, 'Fotoğraf ekle');
  const shrink = await page.evaluateHandle(() => {
    const turn = new EventTarget();
    const read = window.createImageBitmap;
    window.createImageBitmap = async (picture: ImageBitmapSource) => {
      await new Promise((begin) => turn.addEventListener('begin', begin));
      return read(picture);
    };
    return turn;
  });
  await button(page, 'Fotoğraf ekle').click();
  const camera = page.waitForEvent('filechooser');
  await button(page, 'Kamerayla çek').click();
  await (await camera).setFiles(picture);
  await button(page, 'Geri').click();
  await title(page, 0).waitFor({ state: 'detached' });
  await shrink.evaluate((turn) => turn.dispatchEvent(new Event('begin')));
  await expect.poll(storedPhotos).toMatchObject([{ tur: 'once' }]);
});
