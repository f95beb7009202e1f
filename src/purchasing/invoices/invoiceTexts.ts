import type { StatusTone } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { PurchaseRecord } from '#/model/purchase';
import type { InvoiceShortfallLine, PurchaseInvoiceRecord } from '#/model/purchaseInvoice';

const isReceived = ({ durum }: PurchaseInvoiceRecord) => durum === 'alindi';

export function invoiceState(invoice: PurchaseInvoiceRecord): { label: string; tone: StatusTone } {
  if (!isReceived(invoice)) return { label: 'Mal bekleniyor', tone: 'uyari' };
  return invoice.eksikler.length > 0
    ? { label: 'Eksik geldi', tone: 'uyari' }
    : { label: 'Mal alındı', tone: 'tamam' };
}

export const invoiceShortfallText = ({ ad, birim, eksik }: InvoiceShortfallLine) =>
  `${ad}: ${formatQuantityWithUnit(birim.trim() || 'adet', eksik)} eksik`;

function shortfallSummary({ eksikler, eksikTutar }: PurchaseInvoiceRecord): string {
  const more = eksikler.length > 2 ? '…' : '';
  const worth = eksikTutar > 0 ? `${formatLira(eksikTutar)} mal gelmedi` : '';
  return joinNonBlankWithDot([eksikler.slice(0, 2).map(invoiceShortfallText).join(', '), more, worth]);
}

function orderDifferenceSummary({ siparisFarklari }: PurchaseInvoiceRecord): string {
  const others = siparisFarklari.length - 2;
  return joinNonBlankWithDot([siparisFarklari.slice(0, 2).join('; '), others > 0 ? `+${others} fark` : '']);
}

/** What came broken, and what was noted at the door. */
export const purchaseReceiptDamageLines = ({ kabuller, kalemler }: PurchaseRecord): string[] =>
  kabuller.flatMap(({ satirlar, not }) => [
    ...satirlar.flatMap(({ ad, hasarli }, index) =>
      hasarli > 0
        ? [`${ad}: ${formatQuantityWithUnit(kalemler[index]?.birim ?? 'adet', hasarli)} hasarlı`]
        : [],
    ),
    ...(not ? [`Not: ${not}`] : []),
  ]);

/** Everything worth knowing before it is paid. `order` only where a depot receives the goods. */
export function invoiceRowText(invoice: PurchaseInvoiceRecord, order: PurchaseRecord | undefined): string {
  const { tarih, faturaNo, kalemler, alanAd, eksikler, kabulNotu } = invoice;
  return joinNonBlankWithDot([
    formatDateLong(tarih),
    faturaNo && `no ${faturaNo}`,
    `${kalemler.length} kalem`,
    isReceived(invoice) && alanAd ? `teslim alan ${alanAd}` : '',
    order?.eksikKapandi && order.kapatanAd ? `eksikle kapatan ${order.kapatanAd}` : '',
    isReceived(invoice) && eksikler.length > 0 ? shortfallSummary(invoice) : '',
    orderDifferenceSummary(invoice),
    ...(order ? purchaseReceiptDamageLines(order).slice(0, 3) : []),
    kabulNotu,
  ]);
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

export const invoiceFileKindLabel = (path: string) =>
  fileKinds[path.slice(path.lastIndexOf('.') + 1).toLowerCase()] ?? 'dosya';
