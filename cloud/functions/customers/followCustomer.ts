import { appointment, customerOnVisit } from '#/model/appointment';
import { openAppointmentStates } from '#/model/appointmentState';
import { assignmentFields } from '#/model/appointmentSteps';
import type { CollectionName } from '#/model/collections';
import { type CustomerRecord, customer, customerDisplayName } from '#/model/customer';
import { readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { changed, changeOf } from '#cloud/functions/change';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/** What a customer's other records repeat of his card, and which of them still follow it. */
interface Copy {
  collection: CollectionName;
  /** All his records where it is missing. */
  states?: readonly string[];
  /** Once it is there, the record stays as it was written. */
  until?: string;
  fields: (card: CustomerRecord) => Fields;
}

const copies: readonly Copy[] = [
  // Technicians don't read customers: where to go and whom to call stands on the visit.
  {
    collection: 'randevular',
    states: openAppointmentStates,
    fields: customerOnVisit,
  },
  // Whoever changes the note has read beside it that the technician sees it. Otherwise only the office puts it into a
  // visit: with the visit's form, or by the button on its page. From there it goes along to the contract's next one.
  {
    collection: 'randevular',
    states: openAppointmentStates,
    fields: ({ not }) => ({ musteriNot: not }),
  },
  // Sales staff see the visits that carry their uid, also those that were made.
  { collection: 'randevular', fields: ({ satisciUid }) => ({ satisciUid }) },
  {
    collection: 'atolyeKayitlari',
    states: ['atolyede', 'hazir'],
    fields: (card) => ({ musteriAd: customerDisplayName(card), musteriTel: card.tel }),
  },
  {
    collection: 'teklifler',
    states: ['taslak', 'gonderildi', 'kabul'],
    until: 'sozlesme',
    fields: (card) => ({ musteriAd: customerDisplayName(card) }),
  },
];

export const followCustomer = trigger({
  name: 'musteriIzle',
  documents: 'users/{business}/musteriler/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { before, after } = changeOf(customer, event, now) ?? {};
    if (!before || !after) return undefined;
    const outdated = copies.filter(
      ({ fields }) => changed(event.path, fields(before), fields(after)).length > 0,
    );
    const card = outdated.length > 0 && (await read.record(customer, event.path));
    if (!card) return undefined;
    const writes: Write[] = [];
    for (const copy of outdated) writes.push(...(await broughtUpToDate(copy, card, event.business, read)));
    if (before.satisciUid !== after.satisciUid) {
      writes.push(...(await meetingsOfNewSeller(card, before.satisciUid, event.business, read)));
    }
    return { writes };
  },
});

async function broughtUpToDate(
  { collection, states, until, fields }: Copy,
  card: CustomerRecord,
  business: string,
  read: Reader,
): Promise<Write[]> {
  const found = await read.list(`users/${business}/${collection}`, (all) => {
    const his = all.where('musteriId', '==', card.id);
    return states ? his.where('durum', 'in', states) : his;
  });
  return found
    .filter((one) => !until || !one.fields[until])
    .flatMap((one) => changed(one.path, one.fields, fields(card)));
}

/** What was agreed with his former seller, or with nobody yet, the new one holds: also what is cancelled, should it come back. */
async function meetingsOfNewSeller(
  { id, satisciUid }: CustomerRecord,
  former: string,
  business: string,
  read: Reader,
): Promise<Write[]> {
  const { ekip } = readUserProfile(business, (await read.document(`users/${business}`)) ?? {});
  const seller = assignmentFields({ uid: satisciUid || null, name: ekip[satisciUid]?.ad ?? '' });
  const visits = `users/${business}/randevular`;
  const meetings = await read.records(appointment, visits, (all) =>
    all
      .where('musteriId', '==', id)
      .where('tur', '==', 'gorusme')
      .where('durum', 'in', [...openAppointmentStates, 'iptal']),
  );
  return meetings
    .filter(({ atananUid }) => !atananUid || atananUid === former)
    .flatMap((one) => changed(`${visits}/${one.id}`, one, seller));
}
