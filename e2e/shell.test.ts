import { afterAll, beforeAll, expect, test } from 'vitest';
import { openPhone } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';

let business: Business;

beforeAll(async () => {
  business = await startBusiness();
});
afterAll(() => business.stop());

const desk = { viewport: { width: 1280, height: 800 } };

test('a page of the menu stands as it was left', async () => {
  const page = await openPhone(business.url, desk);
  await signIn(page, 'patron');
  const choose = (name: string) => menu(page).getByRole('button', { name, exact: true }).click();
  await choose('Müşteriler');
  const search = page.getByRole('searchbox');
  await search.fill('demir');
  await choose('Ayarlar');
  await search.waitFor({ state: 'hidden' });
  await choose('Müşteriler');
  expect(await search.inputValue()).toBe('demir');
});

test('a narrow window has the menu below, a wide one at the side', async () => {
  const page = await openPhone(business.url);
  await signIn(page, 'patron');
  await menu(page).getByRole('button', { name: 'İşletmem' }).click();
  await page.getByRole('button', { name: /^Ekip Çalışan/ }).waitFor();
  const ekip = menu(page).getByRole('button', { name: 'Ekip', exact: true });
  expect(await ekip.count()).toBe(0);

  await page.setViewportSize(desk.viewport);
  await ekip.waitFor();
  expect(await menu(page).locator('[aria-current=page]').textContent()).toBe('İşletmem');
});
