/*
 * Puts purchase invoices and the receipts of their orders into short Turkish texts: a state with
 * its tone, a row with its warnings, and a label for the attached file. invoiceRowTexts gathers
 * most of it, taking shortfalls and differences from the invoice, and damage and notes from the
 * order's receipts. Long lists are cut to two or three entries so that a row stays short. Nothing
 * is changed or stored here.
 */
import type { StatusTone } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { cancellationLine } from '#/model/cancellation';
import type { GoodsReceiptEntry, PurchaseRecord } from '#/model/purchase';
import type { InvoiceShortfallLine, PurchaseInvoiceRecord } from '#/model/purchaseInvoice';

export const isReceived = ({ durum }: PurchaseInvoiceRecord) => durum === 'alindi';

/**
 * The order of the checks matters: a cancelled invoice shows as cancelled even if goods came or
 * are missing, and shortfalls count only once the goods are received.
 */
export function invoiceState(invoice: PurchaseInvoiceRecord): { label: string; tone: StatusTone } {
  if (invoice.iptal) return { label: 'İptal', tone: 'sonuk' };
  if (!isReceived(invoice)) return { label: 'Mal bekleniyor', tone: 'uyari' };
  return invoice.eksikler.length > 0
    ? { label: 'Eksik geldi', tone: 'uyari' }
    : { label: 'Mal alındı', tone: 'tamam' };
}

/**
 * A blank unit is written as "adet".
 */
export const invoiceShortfallText = ({ ad, birim, eksik }: InvoiceShortfallLine) =>
  `${ad}: ${formatQuantityWithUnit(birim.trim() || 'adet', eksik)} eksik`;

/**
 * With three products missing, two are named and "…" stands for the third; the worth is still that
 * of the whole invoice.
 */
function shortfallSummary({ eksikler, eksikTutar }: PurchaseInvoiceRecord): string {
  const more = eksikler.length > 2 ? '…' : '';
  const worth = eksikTutar > 0 ? `${formatLira(eksikTutar)} mal gelmedi` : '';
  return joinNonBlankWithDot([eksikler.slice(0, 2).map(invoiceShortfallText).join(', '), more, worth]);
}

/** Without what is missing: the shortfalls say that already. */
function orderDifferenceSummary({ siparisFarklari, eksikler }: PurchaseInvoiceRecord): string {
  // Shortfalls are recognised by how the sentence begins, "name: gelen ". That wording must stay
  // the same where the sentences are made, or a missing product is told twice.
  const different = siparisFarklari.filter(
    (sentence) => !eksikler.some(({ ad }) => sentence.startsWith(`${ad}: gelen `)),
  );
  // Five differences give two sentences and "+3 fark"; with two or fewer nothing is added.
  const others = different.length - 2;
  return joinNonBlankWithDot([different.slice(0, 2).join('; '), others > 0 ? `+${others} fark` : '']);
}

/**
 * A receipt's line has no unit of its own here: it is taken from the order's line at the same
 * position, so both lists must keep the same order. Without such a line it is "adet".
 */
const damageOf = ({ satirlar }: GoodsReceiptEntry, { kalemler }: PurchaseRecord): string[] =>
  satirlar.flatMap(({ ad, hasarli }, index) =>
    hasarli > 0
      ? [`${ad}: ${formatQuantityWithUnit(kalemler[index]?.birim ?? 'adet', hasarli)} hasarlı`]
      : [],
  );
const noteOf = ({ not }: GoodsReceiptEntry): string[] => (not ? [`Not: ${not}`] : []);

/** What came broken, and what was noted at the door. */
export const purchaseReceiptDamageLines = (order: PurchaseRecord): string[] =>
  order.kabuller.flatMap((receipt) => [...damageOf(receipt, order), ...noteOf(receipt)]);

interface InvoiceRowTexts {
  text: string;
  /** What is missing, otherwise than ordered, or damaged: each on a line of its own. */
  wrong: string[];
}

/** Everything worth knowing before it is paid. `order` only where a depot receives the goods. */
export function invoiceRowTexts(
  invoice: PurchaseInvoiceRecord,
  order: PurchaseRecord | undefined,
): InvoiceRowTexts {
  const { tarih, faturaNo, kalemler, alanAd, eksikler, kabulNotu, iptal } = invoice;
  // A cancelled invoice returns early with no warnings, whatever was missing or damaged.
  if (iptal) {
    const text = joinNonBlankWithDot([formatDateLong(tarih), faturaNo && `no ${faturaNo}`]);
    return { text: `${text} · ${cancellationLine(iptal)}`, wrong: [] };
  }
  const text = joinNonBlankWithDot([
    formatDateLong(tarih),
    faturaNo && `no ${faturaNo}`,
    `${kalemler.length} kalem`,
    isReceived(invoice) && alanAd ? `teslim alan ${alanAd}` : '',
    order?.eksikKapandi && order.kapatanAd ? `eksikle kapatan ${order.kapatanAd}` : '',
    ...(order?.kabuller.flatMap(noteOf).slice(0, 3) ?? []),
    kabulNotu,
  ]);
  // Gathered over all receipts of the order, so the limit of three below holds for them together,
  // not for each delivery.
  const damage = order?.kabuller.flatMap((receipt) => damageOf(receipt, order)) ?? [];
  const wrong = [
    isReceived(invoice) && eksikler.length > 0 ? shortfallSummary(invoice) : '',
    orderDifferenceSummary(invoice),
    damage.slice(0, 3).join(', '),
  ];
  // Parts with nothing to tell are blank and would otherwise show as empty lines.
  return { text, wrong: wrong.filter(isNotBlank) };
}

const fileKinds: Record<string, string> = {
  xml: 'e-Fatura XML',
  pdf: 'PDF',
  jpg: 'fotoğraf',
  jpeg: 'fotoğraf',
  png: 'fotoğraf',
  heic: 'fotoğraf',
  webp: 'fotoğraf',
};

/**
 * "Fatura.PDF" gives "PDF", since the ending is lowered before the lookup. Without a dot the whole
 * path is looked up, which normally ends in "dosya".
 */
export const invoiceFileKindLabel = (path: string) =>
  fileKinds[path.slice(path.lastIndexOf('.') + 1).toLowerCase()] ?? 'dosya';
