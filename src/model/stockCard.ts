import {
  date,
  decimal,
  oneOf,
  part,
  type RecordOf,
  record,
  text,
  textOr,
  truthUnlessDenied,
  typedText,
  whole,
  wholeOr,
} from '#/model/record';
import type { UserRights } from '#/model/rights';
import { isNothingLeft, isServiceCard } from '#/model/stockLevel';
import { usualVatRate } from '#/model/vat';
import { type Fields, plus, removed, serverTime } from '#/model/writes';

export const stockCardKinds = [
  { key: 'ticari', label: 'Ticari mal' },
  { key: 'sarf', label: 'Sarf malzemesi' },
  { key: 'hizmet', label: 'Hizmet' },
  { key: 'demirbas', label: 'Demirbaş' },
] as const;

/** What everybody who keeps the stock may edit. */
const goods = {
  ad: typedText,
  barkod: typedText,
  birim: textOr('adet'),
  /** In the main depot. Changed by adding to it, never by writing a number. */
  miktar: decimal,
  /** The minimum; 0 is none. */
  kritik: decimal,
  paketAdi: text,
  paketMiktari: decimal,
  marka: typedText,
  model: typedText,
  kod: typedText,
  kartTuru: oneOf(
    stockCardKinds.map((kind) => kind.key),
    'ticari',
  ),
  kategori: typedText,
  tedarikciId: text,
  tedarikciKodu: typedText,
  hedefMiktar: decimal,
};
const priced = {
  kdv: wholeOr(usualVatRate),
  satisFiyati: whole,
  /** "bekliyor" until accounting has written the prices. */
  onay: text.leftOutWhenEmpty,
  /** Who opened a card that awaits approval: "teklif", "fatura", "depo" or "excel". */
  kaynak: text.leftOutWhenEmpty,
  isteyen: text.leftOutWhenEmpty,
  teklifId: text.leftOutWhenEmpty,
};
const costs = { alisFiyati: whole, paketFiyati: whole, ortalamaMaliyet: whole };
const writtenElsewhere = {
  aktif: truthUnlessDenied,
  /** Promised to jobs; the server keeps it. */
  rezerve: decimal,
  sonHareket: part({ tur: text, an: date, aciklama: text }),
  aktarimId: text,
};

export const stockCard = record({ ...goods, ...priced, ...costs, ...writtenElsewhere });
export type StockCardRecord = RecordOf<typeof stockCard>;
export type StockCardCosts = Pick<StockCardRecord, keyof typeof costs>;

/** For a new card. Once the sale prices have moved to documents of their own, the card holds none. */
export function stockCardToMapForWrite(card: Omit<StockCardRecord, 'id'>, pricesMoved: boolean): Fields {
  const map: Fields = record({ ...goods, ...priced }).whole(card);
  if (pricesMoved) delete map.satisFiyati;
  return map;
}

/** What waits for accounting is settled as a whole, also when a colleague has just written half of it. */
const approvalKeys = ['onay', 'kaynak', 'isteyen', 'teklifId'] as const;

/**
 * For an existing card: what somebody changed and nothing else. The quantity isn't among it: somebody may be using
 * material right now. Costs lie apart.
 */
export function stockCardChanges(
  before: StockCardRecord,
  after: StockCardRecord,
  { withPrices, pricesMoved }: { withPrices: boolean; pricesMoved: boolean },
): Fields {
  const { miktar, alisFiyati, paketFiyati, ...changes } = stockCard.edited(before, after, [
    'paketAdi',
    'paketMiktari',
    'paketFiyati',
  ]);
  if (pricesMoved) delete changes.satisFiyati;
  return withPrices ? { ...changes, ...stockCard.changes(after, ...approvalKeys) } : changes;
}

export const salePriceFields = (price: number): Fields => ({ satisFiyati: Math.max(price, 0) });

export type StockChangeKind = 'giris' | 'acilis' | 'sayim' | 'sarf' | 'iade' | 'duzeltme';

/** Written with every change of `miktar`: from it the server writes the movement. */
export const movementSummary = (
  tur: StockChangeKind,
  by: string,
  { description = '', source = '', receipt = '' } = {},
): Fields => ({
  tur,
  kaynak: source,
  aciklama: description,
  yapan: by,
  an: serverTime,
  ...(receipt && { girisNo: receipt }),
});

/**
 * What a delivery cost, for the cost document. Several may reach the server together after a time without a
 * connection, so the last purchase price doesn't tell; it waits here under the name that the summary carries.
 */
export const receiptPrice = (receipt: string, price: number): Fields => ({
  girisFiyatlari: { [receipt]: price },
});

/** For an existing card: two people at the shelf at once both count. */
export const quantityChangeFields = (change: number, summary: Fields): Fields => ({
  miktar: plus(change),
  sonHareket: summary,
});

export const stockCardArchiveFields = (archive: boolean, by: string): Fields =>
  archive
    ? { aktif: false, arsivTarihi: serverTime, arsivleyen: by }
    : { aktif: removed, arsivTarihi: removed, arsivleyen: removed };

/** What the first movement of a card says that came with a list. */
export const firstUpload = "Excel'den ilk yükleme";

/** What the last movement of a card says that came with a wrong list. */
export const uploadTakenBack = 'Excel yüklemesi geri alındı';

/** Put away as a mistake: unlike other archived cards it keeps no name or code from a new one. */
export const isTakenBack = ({ aktif, sonHareket }: StockCardRecord) =>
  !aktif && sonHareket.aciklama === uploadTakenBack;

/** Only what the cost document holds; the card keeps its own value for the rest. */
export function stockCardCostsFromMap(document: Fields): Partial<StockCardCosts> {
  const held: Partial<StockCardCosts> = {};
  for (const key of Object.keys(costs) as (keyof typeof costs)[]) {
    if (key in document) held[key] = whole.read(document[key], new Date(0), document);
  }
  return held;
}

/** Prices and costs lie apart, for who may see them; everybody else sees 0. */
export function applyPriceAndCostRights(
  cards: readonly StockCardRecord[],
  rights: Pick<UserRights, 'seesCosts' | 'seesPrices'>,
  costsById: ReadonlyMap<string, Partial<StockCardCosts>>,
  pricesById: ReadonlyMap<string, number>,
): StockCardRecord[] {
  return cards.map((card) => ({
    ...card,
    ...(rights.seesCosts ? costsById.get(card.id) : { alisFiyati: 0, paketFiyati: 0, ortalamaMaliyet: 0 }),
    satisFiyati: rights.seesPrices ? (pricesById.get(card.id) ?? card.satisFiyati) : 0,
  }));
}

type CardCost = Pick<StockCardRecord, 'kartTuru' | 'ortalamaMaliyet' | 'alisFiyati'>;

/** What one of it costs: on average, else what was paid last. Services are bought anew each time. */
export const stockCostOf = ({ kartTuru, ortalamaMaliyet, alisFiyati }: CardCost) => {
  const known = isServiceCard({ kartTuru }) ? [alisFiyati, ortalamaMaliyet] : [ortalamaMaliyet, alisFiyati];
  return known.find((cost) => cost >= 1) ?? 0;
};

/** What one of it will cost whoever offers it: where none is left, the next one has to be bought at today's price. */
export const offeredCostOf = (card: CardCost & Pick<StockCardRecord, 'miktar'>) =>
  isNothingLeft(card) && card.alisFiyati >= 1 ? card.alisFiyati : stockCostOf(card);
