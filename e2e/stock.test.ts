import { afterEach, beforeEach, expect, test } from 'vitest';
import { button, openPhone, sees } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';

let business: Business;
beforeEach(async () => {
  business = await startBusiness();
});
afterEach(() => business.stop());

test('goods come in with their cost, and a second person sees what lies there', async () => {
  const owner = await openPhone(business.url, { viewport: { width: 1280, height: 844 } });
  await signIn(owner, 'patron');
  await button(owner, 'Stok').click();
  await button(owner, 'Ürün ekle').click();
  await owner.getByLabel('Ürün adı').fill('Küresel vana');
  await owner.getByLabel('Stokta', { exact: true }).fill('10');
  await owner.getByLabel('Alış fiyatı (adet)').fill('100');
  await button(owner, 'Kaydet').click();

  await button(owner, 'Küresel vana').click();
  await button(owner, 'Stok girişi').click();
  await owner.getByLabel('Gelen miktar').fill('10');
  await owner.getByLabel('Birim alış fiyatı').fill('200');
  expect(await owner.getByLabel('Ödenen tutar').inputValue()).toBe('2.400');
  await button(owner, 'Ekle').click();
  await expect.poll(() => owner.getByLabel('Stokta', { exact: true }).inputValue()).toBe('20');

  const keeper = await openPhone(business.url);
  await signIn(keeper, 'depo');
  await button(menu(keeper), 'Stok').click();
  await button(keeper, /^Küresel vana Stokta 20 adet/).click();
  await button(keeper, 'Hareketler').click();
  await sees(keeper, '+10 adet');
  await sees(keeper, 'kalan 20');
  // What it cost isn't the depot's business.
  expect(await keeper.getByText('₺').filter({ visible: true }).count()).toBe(0);
  expect(business.storedIn('kasa')).toMatchObject([
    { gider: true, tutar: 2400, aciklama: 'Küresel vana stok girişi' },
  ]);
  expect(business.storedIn('stokMaliyetleri')).toMatchObject([{ alisFiyati: 200, ortalamaMaliyet: 150 }]);
});

test('a desk scrolls through the stock and still reads which column is which', async () => {
  for (let one = 10; one < 50; one++) {
    business.change({ path: `users/patron/stok/${one}`, merge: { ad: `Vana ${one}`, miktar: one } });
  }
  const desk = await openPhone(business.url, { viewport: { width: 1000, height: 800 } });
  await signIn(desk, 'depo');
  await button(menu(desk), 'Stok').click();
  await button(desk, 'Vana 12').hover();
  const heading = button(desk, 'Ürün');
  const before = await heading.boundingBox();
  await desk.mouse.wheel(150, 900);
  await button(desk, 'Vana 35').waitFor();
  await expect.poll(() => button(desk, 'Vana 10').count()).toBe(0);
  expect(await heading.boundingBox()).toEqual(before);
});
