import type { Paths } from '#/data/repository';
import {
  type DepotRequest,
  depotListWrites,
  isMaterialListEditable,
  isSameList,
} from '#/jobs/editor/depotList';
import { type AppointmentRecord, appointmentChanges, appointmentToMap } from '#/model/appointment';
import { customerActivityFields } from '#/model/customer';
import { plannedQuoteFields, type QuoteRecord } from '#/model/quote';
import type { Write } from '#/model/writes';

interface AppointmentSave {
  visit: AppointmentRecord;
  /** As it was opened; a new one has nothing before it. */
  before: AppointmentRecord | undefined;
  /** The sale that gets its work day. */
  quote: QuoteRecord | undefined;
  sourceVisit: AppointmentRecord | undefined;
  /** What salesperson and customer wrote before the sale; it goes along to the technician. */
  note: string;
  /** Null where the server tells the depot. */
  depot: { request: DepotRequest; sentBy: string; newId: () => string } | null;
  now: Date;
}

/** One batch, so that office, depot and technician see the same. */
export function appointmentSaveWrites(repository: Paths, save: AppointmentSave): Write[] {
  const { before, quote, sourceVisit, depot, now } = save;
  const visit = depot ? { ...save.visit, malzemeTalepId: requestIdOf(save.visit, depot) } : save.visit;
  const writes = visitWrites(repository.path('randevular', visit.id), visit, save);
  if (depot) {
    const lines = depotLines(visit);
    const isUntouched = before !== undefined && isSameList(lines, depotLines(before));
    const list = { visit, lines, isUntouched, request: depot.request, sentBy: depot.sentBy, now };
    writes.push(...depotListWrites((id) => repository.path('malzemeTalepleri', id), list));
  }
  if (sourceVisit && sourceVisit.id !== visit.id) {
    writes.push({
      path: repository.path('randevular', sourceVisit.id),
      update: { sonrakiRandevuId: visit.id },
    });
  }
  if (!before && quote && quote.durum !== 'iptal') {
    writes.push({
      path: repository.path('teklifler', quote.id),
      update: plannedQuoteFields(quote, visit.id),
    });
  }
  writes.push({ path: repository.path('musteriler', visit.musteriId), update: customerActivityFields(now) });
  return writes;
}

function visitWrites(path: string, visit: AppointmentRecord, { before, note }: AppointmentSave): Write[] {
  if (before) {
    const update = appointmentChanges(before, visit);
    return Object.keys(update).length > 0 ? [{ path, update }] : [];
  }
  return [{ path, merge: { ...appointmentToMap(visit), ...(note && { kesifNotu: note }) } }];
}

const depotLines = ({ tur, malzemeListesi }: AppointmentRecord) => (tur === 'is' ? malzemeListesi : []);

function requestIdOf(visit: AppointmentRecord, { request, newId }: NonNullable<AppointmentSave['depot']>) {
  if (depotLines(visit).length === 0) return isMaterialListEditable(request) ? null : visit.malzemeTalepId;
  return visit.malzemeTalepId ?? newId();
}
