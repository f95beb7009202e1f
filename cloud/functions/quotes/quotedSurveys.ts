import { addDays } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { compareAppointmentsByTime } from '#/model/appointmentState';
import { isRetailSale, type QuoteRecord } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

const visits = (root: string) => `${root}/randevular`;

/**
 * What a survey was made for goes on as the quote, to its work day or to nothing. Listed beside it, the survey
 * would count the same work twice, and wait for ever once the quote is lost. Some are made when there is a quote
 * already: they go with its next version, or with the day of the work.
 */
export async function quotedSurveys(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const getsItsDay = one.randevuId !== null && !before?.randevuId;
  if ((before && !getsItsDay) || !one.musteriId || isRetailSale(one)) return [];
  const surveys = await read.records(appointment, visits(root), (all) =>
    all.where('musteriId', '==', one.musteriId).where('tur', '==', 'kesif').where('durum', '==', 'tamam'),
  );
  return surveys
    .filter(({ sonrakiRandevuId, verilenTeklifId }) => !sonrakiRandevuId && !verilenTeklifId)
    .map(({ id }) => ({ path: `${visits(root)}/${id}`, update: { verilenTeklifId: one.id } }));
}

/**
 * One goes to the meeting, another writes the quote: the note has to reach the technician all the same, and whoever was
 * there is asked no more what became of it. Without a note he may still sit with the customer. A new version names the
 * meeting of the one before it: somebody may have been there since.
 */
export async function quotedMeeting(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
  now: Date,
): Promise<{ fields: Fields; writes: Write[] }> {
  const isOfItsMeeting = one.gorusmeId && !one.oncekiId;
  if (before || isOfItsMeeting || !one.musteriId || isRetailSale(one)) return { fields: {}, writes: [] };
  const held = await read.records(appointment, visits(root), (all) =>
    all.where('musteriId', '==', one.musteriId).where('tur', '==', 'gorusme').where('durum', '==', 'basladi'),
  );
  const known = one.gorusmeId
    ? await read.record(appointment, `${visits(root)}/${one.gorusmeId}`)
    : undefined;
  const latest = held
    .filter(({ kesifNotu, zaman }) => kesifNotu.trim() && zaman >= addDays(now, -7))
    .filter(({ zaman }) => !known || zaman > known.zaman)
    .sort(compareAppointmentsByTime)
    .at(-1);
  if (!latest) return { fields: {}, writes: [] };
  // A quote names one meeting: what the technician has to know from the first visit stands below the newer note.
  const kesifNotu = [latest.kesifNotu, known?.kesifNotu].filter(Boolean).join('\n');
  const done = { durum: 'tamam', verilenTeklifId: one.id, ...(known?.kesifNotu && { kesifNotu }) };
  return {
    fields: { gorusmeId: latest.id },
    writes: [{ path: `${visits(root)}/${latest.id}`, update: done }],
  };
}

/** A deleted quote leaves its survey waiting again. */
export async function surveysWithoutQuote(quoteId: string, root: string, read: Reader): Promise<Write[]> {
  const surveys = await read.list(visits(root), (all) =>
    all.where('verilenTeklifId', '==', quoteId).where('tur', '==', 'kesif'),
  );
  return surveys.map(({ path }) => ({ path, update: { verilenTeklifId: null } }));
}
