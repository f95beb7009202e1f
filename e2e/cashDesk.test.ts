import type { Page } from 'playwright-core';
import { afterEach, beforeEach, test } from 'vitest';
import { startOfMonth } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { button, openPhone } from '#e2e/browser';
import { type Business, menu, signIn, startBusiness } from '#e2e/business';

let business: Business;
beforeEach(async () => {
  const tarih = new Date();
  const payment = { teklifId: 'satis', isId: '', musteriId: 'ece', musteriAd: 'Ece Öz', tarih };
  const earlier = new Date(tarih.getTime() - 60_000);
  business = await startBusiness({
    documents: {
      'musteriler/ece': { ad: 'Ece Öz' },
      'tahsilatlar/nakit': { ...payment, tutar: 1000, yontem: 'Nakit', zimmetUid: 'satis' },
      'nakitZimmet/nakit': { kisiUid: 'satis', kisiAd: 'Burak Tan', tutar: 1000, tahsilatId: 'nakit', tarih },
      'tahsilatlar/havale': { ...payment, tutar: 2500, yontem: 'Havale' },
      'kasaTanimlari/kira': {
        tur: 'tekrar',
        ad: 'Dükkân kirası',
        tutar: 900,
        gun: 28,
        sonAy: monthKey(startOfMonth(tarih, -2)),
      },
      'kasaTanimlari/acilis': { tur: 'acilis', tutar: 4000, tarih: earlier },
    },
  });
});
afterEach(() => business.stop());

/** The desk's money and the month's sums, on any screen that shows them. */
async function waitForSums(page: Page, inHand: string, sums: { [label: string]: string }) {
  await page.getByRole('heading', { name: `Kasada şu an: ${inHand}` }).waitFor();
  for (const [label, amount] of Object.entries(sums)) {
    const figure = page.getByText(label, { exact: true }).locator('..');
    await figure.filter({ hasText: `${amount} ₺`, visible: true }).waitFor();
  }
}

test('cash goes from the seller into the desk as it was counted; an expense is written and taken back', async () => {
  const seller = await openPhone(business.url);
  await signIn(seller, 'satis');
  await seller.getByText('−1.000 ₺').waitFor();
  await button(seller, 'Kasaya teslim et').click();
  await seller.getByLabel('Teslim ettiğin tutar').fill('600');
  await button(seller, 'Teslim ettim').click();
  await seller.getByText('600 ₺ teslimin onay bekliyor.').waitFor();

  const accountant = await openPhone(business.url);
  await signIn(accountant, 'muhasebe');
  await button(accountant, /^1 nakit teslimi onay bekliyor/).click();

  const owner = await openPhone(business.url, { viewport: { width: 1280, height: 844 } });
  // Set only later on, the clock couldn't stop the timers that run by then: they would fire though the page has ended them.
  await owner.clock.install();
  await owner.reload();
  await signIn(owner, 'patron');
  await button(menu(owner), 'Kasa').click();
  // What the seller holds isn't in the desk.
  await waitForSums(owner, '6.500 ₺', { Gelir: '2.500', Gider: '0', Net: '2.500' });
  await owner.getByText('Burak Tan · 600 ₺ teslim etti').waitFor();
  await button(owner, 'Teslim aldım').click();
  await owner.getByLabel('Teslim aldığın tutar').fill('550');
  await button(owner.getByRole('dialog'), 'Teslim aldım').click();
  await seller.getByText('−450 ₺').waitFor();

  // Whatever he does from now on, he can bring the rest.
  business.change(
    { path: 'users/satis', update: { departmanlar: ['usta'] } },
    { path: 'users/patron', update: { 'ekip.satis.departmanlar': ['usta'] } },
  );
  // His pages begin anew with his new duty.
  await button(menu(seller), 'İşlerim').waitFor();
  await button(menu(seller), 'Cari hesabım').click();
  await button(seller, 'Kasaya teslim et').waitFor();
  await seller.context().close();

  const received = { Gelir: '3.050', Gider: '0', Net: '3.050' };
  for (const page of [owner, accountant]) await waitForSums(page, '7.050 ₺', received);

  // Rent of last month is that month's cost, and leaves the desk today.
  await button(accountant, 'Ödendi mi?').click();
  await accountant.getByText(/Kasadan bugün düşer/).waitFor();
  await button(accountant, 'Ödendi').click();
  for (const page of [owner, accountant]) await waitForSums(page, '6.150 ₺', received);

  await button(accountant, 'Gelir / gider').click();
  await accountant.getByLabel('Tutar').fill('300');
  await button(accountant, 'Yakıt').click();
  await button(accountant, 'Kaydet').click();
  for (const page of [owner, accountant])
    await waitForSums(page, '5.850 ₺', { Gelir: '3.050', Gider: '300', Net: '2.750' });

  await button(owner, /^Yakıt/).click();
  await owner.getByLabel('İptal sebebi').fill('iki kez yazılmış');
  await button(owner, 'İptal et').click();
  await accountant.getByText(/İptal: iki kez yazılmış · Nermin Poyraz/).waitFor();
  for (const page of [owner, accountant]) await waitForSums(page, '6.150 ₺', received);

  // A page that stays open over the end of the month goes on with the new one, and so do its entries.
  await owner.clock.setFixedTime(startOfMonth(new Date(), 1));
  await owner.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await waitForSums(owner, '6.150 ₺', { Gelir: '0' });
  await button(owner, 'Gelir / gider').click();
  await owner.getByText('Tarih: bugün').waitFor();
});
