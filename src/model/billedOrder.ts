import { sumOf } from '#/kit/text/numbers';
import { isSameMaterialLine, leastQuantity } from '#/model/materialLine';
import type { PurchaseLine, PurchaseRecord } from '#/model/purchase';
import { billedOf, type PurchaseInvoiceRecord, type StockLineRecord } from '#/model/purchaseInvoice';

type Invoice = Pick<PurchaseInvoiceRecord, 'kalemler'>;

export const orderedLine = ({ kalemler }: Pick<PurchaseRecord, 'kalemler'>, line: StockLineRecord) =>
  kalemler.find((one) => one.stokId !== '' && isSameMaterialLine(one, line));

export const billedTogether = (invoices: readonly Invoice[], line: PurchaseLine) =>
  sumOf(invoices, ({ kalemler }) => billedOf(kalemler, line).quantity);

/**
 * Wholesalers deliver what they have and bill each delivery: an order takes invoices until they cover it. Of one
 * that is closed, what never came needs none.
 */
export const awaitsInvoice = ({ durum, kalemler }: PurchaseRecord, invoices: readonly Invoice[]) =>
  invoices.length === 0 ||
  kalemler.some((line) => {
    const toBill = durum === 'tamam' ? line.gelen : Math.max(line.miktar, line.gelen);
    return toBill - billedTogether(invoices, line) > leastQuantity;
  });
