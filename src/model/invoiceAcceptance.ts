import { searchKey } from '#/kit/text/turkish';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import { newMaterialRequest } from '#/model/materialRequest';
import type { PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';

type Invoice = Pick<PurchaseInvoiceRecord, 'id' | 'faturaNo' | 'tedarikciAd' | 'giren' | 'kalemler'>;
type Card = Pick<StockCardRecord, 'id' | 'kartTuru'>;

/** "Kombi bedeli" is a boiler, "Montaj bedeli" is work. */
const serviceNames =
  /(\b(nakliye|kargo|navlun)\b|\b(vade|kur|fiyat) fark|(farki|hizmeti|masrafi|ucreti)$|\b(ambalaj|paketleme|devreye alma|hizmet|iscilik|montaj|servis) bedeli$)/;

/** Carriage, work and interest are billed and owed, but nobody can count them. */
export const isService = ({ ad, stokId }: Pick<MaterialLine, 'ad' | 'stokId'>, cards: readonly Card[] = []) =>
  cards.some(({ id, kartTuru }) => id === stokId && kartTuru === 'hizmet') ||
  serviceNames.test(searchKey(ad));

/** What of an invoice arrives at the door. What is billed below zero goes back. */
export const arrivingGoods = <Line extends Pick<MaterialLine, 'ad' | 'stokId' | 'miktar'>>(
  lines: readonly Line[],
  cards: readonly Card[],
) => lines.filter((line) => line.miktar >= 0 && !isService(line, cards));

/** The depot has to take in the goods of an invoice that come with no order; undefined where there are none. */
export function invoiceAcceptance(
  { id, faturaNo, tedarikciAd, giren, kalemler }: Invoice,
  cards: readonly Card[],
  now: Date,
) {
  const goods = arrivingGoods(kalemler, cards);
  if (goods.length === 0) return undefined;
  return newMaterialRequest(
    {
      tur: 'kabul',
      ad: `Mal kabul · ${tedarikciAd.trim()}`,
      adet: goods.length,
      durum: 'bekliyor',
      kalemler: goods.map(newMaterialLine),
      faturaId: id,
      faturaNo: faturaNo.trim(),
      tedarikciAd: tedarikciAd.trim(),
      gonderenAd: giren,
    },
    now,
  );
}
