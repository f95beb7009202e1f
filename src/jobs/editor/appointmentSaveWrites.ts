import { type DepotRequest, depotListWrites, isMaterialListEditable } from '#/jobs/editor/depotList';
import { addDays, atTime, clockOf } from '#/kit/text/calendar';
import { type AppointmentRecord, appointmentSaveMap } from '#/model/appointment';
import { customerActivityFields } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { serverTime, type Write } from '#/model/writes';

interface AppointmentSave {
  visit: AppointmentRecord;
  isNew: boolean;
  /** The sale that gets its work day. */
  quote: QuoteRecord | undefined;
  sourceVisit: AppointmentRecord | undefined;
  /** What the salesperson noted at the customer's; it goes along to the technician. */
  surveyNote: string;
  /** Null where the server tells the depot. */
  depot: { request: DepotRequest; sentBy: string; newId: () => string } | null;
  /** Whether the phone knows the device: one that is gone would take the whole batch with it. */
  hasDevice: boolean;
  now: Date;
}

type Path = (collection: string, id: string) => string;

/** One batch, so that office, depot and technician see the same. */
export function appointmentSaveWrites(path: Path, save: AppointmentSave): Write[] {
  const { isNew, quote, sourceVisit, depot, hasDevice, now } = save;
  const visit = depot ? { ...save.visit, malzemeTalepId: requestIdOf(save.visit, depot) } : save.visit;
  const fields = appointmentSaveMap(visit, !isNew, save.surveyNote);
  // The server may have sent the list since the page was opened.
  if (!depot && !isNew) delete fields.malzemeTalepId;
  const writes: Write[] = [{ path: path('randevular', visit.id), merge: fields }];
  if (depot) {
    const list = { visit, lines: depotLines(visit), request: depot.request, sentBy: depot.sentBy, now };
    writes.push(...depotListWrites((id) => path('malzemeTalepleri', id), list));
  }
  if (sourceVisit && sourceVisit.id !== visit.id) {
    writes.push({ path: path('randevular', sourceVisit.id), update: { sonrakiRandevuId: visit.id } });
  }
  if (isNew && quote && quote.durum !== 'iptal') {
    const accepted = quote.durum === 'kabul' ? {} : { sonucTarihi: serverTime };
    writes.push({
      path: path('teklifler', quote.id),
      update: { durum: 'kabul', randevuId: visit.id, ...accepted },
    });
  }
  if (visit.cihazId && hasDevice) {
    writes.push({ path: path('cihazlar', visit.cihazId), update: { bekletBitis: dayAfter(visit.zaman) } });
  }
  writes.push({ path: path('musteriler', visit.musteriId), update: customerActivityFields(now) });
  return writes;
}

const depotLines = ({ tur, malzemeListesi }: AppointmentRecord) => (tur === 'is' ? malzemeListesi : []);

function requestIdOf(visit: AppointmentRecord, { request, newId }: NonNullable<AppointmentSave['depot']>) {
  if (depotLines(visit).length === 0) return isMaterialListEditable(request) ? null : visit.malzemeTalepId;
  return visit.malzemeTalepId ?? newId();
}

function dayAfter(date: Date): Date {
  const { hour, minute } = clockOf(date);
  return atTime(addDays(date, 1), hour, minute);
}
