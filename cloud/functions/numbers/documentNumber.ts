import type { Fields, Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import type { Caller } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import {
  type NumberKind,
  nextNumber,
  numberBook,
  numberIn,
  numberings,
} from '#cloud/functions/numbers/nextNumber';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** Quotes, service forms and workshop receipts are numbered for the whole team. */
export const documentNumber = callable({
  name: 'belgeNumarasi',
  seconds: 8,
  arguments: {
    tur: given.oneOf(['form', 'teklif', 'teslim']),
    kol: given.optional(given.id),
    id: given.optional(given.id),
  },
  may: ({ rights }) => rights.canSell || rights.seesJobs || rights.approvesJobs || rights.isTechnician,
  // A number kept for a repeated call could have gone to somebody else, when the first answer never arrived.
  repeats: 'anew',
  async run({ args: { tur, kol, id }, caller }, read) {
    if (kol && id) return numberOfRecord(tur, kol, id, caller, read);
    // A form number belongs to a form: without one it would be lost.
    if (tur === 'form') throw refusals.badRequest();
    if (tur === 'teklif' && isOnlyTechnician(caller)) throw refusals.noRight();
    const { number, writes } = await newNumber(tur, caller, read);
    return {
      writes,
      answer: { no: number, yazildi: false },
      ifLost: async (read) => ({ writes: await takenBack(tur, number, caller.root, read) }),
    };
  },
});

async function numberOfRecord(tur: NumberKind, kol: string, id: string, caller: Caller, read: Reader) {
  const { collections, key } = numberings[tur];
  if (!collections.some((one) => one === kol)) throw refusals.badRequest();
  const path = `${caller.root}/${kol}/${id}`;
  const found = await read.document(path);
  if (!found) throw refusals.notFound();
  if (isOnlyTechnician(caller) && tur !== 'teslim' && found.atananUid !== caller.uid)
    throw refusals.noRight();

  const known = numberIn(found[key]);
  if (known) return { answer: { no: known, yazildi: true } };
  if (found.iptal === true || found.durum === 'iptal') {
    throw new Refusal('failed-precondition', 'İptal edilen kayda numara verilmez.');
  }
  const earlier =
    numberIn((await read.document(numberBook(caller.root, id)))?.no) ||
    (tur === 'form' && (await numberOfSameVisit(kol, found, caller.root, read)));
  const { number, writes } = earlier ? { number: earlier, writes: [] } : await newNumber(tur, caller, read);
  return {
    writes: [
      ...writes,
      { path, update: { [key]: number } },
      { path: numberBook(caller.root, id), set: { no: number } },
    ],
    answer: { no: number, yazildi: true },
  };
}

/** A job and the appointment on which it was done are one form. */
async function numberOfSameVisit(kol: string, found: Fields, root: string, read: Reader): Promise<number> {
  const other = kol === 'isler' ? ['randevular', found.randevuId] : ['isler', found.isId];
  return other[1] ? numberIn((await read.document(`${root}/${other.join('/')}`))?.formNo) : 0;
}

async function newNumber(tur: NumberKind, { business, root }: Caller, read: Reader) {
  const { onOwner } = numberings[tur];
  const { number, book } = await nextNumber(tur, root, read);
  if (business.isletme || !onOwner) return { number, writes: [book] };
  // Phones of a one-person account count for themselves, from the last number on the owner's document.
  const own = Math.max(number, business[onOwner] + 1);
  const writes: Write[] = [
    { path: book.path, set: { son: own } },
    { path: root, update: { [onOwner]: own } },
  ];
  return { number: own, writes };
}

/** Nobody has seen this number, so the next one who asks gets it; unless somebody has asked already. */
async function takenBack(tur: NumberKind, number: number, root: string, read: Reader): Promise<Write[]> {
  const path = `${root}/sayaclar/${tur}`;
  return (await read.document(path))?.son === number ? [{ path, set: { son: number - 1 } }] : [];
}

const isOnlyTechnician = ({ rights }: Caller) => !rights.canSell && !rights.seesJobs && !rights.approvesJobs;
