import {
  type AppointmentRecord,
  appointment,
  appointmentChanges,
  customerOnVisit,
} from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { type CustomerRecord, customer } from '#/model/customer';
import type { Write } from '#/model/writes';
import { changeOf, turnedInto } from '#cloud/functions/change';
import { trigger } from '#cloud/functions/trigger';

/** Technicians don't read customers: where to go and whom to call stands on the visit, and follows the card. */
function asOnCard(path: string, visit: AppointmentRecord, card: CustomerRecord): Write[] {
  const update = appointmentChanges(visit, { ...visit, ...customerOnVisit(card) });
  return Object.keys(update).length > 0 ? [{ path, update }] : [];
}

export const followCustomer = trigger({
  name: 'musteriIzle',
  documents: 'users/{business}/musteriler/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const change = changeOf(customer, event, now);
    const handedOn = ['ad', 'tel', 'adres', 'isletme'] as const;
    if (!change || handedOn.every((key) => turnedInto(change, key) === undefined)) return undefined;
    const card = await read.record(customer, event.path);
    if (!card) return undefined;
    const visits = `users/${event.business}/randevular`;
    const open = await read.records(appointment, visits, (all) =>
      all.where('musteriId', '==', card.id).where('durum', 'in', ['bekliyor', 'yolda', 'basladi']),
    );
    return { writes: open.flatMap((visit) => asOnCard(`${visits}/${visit.id}`, visit, card)) };
  },
});

/** Reopened, or planned on a phone that was off line, it may be older than the card. */
export const followCustomerOfVisit = trigger({
  name: 'randevuMusterisi',
  documents: 'users/{business}/randevular/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const change = changeOf(appointment, event, now);
    if (!change || !isAppointmentOpen(change.after)) return undefined;
    if (change.before && isAppointmentOpen(change.before)) return undefined;
    const visit = await read.record(appointment, event.path);
    if (!visit?.musteriId || !isAppointmentOpen(visit)) return undefined;
    const card = await read.record(customer, `users/${event.business}/musteriler/${visit.musteriId}`);
    return card && { writes: asOnCard(event.path, visit, card) };
  },
});
