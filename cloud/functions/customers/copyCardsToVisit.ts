import { appointment, customerOnVisit } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { customer, customerArchiveFields } from '#/model/customer';
import { device, deviceWithPlace } from '#/model/device';
import { changed, changeOf } from '#cloud/functions/change';
import { trigger } from '#cloud/functions/trigger';

/**
 * Reopened, or planned on a phone that was off line, it may be older than the cards; and what a quote calls its device
 * lacks the place. A customer to whom somebody sends a technician again has come back from the archive.
 */
export const copyCardsToVisit = trigger({
  name: 'randevuMusterisi',
  documents: 'users/{business}/randevular/{id}',
  async run(event, read, { now }) {
    const change = changeOf(appointment, event, now);
    if (!change || !isAppointmentOpen(change.after)) return undefined;
    const { before, after } = change;
    if (before && isAppointmentOpen(before) && before.cihazId === after.cihazId) return undefined;
    const stored = await read.document(event.path);
    if (!stored) return undefined;
    const root = `users/${event.business}`;
    const visit = appointment.read(event.documentId, stored, now);
    if (!visit.musteriId || !isAppointmentOpen(visit)) return undefined;
    const cardPath = `${root}/musteriler/${visit.musteriId}`;
    const card = await read.record(customer, cardPath);
    const one = visit.cihazId && (await read.record(device, `${root}/cihazlar/${visit.cihazId}`));
    const copied = {
      ...(card && customerOnVisit(card)),
      // Brought up to date where somebody put it in, never added.
      ...(card && visit.musteriNot && { musteriNot: card.not }),
      ...(one && { cihazBaslik: deviceWithPlace(one) }),
    };
    const writes = changed(event.path, stored, copied);
    if (card?.arsiv && event.by) writes.push({ path: cardPath, update: customerArchiveFields(false, '') });
    return { writes };
  },
});
