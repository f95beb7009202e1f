import { afterEach, beforeEach, expect, test } from 'vitest';
import { button, openPhone, sees } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';
import { takePhoto } from '#e2e/takePhoto';

let business: Business;
beforeEach(async () => {
  const visit = { musteriId: 'ece', musteriAd: 'Ece Öz', tur: 'is', aciklama: 'Kombi bakımı' };
  business = await startBusiness({
    documents: {
      'musteriler/ece': { ad: 'Ece Öz', guncelleme: new Date() },
      'randevular/r': { ...visit, durum: 'bekliyor', zaman: new Date(), atananUid: 'usta' },
    },
  });
});
afterEach(() => business.stop());

test('a job goes from the technician over the last check to the money and its end', async () => {
  const [phone, office] = await Promise.all([openPhone(business.url), openPhone(business.url)]);
  await Promise.all([signIn(phone, 'usta'), signIn(office, 'mudur')]);
  await button(office, 'Müşteriler').click();
  await button(office, /^Ece Öz/).click();
  await button(office, /Kombi bakımı/).click();

  for (const step of ['Yola çıktım', 'Başladım', 'İşi bitirdim']) {
    await button(phone, step).click();
    // Sooner, the next tap would count as the second press of a gloved finger.
    await phone.waitForTimeout(1000);
  }
  await takePhoto(phone);
  await button(phone, 'İşi bitirdim').last().click();
  await button(phone, 'İmzasız bitir').click();
  await phone.getByText('Kontrol bekliyor').waitFor();

  await button(office, 'Kontrol et').click();
  await button(office, 'Teslimi onayla').click();
  const { x, y } = (await office.getByRole('img', { name: 'Buraya imzanı at' }).boundingBox())!;
  await office.mouse.move(x + 40, y + 60);
  await office.mouse.down();
  await office.mouse.move(x + 200, y + 120, { steps: 12 });
  await office.mouse.up();
  await button(office, 'Kaydet ve teslimi onayla').click();
  await sees(office, /^Teslim onaylandı/);
  await button(office, 'Tutarı yaz').click();
  await office.getByLabel('İşçilik').fill('1500');
  await button(office, 'Tamamı alındı').click();
  await button(office, 'Kaydet').click();
  await office.getByRole('heading', { name: 'Servis formu · No 1' }).waitFor();
  await office.goBack();
  await office.getByRole('heading', { name: 'Son kontrol' }).waitFor();
  await office.goBack();
  await office.getByText('Tamamı alındı · 1.500 ₺').waitFor();
  await button(office, 'İşi kapat').click();
  await expect.poll(() => business.stored('randevular/r').kapanis).toBeTruthy();
  const { isId, kontrol } = business.stored('randevular/r');
  expect(kontrol).toBe('tamam');
  expect(business.stored(`isler/${isId}`)).toMatchObject({ ucret: 1500, odenen: 1500, kalan: 0, formNo: 1 });

  // Money for a job is in the desk at once, whoever took it.
  const owner = await openPhone(business.url, { viewport: { width: 1280, height: 844 } });
  await signIn(owner, 'patron');
  await button(owner, 'Kasa').and(menu(owner).getByRole('button')).click();
  await owner.getByText('1.500 ₺').filter({ visible: true }).first().waitFor();
});
