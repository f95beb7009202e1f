import { roundAwayFromZero } from '#/kit/text/numbers';
import { compareTurkish } from '#/kit/text/turkish';
import { stockCard } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import {
  businessDisplayName,
  readUserProfile,
  salePricesHoldVat,
  type UserRecord,
  vatNotes,
} from '#/model/user';
import type { Cloud, Database } from '#cloud/functions/cloud';
import { findByKey } from '#cloud/functions/customerPages/findByKey';
import { page, row } from '#cloud/functions/customerPages/page';

/** What a business's price list says today. Undefined for an address that was renewed or never existed. */
export async function priceListPage(
  { database, now }: Pick<Cloud, 'database' | 'now'>,
  key: string,
): Promise<string | undefined> {
  const found = await findByKey(database, 'users', 'fiyatAnahtari', key);
  if (!found) return undefined;
  const business = readUserProfile(found.id, found.data());
  const services = business.hizmetFiyatlari.filter(({ ad, fiyat }) => ad.trim() && fiyat > 0);
  const goods = business.fiyatListesiStok ? await goodsForSale(database, found.ref.path, business, now) : '';
  return page(
    businessDisplayName(business),
    'Fiyat listesi',
    `<table class="list">${services.map(({ ad, birim, fiyat }) => row(ad, birim, fiyat)).join('')}</table>
    ${goods && `<h2>Parça ve malzeme</h2><table class="list">${goods}</table>`}
    <p class="quiet">${vatNotes.dahil}</p>`,
    business,
  );
}

/** Customers are told prices with VAT, as services are entered. */
async function goodsForSale(
  database: Database,
  root: string,
  business: UserRecord,
  now: Date,
): Promise<string> {
  const all = async (collection: string) => (await database.collection(`${root}/${collection}`).get()).docs;
  const holdVat = salePricesHoldVat(business);
  // A team's sale prices stand beside the cards.
  const prices = new Map((await all('stokFiyatlari')).map((price) => [price.id, price.data()]));
  return (await all('stok'))
    .map((card) => stockCard.read(card.id, { ...card.data(), ...prices.get(card.id) }, now))
    .filter((card) => card.aktif && !isStockCardPending(card) && card.satisFiyati > 0)
    .sort((a, b) => compareTurkish(a.ad, b.ad))
    .map(({ ad, birim, satisFiyati, kdv }) =>
      row(ad, birim, holdVat ? satisFiyati : roundAwayFromZero(satisFiyati * (1 + kdv / 100))),
    )
    .join('');
}
