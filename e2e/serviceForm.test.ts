import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { job } from '#/model/job';
import { button, openPhone } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';
import { readPages } from '#e2e/documents/readPages';

const done = new Date('2026-12-28T09:00:00Z');
let business: Business;
beforeEach(async () => {
  business = await startBusiness({
    documents: {
      'musteriler/ece': {
        ad: 'ece öz',
        tel: '0532 111 22 33',
        adres: 'Moda Cad. 4, Kadıköy',
        olusturma: done,
        guncelleme: done,
      },
      'randevular/ziyaret': {
        musteriId: 'ece',
        durum: 'tamam',
        kontrol: 'bekliyor',
        zaman: done,
        isId: 'bakim',
      },
      'isler/bakim': {
        musteriId: 'ece',
        randevuId: 'ziyaret',
        islemler: ['Bakım'],
        yapan: 'Hasan Çelik',
        iscilik: 2400,
        malzemeler: [{ ad: 'Filtre', miktar: 2, birim: 'adet', birimFiyat: 150 }],
        odenen: 700,
        kalan: 2000,
        garantiAy: 12,
        tarih: done,
      },
    },
  });
});
afterEach(() => business.stop());

const stored = () => job.read('bakim', business.stored('isler/bakim'), new Date());

test('the office opens a finished job, lets the customer sign and sends him the form', async () => {
  const page = await openPhone(business.url);
  await signIn(page, 'ofis');
  await menu(page).getByText('Müşteriler').click();
  await page.getByRole('listitem').filter({ hasText: 'Ece ÖZ' }).getByRole('button').first().click();
  await button(page, /^Bakım/).click();
  await button(page, 'Servis formu').click();
  await page.getByText('Servis formu · No 1').waitFor();

  // The last check is still missing.
  const send = button(page, "Formu WhatsApp'tan gönder");
  const refusal = page.getByText('Kontrol onayından (yetkili imzası) sonra gönderilir.');
  await refusal.waitFor();
  expect(await send.isDisabled()).toBe(true);
  business.change({ path: 'users/patron/randevular/ziyaret', update: { kontrol: 'tamam' } });
  await refusal.waitFor({ state: 'hidden' });
  expect(await send.isEnabled()).toBe(true);

  await button(page, 'Müşteriye imzalat').click();
  await sign(page);
  const sending = page.waitForEvent('download');
  await button(page, 'İmzayı kaydet').click();

  const form = await sending;
  expect(form.suggestedFilename()).toBe('servis-formu-0001.pdf');
  const [lines] = await readPages(Buffer.concat(await (await form.createReadStream()).toArray()));
  expect(lines).toEqual(
    expect.arrayContaining([
      expect.stringContaining('Form no: 0001'),
      expect.stringContaining('Ece ÖZ'),
      'Filtre | 2 adet | 150 TL | 300 TL',
      'Toplam | 2.700 TL',
      'Kalan | 2.000 TL',
      '1 yıl garanti (28.12.2027 tarihine kadar).',
      expect.stringMatching(/^İmza · \d\d\.\d\d\.\d{4} \d\d:\d\d/),
    ]),
  );
  await expect.poll(() => stored().formGonderildi).toBeInstanceOf(Date);
  expect(stored()).toMatchObject({ formNo: 1, imzaAd: 'Ece ÖZ' });
  // A page is drawn from top to bottom, and the code stands last.
  await expect.poll(() => codeOn(page)).toBe(`${business.url}/d/${stored().dogrulamaAnahtari}`);
});

async function sign(page: Page) {
  const pad = (await page.getByRole('img', { name: 'Buraya imza atın' }).boundingBox())!;
  await page.mouse.move(pad.x + 40, pad.y + 60);
  await page.mouse.down();
  await page.mouse.move(pad.x + 200, pad.y + 100, { steps: 12 });
  await page.mouse.up();
}

/** What a phone reads that is held over the form. */
async function codeOn(page: Page): Promise<string | undefined> {
  const wasmBinary = await readFile('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm');
  prepareZXingModule({ overrides: { wasmBinary: wasmBinary.buffer as ArrayBuffer } });
  const canvas = button(page, 'Sayfa 1/1').locator('canvas');
  const picture = await canvas.evaluate((drawn: HTMLCanvasElement) => drawn.toDataURL().split(',')[1]!);
  const [code] = await readBarcodes(Buffer.from(picture, 'base64'), { formats: ['QRCode'] });
  return code?.text;
}
