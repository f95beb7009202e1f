import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { clockOf, isSameDay } from '#/kit/text/calendar';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { searchKey } from '#/kit/text/turkish';
import { cancellationMarkFields } from '#/model/cancellation';
import { invoiceAcceptance, isService } from '#/model/invoiceAcceptance';
import { materialRequestToMap } from '#/model/materialRequest';
import type { PurchaseRecord } from '#/model/purchase';
import { billedOf, purchaseInvoice, type StockLineRecord } from '#/model/purchaseInvoice';
import { type StockCardRecord, stockCard, stockCardToMapForWrite } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import { type SupplierRecord, supplier as supplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import { usualVatRate } from '#/model/vat';
import { type Fields, serverTime, type Write } from '#/model/writes';
import { electronicNumber, foldNameKey, normalizeInvoiceNumber } from '#/purchasing/invoices/earlierInvoice';
import { goodsStillToCome } from '#/purchasing/invoices/enteredByHand';
import { correctsCost, type InvoiceDraft, owedForInvoice } from '#/purchasing/invoices/invoiceDraft';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';
import { stockCardCodeUpdates } from '#/purchasing/invoices/stockCardCodeUpdates';
import { supplierMovementWrites } from '#/purchasing/wholesalers/supplierMovementWrites';

export interface InvoiceBooking {
  draft: InvoiceDraft;
  /** Without an id he is recorded with the invoice. */
  supplier: SupplierRecord;
  order: PurchaseRecord | undefined;
  /** All that are recorded. */
  suppliers: readonly SupplierRecord[];
  /** All cards, also those put away: a code stands on one of them only. */
  cards: readonly StockCardRecord[];
  /** The person was told that it seems to be there already. */
  isSecond: boolean;
  /** Some of its goods were put into the stock by hand before. */
  inStock?: readonly StockMovementRecord[];
  /** Its debt was typed into the wholesaler's account before. */
  replaced?: SupplierMovement | null;
  now: Date;
}

/** Everything that an invoice changes, or nothing of it. The goods themselves arrive by another road. */
export function purchaseInvoiceWrites(repository: DataRepository, booking: InvoiceBooking): Write[] {
  const { draft, order, inStock = [], replaced, now } = booking;
  const supplier = { ...booking.supplier, id: booking.supplier.id || newId() };
  const invoiceId = (!booking.isSecond && idOfInvoice(booking)) || newId();
  const { lines, writes: cardWrites } = bookLines(repository, { ...booking, supplier });
  const { vat: kdvToplam, grand: genelToplam } = invoiceSums(draft.lines);

  const written = {
    tedarikciId: supplier.id,
    tedarikciAd: supplier.ad,
    faturaNo: draft.number,
    tarih: draft.date,
    kalemler: lines,
    kdvToplam,
    genelToplam,
    dosya: draft.file,
    giren: repository.actorName,
  };
  const arriving = { ...written, id: invoiceId, kalemler: goodsStillToCome(lines, inStock) };
  const acceptance = order ? undefined : invoiceAcceptance(arriving, booking.cards, now);
  const requestId = acceptance ? newId() : '';
  const isAwaited = order ? order.durum !== 'tamam' : acceptance !== undefined;
  const invoice: Fields = {
    ...purchaseInvoice.changes(written, ...(Object.keys(written) as (keyof typeof written)[])),
    durum: isAwaited ? 'mal-bekliyor' : 'alindi',
    talepId: requestId,
    ...(order && { siparisId: order.id }),
    olusturma: serverTime,
  };

  return [
    ...supplierWrites(repository, booking, supplier),
    ...cardWrites,
    { path: repository.path('alisFaturalari', invoiceId), set: invoice },
    ...accountWrites(repository, supplier, booking, invoiceId),
    ...(replaced
      ? [
          {
            path: repository.path('tedarikciHareketleri', replaced.id),
            update: cancellationMarkFields('Faturası girildi', repository.actorName),
          },
        ]
      : []),
    ...(acceptance ? [acceptanceWrite(repository, requestId, acceptance)] : []),
  ];
}

/**
 * The same invoice has the same id on every phone, and the access rules let none be written over. So of two people
 * who book it at once, or out of reach of each other, only one succeeds. "" without a number. One of them may have typed
 * a new wholesaler's short name: an electronic number and its sum are the same for both.
 */
function idOfInvoice({ draft, supplier }: Pick<InvoiceBooking, 'draft' | 'supplier'>): string {
  const number = normalizeInvoiceNumber(draft.number);
  if (!number) return '';
  const ofNewcomer = electronicNumber.test(number)
    ? invoiceSums(draft.lines).grand
    : foldNameKey(supplier.ad);
  const sender = supplier.id || ofNewcomer;
  const id = [sender, number, clockOf(draft.date).year].map((part) => plainKey(String(part))).join('_');
  return id.length <= 200 ? id : '';
}
const plainKey = (text: string) =>
  text.replace(/[^A-Za-z0-9]/g, (character) => `-${character.charCodeAt(0).toString(36)}-`);

/** A tax number belongs to whoever was chosen last for it: one slip would else give him all of another's invoices. */
function supplierWrites(
  repository: DataRepository,
  { supplier: known, suppliers, draft }: InvoiceBooking,
  supplier: SupplierRecord,
): Write[] {
  const pathOf = ({ id }: SupplierRecord) => repository.path('tedarikciler', id);
  const vkn = draft.taxNumber;
  const isNew = !known.id;
  const learns = vkn !== '' && (isNew || !known.vkn);
  const others = learns ? suppliers.filter((one) => one.id !== known.id && one.vkn === vkn) : [];
  return [
    ...(isNew ? [{ path: pathOf(supplier), set: supplierRecord.whole(supplier) }] : []),
    ...(learns && !isNew ? [{ path: pathOf(supplier), update: { vkn } }] : []),
    ...others.map((one) => ({ path: pathOf(one), update: supplierRecord.changes({ vkn: '' }, 'vkn') })),
  ];
}

/** Wholesalers often print a line for each piece, and one more for what is free: these get one new card together. */
export const newCardKey = ({ ad, birim, kod, barkod }: StockLineRecord) =>
  JSON.stringify([searchKey(ad), birim, kod.trim(), barkod.trim()]);

/** What has no card opens one; each card learns its price and codes. Quantities stay as they are. */
function bookLines(repository: DataRepository, { draft, supplier, order, cards, now }: InvoiceBooking) {
  const orders = order ? [order] : [];
  const opened = new Map<string, StockCardRecord>();
  const lines = draft.lines.map((line): StockLineRecord => {
    if (line.stokId) return { ...line, maliyetDuzelt: correctsCost(line, draft, { orders }) };
    const key = newCardKey(line);
    const card = opened.get(key) ?? newCard(line, supplier.id, repository.actorName, now);
    opened.set(key, card);
    return { ...line, stokId: card.id };
  });

  const learning = { cards, supplierId: supplier.id, given: new Set<string>() };
  // A business gets its VAT back; who works alone pays it with the goods.
  const withVat = !repository.isBusinessAccount;
  const priceOf = (line: StockLineRecord) => roundAwayFromZero(billedOf(lines, line, { withVat }).price);
  const pathOf = (collection: 'stok' | 'stokMaliyetleri', line: StockLineRecord) =>
    repository.path(collection, line.stokId!);
  const writes: Write[] = [];

  for (const line of draft.lines.filter(({ stokId }) => stokId)) {
    const price = priceOf(line);
    if (price > 0) writes.push({ path: pathOf('stokMaliyetleri', line), merge: { alisFiyati: price } });
    const card = cards.find(({ id }) => id === line.stokId);
    const codes = card ? stockCardCodeUpdates(line, card, learning) : {};
    if (Object.keys(codes).length > 0) writes.push({ path: pathOf('stok', line), update: codes });
  }
  for (const newcomer of opened.values()) {
    const line = lines.find(({ stokId }) => stokId === newcomer.id)!;
    const card = { ...newcomer, ...stockCardCodeUpdates(line, undefined, learning) };
    const set = stockCardToMapForWrite(card, repository.business.stokFiyatTasindi);
    writes.push({ path: pathOf('stok', line), set });
    const costs = { alisFiyati: priceOf(line), paketFiyati: 0 };
    if (costs.alisFiyati > 0) writes.push({ path: pathOf('stokMaliyetleri', line), set: costs });
  }
  return { lines, writes };
}

const newCard = (
  { ad, birim, kdvOrani }: StockLineRecord,
  tedarikciId: string,
  isteyen: string,
  now: Date,
): StockCardRecord => ({
  ...stockCard.read(newId(), {}, now),
  ad,
  birim,
  kartTuru: isService({ ad, stokId: null }) ? 'hizmet' : 'ticari',
  kdv: [0, 1, 10, 20].includes(kdvOrani) ? kdvOrani : usualVatRate,
  tedarikciId,
  kaynak: 'fatura',
  isteyen,
});

/**
 * The business owes the wholesaler what he asks for; paid at once, both stand in his account. A day of an invoice is
 * its midnight: what is paid today is paid now, or a count of this morning would have seen the money gone.
 */
function accountWrites(
  repository: DataRepository,
  supplier: SupplierRecord,
  { draft, now }: InvoiceBooking,
  faturaId: string,
): Write[] {
  const { number, date, dueDate, method } = draft;
  const tarih = isSameDay(date, now) ? now : date;
  const tutar = owedForInvoice(draft);
  const name = `Fatura ${number.trim()}`.trimEnd();
  const bought = supplierMovementWrites(repository, supplier, {
    tur: 'alis',
    tutar,
    aciklama: number.trim() ? name : 'Alış faturası',
    tarih,
    vade: method ? null : dueDate,
    faturaId,
    now,
  });
  if (!method || tutar <= 0) return bought;
  const aciklama = `${name} · peşin (${method})`;
  return [
    ...bought,
    ...supplierMovementWrites(repository, supplier, {
      tur: 'odeme',
      tutar,
      aciklama,
      tarih,
      vade: null,
      now,
    }),
  ];
}

/** The depot takes the goods in; who works alone has them in his hands. The server then raises the stock. */
function acceptanceWrite(
  repository: DataRepository,
  requestId: string,
  request: NonNullable<ReturnType<typeof invoiceAcceptance>>,
): Write {
  const path = repository.path('malzemeTalepleri', requestId);
  if (repository.isBusinessAccount) return { path, set: materialRequestToMap(request) };
  const set = materialRequestToMap({ ...request, durum: 'teslim' });
  return { path, set: { ...set, teslimEdenAd: request.gonderenAd, teslimTarih: serverTime } };
}
