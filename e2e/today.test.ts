import { afterEach, beforeEach, expect, test } from 'vitest';
import { openPhone } from '#e2e/browser';
import { type Business, signIn, startBusiness } from '#e2e/business';

const day = 24 * 3_600_000;
const daysAgo = (days: number) => new Date(Date.now() - days * day);

let business: Business;
beforeEach(async () => {
  const work = { musteriId: 'ece', islemler: ['Montaj'], iscilik: 1500, tarih: daysAgo(365), garantiAy: 12 };
  business = await startBusiness({
    profile: { firmaAdi: 'Poyraz Kombi', meslekler: ['kombi'] },
    team: [],
    documents: {
      'musteriler/ece': { ad: 'Ece Öz', tel: '0532 111 22 33', guncelleme: new Date() },
      'cihazlar/kombi': { musteriId: 'ece', marka: 'Eca', tur: 'Kombi', bakimAy: 12, sonBakim: daysAgo(400) },
      'isler/montaj': { ...work, odenen: 1500, garantiBitis: new Date() },
      'randevular/bugun': { musteriId: 'ece', musteriAd: 'Ece Öz', zaman: new Date(), durum: 'bekliyor' },
    },
  });
});
afterEach(() => business.stop());

test('the day begins with whom to call: a customer is reminded, another needs no reminder', async () => {
  const page = await openPhone(business.url);
  await page.context().route('https://wa.me/**', (route) => route.fulfill({ body: '' }));
  await signIn(page, 'patron');
  await page.getByText('Bugün 1 işin var.').waitFor();
  const card = (title: string) =>
    page.locator('section', { has: page.getByRole('heading', { name: title }) });
  const button = (name: string) => page.getByRole('button', { name, exact: true });

  await card('Bakımı gelenler').getByRole('button', { name: 'Hatırlat' }).click();
  expect(await page.getByLabel('Gidecek mesaj').inputValue()).toContain('Eca kombi cihazınızın yıllık bakım');
  const chat = page.waitForEvent('popup');
  await button("WhatsApp'ta aç").click();
  expect((await chat).url()).toContain('https://wa.me/905321112233?text=');
  await (await chat).close();
  await button('Randevu oluştur').waitFor();
  await button('Geri').click();
  await card('Bakımı gelenler').waitFor({ state: 'detached' });

  await card('Garantisi bitenler').getByRole('button', { name: 'Hatırlat' }).click();
  await button('Hatırlatma gönderme, listeden çıkar').click();
  await card('Garantisi bitenler').waitFor({ state: 'detached' });

  await expect.poll(() => business.stored('isler/montaj').garantiHatirlatildi).toBe(true);
  expect(business.stored('cihazlar/kombi').bekletBitis).toBeTruthy();
});
