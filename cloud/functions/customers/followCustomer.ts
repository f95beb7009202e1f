import { appointment, appointmentChanges, customerOnVisit } from '#/model/appointment';
import { customer } from '#/model/customer';
import type { Write } from '#/model/writes';
import { changeOf, turnedInto } from '#cloud/functions/change';
import { trigger } from '#cloud/functions/trigger';

/** Technicians don't read customers: where to go and whom to call stands on the visit, and follows the card. */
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
    const writes = open.flatMap((visit): Write[] => {
      const update = appointmentChanges(visit, { ...visit, ...customerOnVisit(card) });
      return Object.keys(update).length > 0 ? [{ path: `${visits}/${visit.id}`, update }] : [];
    });
    return writes.length > 0 ? { writes } : undefined;
  },
});
