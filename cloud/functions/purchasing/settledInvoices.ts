import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundAwayFromZero } from '#/kit/text/numbers';
import { compareByDateAscending } from '#/kit/text/order';
import { billedTogether, orderedLine } from '#/model/billedOrder';
import { isSameMaterialLine, leastQuantity, onceEach } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import type { PurchaseLine } from '#/model/purchase';
import { billedOf, type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import type { Write } from '#/model/writes';
import { logSteps } from '#cloud/functions/log/logSteps';
import type { Step } from '#cloud/functions/log/step';
import { type BilledOrder, leftForInvoice } from '#cloud/functions/purchasing/billedOrder';
import { type Arrival, countedGoods, shortfallFields } from '#cloud/functions/purchasing/goodsReceived';
import type { Reader } from '#cloud/functions/reader';
import type { DocumentEvent } from '#cloud/functions/trigger';

/** Names the request by which the depot takes in what an order's invoice bills and the order doesn't know. */
export const requestOfUnordered = (invoiceId: string) => `siparissiz_${invoiceId}`;

type Unordered = Pick<
  MaterialRequestRecord,
  'durum' | 'kalemler' | 'alinan' | 'teslimEdenAd' | 'teslimTarih'
>;

/** The invoice that was just entered, and the request that goes to the depot with it. */
interface Newcomer {
  id: string;
  unordered: Unordered | undefined;
}

/** What the invoices of an order learn from what came, worked out anew from what is stored. */
export async function settleInvoices(
  billed: BilledOrder,
  event: DocumentEvent,
  read: Reader,
  now: Date,
  newcomer?: Newcomer,
): Promise<Write[]> {
  const root = `users/${event.business}`;
  const writes: Write[] = [];
  const steps: Step[] = [];
  for (const invoice of billed.invoices) {
    const isNew = invoice.id === newcomer?.id;
    const unordered = isNew ? newcomer.unordered : await readUnordered(invoice, billed, root, read);
    const differences = orderDifferences(invoice, billed);
    const settled = {
      ...invoice,
      siparisFarklari: differences.map((one) => one.sentence),
      ...stateOf(invoice, billed, unordered, now),
    };
    const update = {
      ...purchaseInvoice.edited(invoice, settled),
      ...(isNew && purchaseInvoice.changes(settled, 'siparisFarklari')),
    };
    if (Object.keys(update).length === 0) continue;
    writes.push({ path: `${root}/alisFaturalari/${invoice.id}`, update });

    // What the owner may want to look into: prices once the invoice comes, quantities once its goods are here.
    const hasJustArrived = !invoice.alinmaTarihi && settled.alinmaTarihi !== null;
    for (const { product, toTeam, isOfQuantity } of differences) {
      if (!(isOfQuantity ? hasJustArrived : isNew)) continue;
      const yazi = `${billed.order.siparisNo}: ${product} · ${toTeam}`;
      steps.push({ olay: 'satinalma.fark', tur: 'toptanci', yazi });
    }
  }
  // The same event has a line of its own in the log.
  const cause = { ...event, id: `${event.id}_fatura` };
  return [...writes, ...(await logSteps(event.business, cause, steps, read, now))];
}

const readUnordered = async (
  { id, kalemler }: PurchaseInvoiceRecord,
  { order }: BilledOrder,
  root: string,
  read: Reader,
) =>
  kalemler.every((line) => orderedLine(order, line))
    ? undefined
    : read.record(materialRequest, `${root}/malzemeTalepleri/${requestOfUnordered(id)}`);

function arrivalOf(invoice: PurchaseInvoiceRecord, billed: BilledOrder, ordered: PurchaseLine): Arrival {
  const { ad, birim, stokId } = ordered;
  const expected = billedOf(invoice.kalemler, ordered).quantity;
  const left = leftForInvoice(billed, invoice, ordered);
  const last = billed.invoices.findLast(({ kalemler }) =>
    kalemler.some((line) => isSameMaterialLine(line, ordered)),
  );
  // More than was billed is too much only when no further invoice is to come.
  const isTooMuch = last?.id === invoice.id && billedTogether(billed.invoices, ordered) >= ordered.miktar;
  return { ad, birim, stokId, expected, arrived: isTooMuch ? left : Math.min(left, expected) };
}

const orderedArrivals = (invoice: PurchaseInvoiceRecord, billed: BilledOrder): Arrival[] =>
  onceEach(invoice.kalemler).flatMap((line) => {
    const ordered = orderedLine(billed.order, line);
    return ordered ? [arrivalOf(invoice, billed, ordered)] : [];
  });

/** Goods are here when those of the order and those beside it are, or nothing more is awaited. */
function stateOf(
  invoice: PurchaseInvoiceRecord,
  billed: BilledOrder,
  unordered: Unordered | undefined,
  now: Date,
): Partial<PurchaseInvoiceRecord> {
  const { durum, kabuller } = billed.order;
  const arrivals = orderedArrivals(invoice, billed);
  const isShort = arrivals.some(({ expected, arrived }) => expected - arrived > leastQuantity);
  const isAtDepot = unordered?.durum === 'bekliyor' || unordered?.durum === 'hazir';
  if (!invoice.alinmaTarihi && ((isShort && durum !== 'tamam') || isAtDepot)) {
    return { durum: 'mal-bekliyor' };
  }
  const counted = unordered?.durum === 'teslim' ? unordered : undefined;
  const receipts = [
    ...kabuller,
    ...(counted ? [{ tarih: counted.teslimTarih, alanAd: counted.teslimEdenAd }] : []),
  ];
  const last = receipts.sort(compareByDateAscending).at(-1);
  return {
    durum: 'alindi',
    ...(!invoice.alinmaTarihi && { alanAd: last?.alanAd ?? '', alinmaTarihi: last?.tarih ?? now }),
    ...shortfallFields(invoice, [...arrivals, ...(counted ? countedGoods(counted) : [])]),
  };
}

/** `toTeam` tells no purchase price: it goes into the log. */
interface Difference {
  product: string;
  sentence: string;
  toTeam: string;
  /** May still change as long as goods are awaited. */
  isOfQuantity?: boolean;
}

function orderDifferences(invoice: PurchaseInvoiceRecord, billed: BilledOrder): Difference[] {
  const hasArrived =
    billed.order.durum === 'tamam' || orderedArrivals(invoice, billed).some(({ arrived }) => arrived > 0);
  return onceEach(invoice.kalemler).flatMap((line): Difference[] => {
    const ordered = orderedLine(billed.order, line);
    if (!ordered) {
      return [
        { product: line.ad, sentence: `${line.ad} siparişte yok`, toTeam: 'faturada var, siparişte yok' },
      ];
    }
    const { ad: product, birim, birimFiyat } = ordered;
    const price = roundAwayFromZero(billedOf(invoice.kalemler, line).price);
    const differences: Difference[] = [];
    // Without an agreed price none differs.
    if (birimFiyat >= 1 && price !== birimFiyat) {
      const sentence = `${product}: siparişte ${formatLira(birimFiyat)}, faturada ${formatLira(price)}`;
      differences.push({ product, sentence, toTeam: 'faturadaki fiyat siparişten farklı' });
    }
    const { expected, arrived } = arrivalOf(invoice, billed, ordered);
    if (hasArrived && Math.abs(arrived - expected) > leastQuantity) {
      const quantity = (count: number) => formatQuantityWithUnit(birim, count);
      const toTeam = `gelen ${quantity(arrived)}, faturada ${quantity(expected)}`;
      differences.push({ product, sentence: `${product}: ${toTeam}`, toTeam, isOfQuantity: true });
    }
    return differences;
  });
}
