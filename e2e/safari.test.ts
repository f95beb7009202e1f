import { afterAll, beforeAll, expect, test } from 'vitest';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { owner } from '#/model/samples.test.support';
import { type Business, password, startBusiness } from '#e2e/business';
import { openWebKit, type WebKitPage } from '#e2e/webKit';

const wide = { width: 1300, height: 950 };
const narrow = { width: 450, height: 900 };

let business: Business;
beforeAll(async () => {
  const visit = { musteriId: 'ece', musteriAd: 'Ece Öz', tur: 'is', aciklama: 'Kombi bakımı' };
  business = await startBusiness({
    documents: {
      'musteriler/ece': { ad: 'Ece Öz', guncelleme: new Date() },
      'randevular/r': { ...visit, durum: 'basladi', zaman: new Date(), atananUid: 'usta' },
    },
  });
});
afterAll(() => business.stop());

/** Also what stood there for a moment only, or came late. */
const noteFailures = `
new MutationObserver(() => {
  const said = document.body.textContent.match(/.{0,60}açılamadı.{0,60}/);
  if (said) window.failure ??= said[0];
}).observe(document.body, { subtree: true, childList: true });`;

async function signIn(page: WebKitPage, userName: string) {
  await page.type('Kullanıcı adı', userName);
  await page.type('Şifre', password);
  await page.run(noteFailures);
  await page.press('Giriş yap');
}

/** The page on top is whole, and none has said that it couldn't be opened. */
async function opens(page: WebKitPage, what: string) {
  await page.isWhole();
  expect(await page.run('return window.failure'), what).toBeNull();
}

/** The page draws the picture itself, and chooses it in place of the camera. */
const givePhotos = `
HTMLInputElement.prototype.click = function () {
  const canvas = document.createElement('canvas');
  canvas.width = 800;
  canvas.height = 600;
  canvas.getContext('2d').fillRect(100, 100, 300, 200);
  canvas.toBlob((picture) => {
    // A phone may forget a field that isn't in the page, and what was chosen with it.
    if (!this.isConnected) return;
    const chosen = new DataTransfer();
    chosen.items.add(new File([picture], 'foto.jpg', { type: 'image/jpeg' }));
    this.files = chosen.files;
    this.dispatchEvent(new Event('change'));
  }, 'image/jpeg');
};`;

test('the owner opens every page of his menu, and writes a customer, a quote and an appointment', async () => {
  const page = await openWebKit(business.url, wide);
  await signIn(page, 'patron');
  for (const { label } of navigationEntriesForUser(owner, owner)) {
    await page.press(label, 'nav');
    await opens(page, label);
  }

  await page.press('Müşteriler', 'nav');
  await page.press('Müşteri ekle');
  await page.type('Adı', 'Can');
  await page.type('Soyadı', 'Ak');
  await page.press('Kaydet');
  await page.press('Randevu ver');
  await opens(page, 'Randevu ver');
  await page.press('Kaydet');
  await expect.poll(() => business.storedIn('randevular')).toHaveLength(2);
  await page.press('Teklif ver');
  await page.type('Yapılacak iş', 'Kombi değişimi');
  await opens(page, 'Teklif ver');
  await page.press(/^Kaydet/);
  await expect.poll(() => business.storedIn('teklifler')).toMatchObject([{ musteriAd: 'Can Ak', no: 1 }]);
  await opens(page, 'T-0001');
});

test('a technician finishes his job with a photo and a signature', async () => {
  const page = await openWebKit(business.url, narrow);
  await signIn(page, 'usta');
  await page.press('İşi bitirdim');
  await opens(page, 'İşi bitirdim');
  await page.run(givePhotos);
  await page.press(/^Fotoğraf çek/);
  await page.press('Müşteriye imzalat');
  await page.draw('Buraya imza atın');
  await page.press('İmzayı al');
  await page.press('İşi bitirdim');
  await expect.poll(() => business.stored('randevular/r').durum).toBe('tamam');
  expect(business.stored('randevular/r')).toMatchObject({ musteriImzaAd: 'Ece ÖZ' });
  await opens(page, 'home');
});
