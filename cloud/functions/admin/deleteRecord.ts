import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { appointment } from '#/model/appointment';
import type { Answered } from '#/model/calls';
import { job } from '#/model/job';
import { materialRequest } from '#/model/materialRequest';
import { quote } from '#/model/quote';
import { currentActorName } from '#/model/rights';
import { movementSummary, quantityChangeFields } from '#/model/stockCard';
import type { Fields, Write } from '#/model/writes';
import { customerRecords } from '#cloud/functions/admin/customerRecords';
import { describeRecord } from '#cloud/functions/admin/describeRecord';
import { callable } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { type Booked, expectedBookings, takenBack } from '#cloud/functions/material/requestBookings';
import type { Found, Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** What goes with a record, and what changes around it. */
interface Deletion {
  /** Deleted together with it. */
  others: Found[];
  changes: Write[];
  /** Stays, and is named in the log. */
  left?: string;
  named?: number;
  backInStock?: Set<string>;
}

const collections = ['musteriler', 'teklifler', 'isler', 'randevular'] as const;

/** Deletes what should never have been. A copy of everything that goes stays in the log, with the reason. */
export const deleteRecord = callable({
  name: 'yoneticiBelgeSil',
  seconds: 120,
  arguments: { uid: given.id, kol: given.oneOf(collections), id: given.id, sebep: given.textUpTo(300) },
  may: isAdministrator,
  async run({ args: { uid, kol, id, sebep }, caller, cloud }, read) {
    const reason = sebep.trim();
    if (reason.length < 3) throw new Refusal('invalid-argument', 'Silme sebebini en az 3 harfle yaz.');
    const root = `users/${uid}`;
    const logPath = `yoneticiSilmeleri/${uid}_${kol}_${id}`;
    const fields = await read.document(`${root}/${kol}/${id}`);
    const earlier = await read.document(logPath);
    if (!fields) {
      if (!earlier) throw refusals.notFound();
      return { answer: earlier.sonuc as Answered<'yoneticiBelgeSil'> };
    }

    const found = { id, path: `${root}/${kol}/${id}`, fields };
    const { others, changes, left = '', named = 0, backInStock } = await plans[kol](found, root, read);
    const answer = { adYazilan: named, ekSilinen: others.length, stokIade: backInStock?.size ?? 0 };
    const gone = [found, ...others];
    const described = describeRecord(kol, id, fields, cloud.now);
    const entry = {
      hedefUid: uid,
      kol,
      baslik: joinNonBlankWithDot([described?.baslik ?? '', described?.alt ?? '']),
      sebep: reason,
      silenAd: currentActorName(caller.person, caller.business) || 'Yönetici',
      tarih: cloud.now,
      kalanBelge: left,
      kopya: gone.map((one) => ({ yol: one.path, alanlar: one.fields })),
      sonuc: answer,
    };
    return {
      writes: [
        // The record had come back with a backup.
        ...(earlier ? [{ path: `${logPath}_${crypto.randomUUID()}`, set: earlier }] : []),
        { path: logPath, set: entry },
        ...changes,
        ...gone.map(({ path }): Write => ({ path, delete: true })),
      ],
      answer,
    };
  },
});

const plans: {
  [K in (typeof collections)[number]]: (one: Found, root: string, read: Reader) => Promise<Deletion>;
} = {
  async musteriler({ id, fields }, root, read) {
    const jobs = await read.list(`${root}/isler`, (all) => all.where('musteriId', '==', id));
    const nameless = jobs.filter((one) => !one.fields.musteriAd);
    return {
      others: await read.list(`${root}/cihazlar`, (all) => all.where('musteriId', '==', id)),
      changes: nameless.map(({ path }) => ({ path, update: { musteriAd: fields.ad ?? '' } })),
      named: nameless.length,
      left: await customerRecords(id, root, read),
    };
  },

  async teklifler({ id, fields }, root, read) {
    const one = quote.read(id, fields, new Date(0));
    refuseIf(one.faturaNo !== '' || one.musteriOnay !== null || one.sozlesme !== null);
    const changes: Write[] = [];
    for (const [neighbour, key] of [
      [one.oncekiId, 'sonrakiId'],
      [one.sonrakiId, 'oncekiId'],
    ] as const) {
      const path = `${root}/teklifler/${neighbour}`;
      if (neighbour && (await read.document(path))?.[key] === id)
        changes.push({ path, update: { [key]: null } });
    }
    const others = [`${root}/musteriLinkleri/${id}`, `${root}/isMaliyetleri/${id}`];
    return { others: await existing(others, read), changes };
  },

  async isler({ id, fields }, root, read) {
    const one = job.read(id, fields, new Date(0));
    refuseIf(Boolean(one.imza));
    const visit = one.randevuId ? await existing([`${root}/randevular/${one.randevuId}`], read) : [];
    for (const { id: visitId, fields: visitFields } of visit) refuseIfSigned(visitId, visitFields);
    const requests = one.randevuId ? await requestsOf(one.randevuId, root, read) : [];
    const backInStock = await returnedCards(requests, root, read);
    const changes: Write[] = [];
    // Who works alone has taken the material off the shelf with the job itself.
    if (!(await read.document(root))?.isletme && !one.iptal) {
      for (const line of one.malzemeler) {
        const path = `${root}/stok/${line.stokId}`;
        if (!line.stokId || !(await read.document(path))) continue;
        const summary = movementSummary('iade', '', { description: 'Kayıt silindi', source: id });
        changes.push({ path, update: quantityChangeFields(line.miktar, summary) });
        backInStock.add(line.stokId);
      }
    }
    return { others: [...visit, ...requests], changes, backInStock };
  },

  async randevular({ id, fields }, root, read) {
    refuseIfSigned(id, fields);
    const requests = await requestsOf(id, root, read);
    return { others: requests, changes: [], backInStock: await returnedCards(requests, root, read) };
  },
};

function refuseIf(isOfficial: boolean): void {
  if (!isOfficial) return;
  throw new Refusal(
    'failed-precondition',
    'Bu belge imzalı ya da faturalı; silinmez, işletme sahibi iptal eder.',
  );
}

function refuseIfSigned(id: string, fields: Fields): void {
  const visit = appointment.read(id, fields, new Date(0));
  refuseIf(visit.musteriImza !== '' || visit.hakedisOdeme !== null);
}

async function existing(paths: string[], read: Reader): Promise<Found[]> {
  const found: Found[] = [];
  for (const path of paths) {
    const fields = await read.document(path);
    if (fields) found.push({ id: path.slice(path.lastIndexOf('/') + 1), path, fields });
  }
  return found;
}

const requestsOf = (visitId: string, root: string, read: Reader) =>
  read.list(`${root}/malzemeTalepleri`, (all) => all.where('randevuId', '==', visitId));

/** The cards that get something back when these requests are gone; the booking follows from their deletion. */
async function returnedCards(requests: readonly Found[], root: string, read: Reader): Promise<Set<string>> {
  const isBusiness = (await read.document(root))?.isletme === true;
  const cards = new Set<string>();
  for (const { id, fields } of requests) {
    const book = await read.document(`${root}/islenen/talep_${id}`);
    const request = materialRequest.read(id, fields, new Date(0));
    const holder = request.tasiyici || request.ustaUid;
    const done = (book?.kayitlar as Booked[] | undefined) ?? expectedBookings(request, holder, isBusiness);
    for (const { yer, stokId, miktar } of takenBack(done))
      if (!yer && stokId && miktar > 0) cards.add(stokId);
  }
  return cards;
}
