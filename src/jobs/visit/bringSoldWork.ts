import { from, Subscription } from 'rxjs';
import type { SessionState } from '#/account/SessionState';
import { contractOfVisit } from '#/data/contractQueries';
import { storeLine } from '#/data/line/StoreLine';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { addDays } from '#/kit/text/calendar';
import { isAppointmentOpen } from '#/model/appointmentState';

/**
 * Who works without an office writes the price himself, often in a cellar, and the form takes it from the visit's offer or
 * contract. A colleague may have written that: it comes to this phone while there is a connection.
 */
export function bringSoldWork({ repository, openAppointments }: SessionState): Subscription {
  const reading = new Subscription();
  if (repository.business.isletme) return reading;
  const asked = new Set<string>();
  const bring = (id: string, read: () => Promise<unknown>) => {
    if (asked.has(id)) return;
    asked.add(id);
    const error = (reason: unknown) => console.error('İşin teklifi ya da sözleşmesi okunamadı: ', reason);
    reading.add(storeLine.inTurn({}, () => from(read())).subscribe({ error }));
  };
  const followed = openAppointments.subscribe((visits = []) => {
    const soon = addDays(new Date(), 2);
    for (const visit of visits) {
      if (!isAppointmentOpen(visit) || visit.zaman > soon) continue;
      for (const id of [visit.teklifId, visit.verilenTeklifId]) {
        if (id) bring(id, () => quoteAsOfNow(repository, id));
      }
      bring(visit.id, () => contractOfVisit(repository, visit.id));
    }
  });
  reading.add(followed);
  return reading;
}
