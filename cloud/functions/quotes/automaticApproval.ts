import { labourPrices } from '#/model/labourList';
import { lineAmount } from '#/model/lineItem';
import { isRetailSale, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { passesUnseen } from '#/model/quoteApproval';
import { stockCard } from '#/model/stockCard';
import type { UserRecord } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { readListPrice } from '#cloud/functions/stock/listPrice';

const underLimit = { onay: 'sinirAlti' };

/** What needs nobody's approval is cleared at once, so that it can go to the customer. */
export async function automaticApproval(
  one: QuoteRecord,
  business: UserRecord,
  root: string,
  read: Reader,
): Promise<Fields> {
  if (one.onay !== 'bekliyor') return {};
  if (!business.isletme) return underLimit;
  if (one.durum !== 'taslak' || one.onaylayanUid !== '' || one.indirim !== 0) return {};
  // A line below zero is a discount by another name.
  if (one.iscilik < 0 || one.malzemeler.some((line) => lineAmount(line) < 0)) return {};
  if (await read.document(approvalByHand(root, one.id).path)) return {};
  if (isRetailSale(one) && (await isAtListPrices(one, root, read))) {
    return { ...underLimit, onayNotu: 'liste fiyatından satış' };
  }
  return (await isSmall(one, business, root, read)) ? underLimit : {};
}

/** Marks a sale that somebody has to look at, whatever its total. */
export const approvalByHand = (root: string, quoteId: string) =>
  ({ path: `${root}/islenen/onay_${quoteId}`, set: { elle: true } }) satisfies Write;

async function isAtListPrices({ malzemeler, iscilik }: QuoteRecord, root: string, read: Reader) {
  if (malzemeler.length === 0 || iscilik !== 0) return false;
  for (const line of malzemeler) {
    const card = line.stokId ? await read.record(stockCard, `${root}/stok/${line.stokId}`) : undefined;
    // The depot hands over what the line says: it has to be the goods whose price was looked up.
    if (card?.ad.trim() !== line.ad.trim() || card.birim !== line.birim) return false;
    const price = await readListPrice(card.id, root, read);
    if (price < 1 || line.birimFiyat < price) return false;
  }
  return true;
}

async function isSmall(one: QuoteRecord, business: UserRecord, root: string, read: Reader): Promise<boolean> {
  // Tells most of them apart before anything is read.
  if (quoteNetTotal(one) >= business.onayEsigi) return false;
  const labourList = (await read.record(labourPrices, `${root}/iscilik/fiyatlar`))?.kalemler ?? [];
  return passesUnseen(one, { business, labourList, stockCards: await cardsInUse(one, root, read) });
}

async function cardsInUse({ malzemeler }: QuoteRecord, root: string, read: Reader) {
  const cards: { id: string; satisFiyati: number }[] = [];
  for (const id of new Set(malzemeler.map((line) => line.stokId))) {
    const card = id ? await read.record(stockCard, `${root}/stok/${id}`) : undefined;
    if (card?.aktif) cards.push({ id: card.id, satisFiyati: await readListPrice(card.id, root, read) });
  }
  return cards;
}
