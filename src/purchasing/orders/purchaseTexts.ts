import { formatDateDdMmYyyy, formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatNumberTr, formatQuantityAndUnit, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import type { GoodsReceiptEntry, PurchaseLine, PurchaseRecord } from '#/model/purchase';
import type { StockCardRecord } from '#/model/stockCard';
import { isOpenPurchaseState } from '#/purchasing/orders/shortageLines';

/** Damaged pieces don't count: they are still waited for. */
export const outstandingQuantity = ({ miktar, gelen }: PurchaseLine) => Math.max(miktar - gelen, 0);

export const lineIsAwaited = (purchase: PurchaseRecord, line: PurchaseLine) =>
  isOpenPurchaseState(purchase) && outstandingQuantity(line) > 0;

/** "Gelen 18 adet · hasarlı 1 adet · bekleyen 2 adet"; nothing before the first delivery. */
export function lineProgressText(purchase: PurchaseRecord, line: PurchaseLine): string {
  if (purchase.kabuller.length === 0) return '';
  const said = (quantity: number) => formatQuantityAndUnit(quantity, line.birim);
  const missing = outstandingQuantity(line);
  const parts = [`Gelen ${said(line.gelen)}`];
  if (line.hasarli > 0) parts.push(`hasarlı ${said(line.hasarli)}`);
  if (missing > 0)
    parts.push(
      isOpenPurchaseState(purchase) ? `bekleyen ${said(missing)}` : `eksik ${said(missing)} (gelmedi)`,
    );
  return parts.join(' · ');
}

export const unitPriceText = ({ birimFiyat, birim }: PurchaseLine) =>
  `${formatNumberTr(birimFiyat)} ₺/${birim}`;

export function purchaseTotalText({ tutar, onayGerekmedi }: PurchaseRecord): string {
  if (tutar <= 0) return '';
  return `Tutar ${formatLira(tutar)} (KDV hariç)${onayGerekmedi ? ' · onay gerekmedi' : ''}`;
}

/** For who decides without seeing purchase prices: how much money it is about. */
export function saleValueText({ kalemler }: PurchaseRecord, stockCards: readonly StockCardRecord[]): string {
  const prices = new Map(stockCards.map(({ id, satisFiyati }) => [id, satisFiyati]));
  const value = sumOf(kalemler, ({ stokId, miktar }) =>
    roundAwayFromZero(miktar * (prices.get(stokId) ?? 0)),
  );
  return value > 0 ? `Satış fiyatıyla ${formatLira(value)}; alış tutarını patron ve muhasebe görür.` : '';
}

/** Who did what with it, and why. */
export function purchaseInformation(one: PurchaseRecord): string[] {
  const after = (label: string, ...texts: string[]) => joinNonBlankWithDot([label, ...texts]);
  const { beklenenTarih } = one;
  const lines: string[] = [];
  if (one.not) lines.push(`Not: ${one.not}`);
  if (one.onaylayanAd)
    lines.push(after(`${one.durum === 'red' ? 'Reddeden' : 'Onaylayan'}: ${one.onaylayanAd}`, one.redSebep));
  if (one.siparisNo)
    lines.push(
      after(
        `Sipariş ${one.siparisNo}`,
        one.tedarikciAd,
        one.siparisVerenAd,
        beklenenTarih ? `teslim ${formatDateDdMmYyyy(beklenenTarih)}` : '',
      ),
    );
  if (one.faturaNo) lines.push(`Fatura: ${one.faturaNo}`);
  if (one.iptalSebep) lines.push(`İptal: ${one.iptalSebep}`);
  if (one.eksikKapandi) lines.push(`${after('Eksik gelenler beklenmeden kapatıldı', one.kapatanAd)}.`);
  return lines;
}

/** One delivery: when and who, then what came, then what he noted. */
export function goodsReceiptEntryText(
  { tarih, alanAd, satirlar, not }: GoodsReceiptEntry,
  { kalemler }: PurchaseRecord,
): string {
  const rows = satirlar.map(({ ad, gelen, hasarli }, index) => {
    const unit = kalemler[index]?.birim ?? 'adet';
    const parts = [
      gelen > 0 ? `${formatQuantityAndUnit(gelen, unit)} sağlam` : '',
      hasarli > 0 ? `${formatQuantityAndUnit(hasarli, unit)} hasarlı` : '',
    ].filter(isNotBlank);
    return parts.length > 0 ? `${ad}: ${parts.join(' · ')}` : '';
  });
  const when = tarih ? formatDayMonthTime(tarih) : '';
  return [joinNonBlankWithDot([when, alanAd]), ...rows, not && `Not: ${not}`].filter(isNotBlank).join('\n');
}
