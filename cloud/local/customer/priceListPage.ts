import { roundAwayFromZero } from '#/kit/text/numbers';
import { compareTurkish } from '#/kit/text/turkish';
import { stockCard } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import { businessDisplayName, readUserProfile } from '#/model/user';
import { findByKey } from '#cloud/local/customer/findByKey';
import { page, row } from '#cloud/local/customer/quotePage';
import { readableFields } from '#cloud/local/documents/plainValues';
import type { DocumentStore } from '#cloud/local/documents/types';

/**
 * What a business's price list says today; services are entered with VAT, goods without. Undefined for an address
 * that was renewed or never existed.
 */
export function priceListPage(store: DocumentStore, key: string, now: Date): string | undefined {
  const found = findByKey(store, 'users', 'fiyatAnahtari', key);
  if (!found) return undefined;
  const business = readUserProfile(found.path.split('/')[1]!, readableFields(found.fields));
  const services = business.hizmetFiyatlari.filter(({ ad, fiyat }) => ad.trim() && fiyat > 0);
  const goods = business.fiyatListesiStok ? goodsForSale(store, found.path, now) : '';
  return page(
    `${businessDisplayName(business)} · Fiyat listesi`,
    `<table class="list">${services.map(({ ad, birim, fiyat }) => row(ad, birim, fiyat)).join('')}</table>
    ${goods && `<h2>Parça ve malzeme</h2><table class="list">${goods}</table>`}
    <p class="quiet">Fiyatlara KDV dahildir.</p>`,
  );
}

function goodsForSale(store: DocumentStore, root: string, now: Date): string {
  const all = (collectionId: string) => store.query({ parent: root, query: { from: [{ collectionId }] } });
  const idOf = (path: string) => path.split('/').at(-1)!;
  // A team's sale prices stand beside the cards.
  const prices = new Map(
    all('stokFiyatlari').map(({ path, fields }) => [idOf(path), readableFields(fields)]),
  );
  return all('stok')
    .map(({ path, fields }) =>
      stockCard.read(idOf(path), { ...readableFields(fields), ...prices.get(idOf(path)) }, now),
    )
    .filter((card) => card.aktif && !isStockCardPending(card) && card.satisFiyati > 0)
    .sort((a, b) => compareTurkish(a.ad, b.ad))
    .map((card) => row(card.ad, card.birim, roundAwayFromZero(card.satisFiyati * (1 + card.kdv / 100))))
    .join('');
}
