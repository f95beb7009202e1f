import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { leastQuantity, type MaterialLine, quantityOf } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequest, materialRequestLines } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation, isSupply } from '#/model/materialRequestState';
import { deliveryConfirmedFields } from '#/model/materialRequestSteps';
import { billedOf, purchaseInvoice } from '#/model/purchaseInvoice';
import { quote } from '#/model/quote';
import { text } from '#/model/record';
import { worksAsTechnician } from '#/model/rights';
import { isServiceCard } from '#/model/stockLevel';
import type { UserRecord } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { materialList } from '#cloud/functions/jobs/materialList';
import { soldWorkCosts } from '#cloud/functions/jobs/soldWorkCosts';
import { goodsWithAnother } from '#cloud/functions/material/goodsWithAnother';
import { holderOfRequest } from '#cloud/functions/material/holderOfRequest';
import { asFarAsThere, fetchWhatLacks, movedQuantity } from '#cloud/functions/material/lackingInVehicle';
import { loadedVehicle } from '#cloud/functions/material/loadedVehicle';
import {
  type Booked,
  expectedBookings,
  isConfirmedSupply,
  missingBookings,
  takenBack,
} from '#cloud/functions/material/requestBookings';
import { requestOfVisit } from '#cloud/functions/material/requestOfVisit';
import { reservationWrites } from '#cloud/functions/material/reservation';
import { handOverOf, isSameGoods } from '#cloud/functions/material/soldGoods';
import { usedAfterwards } from '#cloud/functions/material/usedAfterwards';
import { readBilledOrder } from '#cloud/functions/purchasing/billedOrder';
import { receivedInvoiceFields } from '#cloud/functions/purchasing/goodsReceived';
import { settleInvoices } from '#cloud/functions/purchasing/settledInvoices';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { type Cause, StockBook } from '#cloud/functions/stock/StockBook';
import { type DocumentEvent, trigger } from '#cloud/functions/trigger';

/** What the server remembers of a request: what it has booked for it, and whose vehicle it found. */
interface RequestBook {
  kayitlar: Booked[];
  tasiyici: string;
}

/**
 * Keeps stock, vehicles and reservations in step with the material requests. Each version of a request is
 * compared with what was booked for it, and only the difference moves: so an event may come twice, and a
 * correction or deletion finds its way back.
 */
export const followMaterialRequest = trigger({
  name: 'talepIzle',
  documents: 'users/{business}/malzemeTalepleri/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { business: uid, documentId: id, path } = event;
    const root = `users/${uid}`;
    const business = await readBusiness(uid, read);
    if (!business) return undefined;
    const fields = await read.document(path);
    const request = fields && materialRequest.read(id, fields, now);
    const last = request ?? (event.before && materialRequest.read(id, event.before, now));
    const visitPath = `${root}/randevular/${last?.randevuId}`;
    const visit = last?.randevuId ? await read.record(appointment, visitPath) : undefined;

    const bookings = await bookRequest(event, request, visit, business, read, now);
    const writes = [...bookings.writes, ...(await reservationWrites(id, request, root, read))];
    if (request) {
      if (visit) writes.push(...requestOfVisit(request, visit, root));
      writes.push(...(await loadedVehicle(request, root, read)));
      // Who has left, or is no technician any more, can't say what he received.
      const isFormer = request.ustaUid in business.ekip && !worksAsTechnician(business, request.ustaUid);
      if ((isFormer || isUsedUp(request)) && awaitsTechnicianConfirmation(request)) {
        writes.push({ path, update: deliveryConfirmedFields(now) });
      }
      writes.push(...(await deliveredSale(request, root, read, now)));
      const note = text.read(fields!.kabulNotu, now, fields!);
      writes.push(...(await receivedInvoice(event, request, note, read, now)));
    }
    // A depot without a connection says only now who got the goods; the visit may have gone to another since.
    const isGivenOut = last?.durum === 'teslim' && isSupply(last);
    if (visit && (isGivenOut || last?.tur === 'iade')) {
      const all = await read.records(materialRequest, `${root}/malzemeTalepleri`, (some) =>
        some.where('randevuId', '==', visit.id),
      );
      writes.push(...goodsWithAnother(visit, all, root));
      // Without a connection he hadn't heard that the job takes place after all.
      if (last.tur === 'iade') writes.push(...(await materialList(visit, all, '', root, read, now)));
    }
    // The visit may have been finished before the request says what it used.
    if (last?.durum === 'teslim' && visit?.durum === 'tamam') {
      writes.push(...(await soldWorkCosts(visit.teklifId, root, read, now)));
    }
    return writes.length > 0 ? { writes, messages: bookings.messages } : undefined;
  },
});

async function bookRequest(
  event: DocumentEvent,
  request: MaterialRequestRecord | undefined,
  visit: AppointmentRecord | undefined,
  business: UserRecord,
  read: Reader,
  now: Date,
) {
  const { documentId: id, path } = event;
  const root = `users/${business.id}`;
  const before = event.before && materialRequest.read(id, event.before, now);
  const last = request ?? before;
  const bookPath = `${root}/islenen/talep_${id}`;
  const book = (await read.document(bookPath)) as RequestBook | undefined;
  if (!last) return { writes: [], messages: [] };

  const holder = book?.tasiyici || (await holderOfRequest(last, root, read));
  // A request from before the server kept books: what it said until now has been booked.
  const done = book?.kayitlar ?? (before ? expectedBookings(before, holder, business.isletme) : []);
  const expected = request && expectedBookings(request, holder, business.isletme);
  // What was brought back is in the depot, whatever becomes of its visit.
  const isUndone = last.randevuId !== '' && last.tur !== 'iade';
  const missing = expected ? missingBookings(expected, done) : isUndone ? takenBack(done) : [];
  if (missing.length === 0) return { writes: [], messages: [] };

  const stock = new StockBook(business, read, now);
  const isFirst = done.length === 0;
  const warning = isFirst && request ? await shortages(request, stock) : '';
  const priceOf = await invoicePrices(last, business, read);
  for (const booking of expected ? missing : await asFarAsThere(missing, stock)) {
    const one = { ...booking, miktar: await movedQuantity(booking, stock) };
    if (one.miktar === 0) continue;
    const cause = causeOf(one, last, request === undefined);
    if (one.tur === 'alim') {
      const price = priceOf(one) || ((await stock.card(one.stokId))?.lastPrice ?? 0);
      if (one.miktar > 0) await stock.receive(one, one.miktar, price, cause);
      else await stock.giveBack(one, -one.miktar, price, cause);
    } else await stock.move(one, one.miktar, cause, one.yer || undefined);
    if (one.tur === 'sarf' && one.yer) {
      const driven = () => holderOfRequest({ ...last, tasiyici: '' }, root, read);
      await fetchWhatLacks(one, driven, stock, causeOf({ ...one, tur: 'aktarma' }, last, false));
    }
  }
  const { writes, messages } = stock.outcome();
  writes.push({ path: bookPath, set: { kayitlar: expected ?? [], tasiyici: holder } });
  if (request && isFirst && isConfirmedSupply(request)) {
    writes.push({ path, update: suppliedFields(request, holder, warning) });
    writes.push(...usedAfterwards(request, visit, root));
  }
  return { writes, messages };
}

/**
 * A colleague has fitted all of it: it was handed out, though who was to count it may have passed it on at the depot's
 * door and would never say that he has it.
 */
function isUsedUp(request: MaterialRequestRecord): boolean {
  const handedOut = materialRequestLines(request);
  const isUsed = (line: MaterialLine) =>
    quantityOf(line, request.kullanilan ?? []) > quantityOf(line, handedOut) - leastQuantity;
  return handedOut.length > 0 && handedOut.every(isUsed);
}

function suppliedFields({ ustaUid }: MaterialRequestRecord, holder: string, warning: string): Fields {
  // Without a technician nobody would ever confirm it.
  if (!holder) return { ustaOnay: 'onaylandi', stokUyari: warning };
  const isTeamVehicle = holder !== ustaUid;
  return { zimmeteYazildi: true, stokUyari: warning, ...(isTeamVehicle && { tasiyici: holder }) };
}

/** The depot may owe material to its shelf: somebody has taken it, whatever the card says. */
async function shortages(request: MaterialRequestRecord, stock: StockBook): Promise<string> {
  if (!isConfirmedSupply(request)) return '';
  const sentences: string[] = [];
  for (const { ad, stokId, miktar, birim } of materialRequestLines(request)) {
    const card = await stock.card(stokId);
    if (!card || isServiceCard(card.record) || card.quantity >= miktar) continue;
    const quantity = (count: number) => formatQuantityWithUnit(birim || card.record.birim, count);
    sentences.push(`${ad}: istenen ${quantity(miktar)}, stokta ${quantity(card.quantity)}`);
  }
  return sentences.join(' · ');
}

async function invoicePrices({ tur, faturaId }: MaterialRequestRecord, business: UserRecord, read: Reader) {
  const path = `users/${business.id}/alisFaturalari/${faturaId}`;
  const invoice = tur === 'kabul' && faturaId ? await read.record(purchaseInvoice, path) : undefined;
  // A business gets its VAT back, who works alone mostly doesn't.
  return (one: Booked) =>
    invoice ? billedOf(invoice.kalemler, one, { withVat: !business.isletme }).price : 0;
}

function causeOf({ tur, yer }: Booked, request: MaterialRequestRecord, isDeleted: boolean): Cause {
  const { id, randevuId, faturaNo, neden, musteriAd, teslimEdenAd, gonderenAd, ustaAd } = request;
  if (isDeleted) return { kind: tur, source: id, text: 'Kayıt silindi', by: '', visitId: randevuId };
  return {
    kind: tur,
    source: tur === 'alim' ? faturaNo : tur === 'sarf' && yer ? randevuId || id : id,
    text: tur === 'duzeltme' ? neden : musteriAd,
    by: (tur === 'sarf' && ustaAd) || teslimEdenAd || gonderenAd || ustaAd,
    visitId: randevuId,
  };
}

/**
 * The depot hands over what was sold, whatever a phone asks for in the name of the sale. Of two open requests the
 * newer counts; handed over, the sale is delivered.
 */
async function deliveredSale(
  request: MaterialRequestRecord,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const { tur, durum, teklifId, teslimTarih } = request;
  if (tur !== 'satis') return [];
  const path = `${root}/teklifler/${teklifId}`;
  const sale = await read.record(quote, path);
  if (durum === 'teslim') {
    if (!sale || sale.teslim === 'tamam') return [];
    return [{ path, update: { teslim: 'tamam', teslimTarihi: teslimTarih ?? now } }];
  }
  if (durum !== 'bekliyor' && durum !== 'hazir') return [];
  const own = `${root}/malzemeTalepleri/${request.id}`;
  if (sale?.durum !== 'kabul') return [{ path: own, update: { durum: 'iptal' } }];
  if (!isSameGoods(request.kalemler, sale.malzemeler)) {
    return [{ path: own, update: handOverOf(sale) }];
  }
  const all = await read.records(materialRequest, `${root}/malzemeTalepleri`, (some) =>
    some.where('teklifId', '==', teklifId),
  );
  const open = all
    .filter((one) => one.tur === 'satis' && (one.durum === 'bekliyor' || one.durum === 'hazir'))
    .sort((a, b) => b.tarih.getTime() - a.tarih.getTime() || (a.id < b.id ? -1 : 1));
  return open
    .slice(1)
    .map(({ id }) => ({ path: `${root}/malzemeTalepleri/${id}`, update: { durum: 'iptal' } }));
}

async function receivedInvoice(
  event: DocumentEvent,
  request: MaterialRequestRecord,
  note: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  if (request.tur !== 'kabul' || request.durum !== 'teslim' || !request.faturaId) return [];
  const root = `users/${event.business}`;
  const path = `${root}/alisFaturalari/${request.faturaId}`;
  const invoice = await read.record(purchaseInvoice, path);
  if (!invoice || invoice.iptal || invoice.durum === 'alindi') return [];
  const noted = note ? [{ path, update: { kabulNotu: note } }] : [];
  if (!invoice.siparisId) return [{ path, update: receivedInvoiceFields(invoice, request, now) }, ...noted];
  // Beside goods that come with an order.
  const billed = await readBilledOrder(invoice.siparisId, root, read, now);
  return [...noted, ...(billed ? await settleInvoices(billed, event, read, now) : [])];
}
