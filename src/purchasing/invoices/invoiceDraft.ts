import { daysBetween } from '#/kit/text/calendar';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { awaitsInvoice } from '#/model/billedOrder';
import { isPurchaseOrderOpen, type PurchaseLine, type PurchaseRecord } from '#/model/purchase';
import { billedOf, type PurchaseInvoiceRecord, type StockLineRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';
import type { SupplierRecord } from '#/model/supplier';
import {
  findDuplicateInvoice,
  foldNameKey,
  matchesReadWholesaler,
} from '#/purchasing/invoices/earlierInvoice';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';

export const paymentMethods = ['Nakit', 'Havale', 'Kart'] as const;
export type PaymentMethod = (typeof paymentMethods)[number];

/** An invoice in the editor. */
export interface InvoiceDraft {
  /** "" for a wholesaler who isn't recorded yet; his name is typed then. */
  supplierId: string;
  newSupplier: string;
  /** The order that it belongs to, or "". */
  orderId: string;
  /** Products that go on costing what the order said, though the invoice asks another price. */
  keptCosts: readonly string[];
  number: string;
  date: Date;
  /** Only asked of what is bought on account. */
  dueDate: Date | null;
  /** Null is on account. */
  method: PaymentMethod | null;
  lines: readonly StockLineRecord[];
  /** As printed, and read from the file; "" and 0 when it says nothing. */
  seller: string;
  taxNumber: string;
  printedTotal: number;
  printedVat: number;
  /** What the lines came to when they were read. */
  readTotal: number;
  /** Where the server keeps the file. */
  file: string;
}

export const newInvoiceDraft = (supplierId: string, now: Date): InvoiceDraft => ({
  supplierId,
  newSupplier: '',
  orderId: '',
  keptCosts: [],
  number: '',
  date: now,
  dueDate: null,
  method: null,
  lines: [],
  seller: '',
  taxNumber: '',
  printedTotal: 0,
  printedVat: 0,
  readTotal: 0,
  file: '',
});

/** What the business knows already, against which an invoice is held. */
export interface InvoiceContext {
  cards: readonly StockCardRecord[];
  suppliers: readonly SupplierRecord[];
  earlier: readonly PurchaseInvoiceRecord[];
  /** Those that can take an invoice, the newest first. */
  orders: readonly PurchaseRecord[];
}

export const hasUnsavedInvoiceInput = ({ lines, number }: InvoiceDraft) =>
  lines.length > 0 || number.trim() !== '';

/** Ordered, and not billed altogether. Of an order whose invoices are too old for the list nothing is awaited. */
export function takesInvoice(order: PurchaseRecord, invoices: readonly PurchaseInvoiceRecord[]): boolean {
  const { id, siparisNo, faturaNo, faturaId, durum } = order;
  if (siparisNo === '' || !['siparis', 'kismen', 'tamam'].includes(durum)) return false;
  const own = invoices.filter((one) => one.siparisId === id && !one.iptal);
  return own.length === 0 ? faturaNo + faturaId === '' : awaitsInvoice(order, own);
}

export const linkToOrder = (draft: InvoiceDraft, orderId: string): InvoiceDraft => ({
  ...draft,
  orderId,
  keptCosts: [],
});

/** An order and the prices agreed in it belong to one wholesaler. */
export const chooseSupplier = (draft: InvoiceDraft, supplierId: string): InvoiceDraft =>
  supplierId === draft.supplierId
    ? draft
    : { ...linkToOrder(draft, ''), supplierId, newSupplier: draft.newSupplier || draft.seller };

/** Who sent it. A new wholesaler has no id yet; undefined while nobody is named. A known name is typed in many ways. */
export function supplierOfDraft(
  { supplierId, newSupplier, taxNumber }: InvoiceDraft,
  { suppliers }: Pick<InvoiceContext, 'suppliers'>,
): SupplierRecord | undefined {
  const ad = newSupplier.trim();
  const key = foldNameKey(ad);
  const known =
    suppliers.find(({ id }) => id === supplierId) ??
    suppliers.find((one) => key !== '' && foldNameKey(one.ad) === key);
  if (known) return known;
  return ad ? { id: '', ad, tel: '', not: '', adres: '', vkn: taxNumber } : undefined;
}

/** Why the debt may land in the wrong account: the file names another sender. "" when it names the same, or none. */
export function otherSellerText(draft: InvoiceDraft, context: Pick<InvoiceContext, 'suppliers'>): string {
  const { seller, taxNumber } = draft;
  const supplier = supplierOfDraft(draft, context);
  const isSame = !supplier?.id || matchesReadWholesaler(supplier, seller, taxNumber);
  if (isSame || seller + taxNumber === '') return '';
  const name = [seller, taxNumber && `vergi no ${taxNumber}`].filter(Boolean).join(', ');
  return `Dosyada faturayı kesen başka görünüyor: ${name}.`;
}

/** The name in the file, where the chosen wholesaler goes by another one: he may be the wrong one all the same. */
export function nameInFile(draft: InvoiceDraft, context: Pick<InvoiceContext, 'suppliers'>): string {
  const supplier = supplierOfDraft(draft, context);
  return supplier && foldNameKey(supplier.ad) !== foldNameKey(draft.seller) ? draft.seller : '';
}

export const linkedOrder = (draft: InvoiceDraft, { orders }: Pick<InvoiceContext, 'orders'>) =>
  orders.find(({ id, tedarikciId }) => id === draft.orderId && tedarikciId === draft.supplierId);

export function findDuplicateInvoiceInEditor(draft: InvoiceDraft, context: InvoiceContext) {
  const { id = '', ad = '', vkn = '' } = supplierOfDraft(draft, context) ?? {};
  const sender = { id, ad, vkn: vkn || draft.taxNumber };
  return findDuplicateInvoice(context.earlier, context.suppliers, draft, sender);
}

/**
 * The newest order of this wholesaler that one of the billed goods may have come with, or may yet come with. It is
 * only asked about: a wrong link would keep new goods out of the stock.
 */
export function likelyOrder(
  { lines }: Pick<InvoiceDraft, 'lines'>,
  supplierId: string,
  { orders }: Pick<InvoiceContext, 'orders'>,
  now: Date,
): { order: PurchaseRecord; ordered: PurchaseLine } | undefined {
  const billed = new Set(lines.filter(({ miktar }) => miktar > 0).map(({ stokId }) => stokId));
  for (const order of orders) {
    const cameLately = order.kabuller.some(({ tarih }) => tarih && daysBetween(now, tarih) <= 30);
    if (order.tedarikciId !== supplierId || !(isPurchaseOrderOpen(order) || cameLately)) continue;
    const ordered = order.kalemler.find(({ stokId }) => stokId !== '' && billed.has(stokId));
    if (ordered) return { order, ordered };
  }
  return undefined;
}

/** Where the invoice asks another price than the linked order did. No price differs from none. */
export function priceUnlikeOrder(
  line: StockLineRecord,
  draft: InvoiceDraft,
  context: Pick<InvoiceContext, 'orders'>,
): { price: number; orderPrice: number } | undefined {
  if (!line.stokId) return undefined;
  // Ordered by the box, and counted by the piece since: those prices tell nothing of each other.
  const ordered = linkedOrder(draft, context)?.kalemler.find(
    ({ stokId, birim }) => stokId === line.stokId && birim === line.birim,
  );
  const orderPrice = ordered?.birimFiyat ?? 0;
  const price = roundAwayFromZero(billedOf(draft.lines, line).price);
  return orderPrice > 0 && price > 0 && orderPrice !== price ? { price, orderPrice } : undefined;
}

/** Whether the goods cost what the invoice asks, and no longer what the order said. */
export const correctsCost = (
  line: StockLineRecord,
  draft: InvoiceDraft,
  context: Pick<InvoiceContext, 'orders'>,
) => priceUnlikeOrder(line, draft, context) !== undefined && !draft.keptCosts.includes(line.stokId!);

/**
 * What the invoice itself asks for, as long as its lines are those that were read: part of the VAT may be withheld,
 * and lines are whole lira.
 */
export function owedForInvoice({ printedTotal, readTotal, lines }: InvoiceDraft): number {
  const { grand } = invoiceSums(lines);
  return printedTotal > 0 && grand === readTotal ? printedTotal : grand;
}

interface TotalCheck {
  totalDiffers: boolean;
  vatDiffers: boolean;
}

/** Whether the lines come to what the invoice itself says. Rounding explains half a lira a line, and always one. */
export function checkPrintedTotals(draft: InvoiceDraft): TotalCheck {
  const { vat, grand } = invoiceSums(draft.lines);
  const differs = (printed: number, computed: number) =>
    printed > 0 && Math.abs(printed - computed) > Math.max(draft.lines.length / 2, 1);
  return {
    totalDiffers: differs(draft.printedTotal, grand),
    vatDiffers: differs(draft.printedVat, vat),
  };
}
