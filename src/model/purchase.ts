import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { newestOnce } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  date,
  dateOrNow,
  decimal,
  listOf,
  oneOf,
  type PartValue,
  part,
  type RecordOf,
  record,
  text,
  textOr,
  truth,
  whole,
} from '#/model/record';

const purchaseStates = [
  { key: 'onayda', label: 'Onay bekliyor' },
  { key: 'onaylandi', label: 'Sipariş verilecek' },
  { key: 'siparis', label: 'Sipariş verildi' },
  { key: 'kismen', label: 'Eksik geldi' },
  { key: 'tamam', label: 'Teslim alındı' },
  { key: 'red', label: 'Reddedildi' },
  { key: 'iptal', label: 'İptal' },
] as const;
export const openPurchaseStates = ['onayda', 'onaylandi', 'siparis', 'kismen'] as const;

const purchaseLine = part({
  stokId: text,
  ad: text,
  birim: textOr('adet'),
  kod: text,
  tedarikciKodu: text,
  miktar: decimal,
  /** Without VAT. */
  birimFiyat: whole,
  /** Arrived in good order; damaged pieces stand apart and count as missing. */
  gelen: decimal,
  hasarli: decimal,
});
export type PurchaseLine = PartValue<typeof purchaseLine>;

const goodsReceiptEntry = part({
  tarih: date,
  alanAd: text,
  satirlar: listOf(part({ ad: text, gelen: decimal, hasarli: decimal })),
  not: text,
});
export type GoodsReceiptEntry = PartValue<typeof goodsReceiptEntry>;

/** A request that becomes an order and ends with the goods on the shelf. Only the server writes it. */
export const purchase = record({
  durum: oneOf(
    purchaseStates.map((state) => state.key),
    'onayda',
  ),
  tarih: dateOrNow,
  kalemler: listOf(purchaseLine),
  tutar: whole,
  esik: whole,
  onayGerekmedi: truth,
  tedarikciId: text,
  tedarikciAd: text,
  tedarikciTel: text,
  not: text,
  neden: text,
  isteyenUid: text,
  isteyenAd: text,
  /** Who approved, or rejected. */
  onaylayanAd: text,
  redSebep: text,
  siparisNo: text,
  siparisTarihi: date,
  beklenenTarih: date,
  siparisVerenAd: text,
  faturaNo: text,
  faturaId: text,
  iptalSebep: text,
  /** Closed without waiting for what is missing. */
  eksikKapandi: truth,
  kapatanAd: text,
  kabuller: listOf(goodsReceiptEntry),
});
export type PurchaseRecord = RecordOf<typeof purchase>;

/** Carries the purchase's id and lies apart, for who may see purchase prices. */
export const purchasePrices = record({
  kalemler: listOf(part({ stokId: text, birimFiyat: whole })),
  tutar: whole,
});
type PurchasePrices = RecordOf<typeof purchasePrices>;

/** Null hides every price. A line whose card changed since keeps its own. */
export function joinPurchasePrices(
  purchases: readonly PurchaseRecord[],
  pricesById: ReadonlyMap<string, PurchasePrices> | null,
): PurchaseRecord[] {
  return purchases.map((one) => {
    const prices = pricesById?.get(one.id);
    if (pricesById && !prices) return one;
    const kalemler = one.kalemler.map((line, index) => {
      if (!prices) return { ...line, birimFiyat: 0 };
      const priced = prices.kalemler[index];
      return priced?.stokId === line.stokId ? { ...line, birimFiyat: priced.birimFiyat } : line;
    });
    return { ...one, kalemler, tutar: prices?.tutar ?? 0 };
  });
}

/** Open orders stay in the list however old they are. */
export const mergeRecentAndOpenPurchases = (
  recent: readonly PurchaseRecord[],
  open: readonly PurchaseRecord[],
): PurchaseRecord[] => newestOnce(open, recent);

export const purchaseStateLabel = ({ durum }: Pick<PurchaseRecord, 'durum'>) =>
  purchaseStates.find((state) => state.key === durum)!.label;

/** It still waits for goods. */
export const isPurchaseOrderOpen = ({ durum }: Pick<PurchaseRecord, 'durum'>) =>
  durum === 'siparis' || durum === 'kismen';

export const firstItemsPreview = ({ kalemler }: PurchaseRecord) =>
  kalemler
    .slice(0, 3)
    .map((line) => `${line.ad} ${formatQuantityWithUnit(line.birim, line.miktar)}`)
    .join(', ')
    .replace(/\s+/g, ' ');

export const purchaseRequestSubtitle = ({ siparisNo, tedarikciAd, isteyenAd }: PurchaseRecord) =>
  siparisNo ? joinNonBlankWithDot([siparisNo, tedarikciAd]) : `Talep · ${isteyenAd || 'depo'}`;
