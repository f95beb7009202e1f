import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Field, isMap, listOf, oneOf, type PartValue, part, text, whole } from '#/model/record';
import type { Fields, Write } from '#/model/writes';

/** What somebody wrote about a visit on one page. */
const longestText = 2000;

/** What tells a change to people, and doesn't fill the phone: no pictures, lists or sums. */
const plainFields = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).filter(
      ([, value]) => typeof value === 'number' || (typeof value === 'string' && value.length <= longestText),
    ),
  );

const keptRecord = part({
  yol: text,
  islem: oneOf(['yazma', 'degisiklik', 'silme'], 'yazma'),
  alanlar: new Field((stored): Fields => (isMap(stored) ? stored : {})),
});
export type KeptRecord = Readonly<PartValue<typeof keptRecord>>;

/** What the phone remembers of a change until the server has it, or until somebody has read why it hasn't. */
const keptWrite = part({
  an: whole,
  /** What the message bar calls it. */
  etiket: text,
  /** What a refusal means here, in the caller's words. */
  redAnlami: text,
  kayitlar: listOf(keptRecord),
  /** The document that is there once the change has arrived. */
  makbuz: text,
  /** Why it was refused; "" while it waits. */
  red: text,
  /** Whom or what it was about, and the money in it. Known once it was refused. */
  ad: text,
  tutar: whole,
});
export type KeptWrite = Readonly<PartValue<typeof keptWrite>> & {
  /** Where the phone keeps it. */
  readonly key: string;
};

export const keptRecords = (writes: readonly Write[]): KeptRecord[] =>
  writes.map((write) => {
    const yol = write.path;
    if ('delete' in write) return { yol, islem: 'silme', alanlar: {} };
    if ('set' in write) return { yol, islem: 'yazma', alanlar: plainFields(write.set) };
    const changes = 'merge' in write ? write.merge : write.update;
    return { yol, islem: 'degisiklik', alanlar: plainFields(changes) };
  });

export const keptWriteText = (one: KeptWrite) => JSON.stringify(keptWrite.write(one));

/** Null when the text is damaged. */
export function readKeptWrite(key: string, stored: string): KeptWrite | null {
  try {
    const map: unknown = JSON.parse(stored);
    return isMap(map) ? { ...keptWrite.read(map, new Date(), map), key } : null;
  } catch {
    return null;
  }
}

/** Records of money by what tells most of it: a payment names its customer, its entry in the cash desk doesn't. */
const moneyRecords = [
  /\/tahsilatlar\//,
  /\/nakitTeslimleri\//,
  /\/personelHareketleri\//,
  /\/tedarikciHareketleri\//,
  /\/kasaTanimlari\/acilis$/,
  /\/kasa\//,
];
const nameKeys = ['musteriAd', 'kisiAd', 'ad', 'aciklama'];

/** Tells a refused change to the person who made it. `stored`: the documents that it would have changed. */
export function whatItWas(
  records: readonly KeptRecord[],
  stored: ReadonlyMap<string, Fields>,
): Pick<KeptWrite, 'ad' | 'tutar'> {
  const all = records.map((record) => ({
    ...record,
    fields: { ...stored.get(record.yol), ...record.alanlar },
  }));
  const sumOfKey = (key: string, among: typeof all) =>
    sumOf(among, ({ fields }) => (typeof fields[key] === 'number' ? fields[key] : 0));
  // What is new counts before what it changes: the rent that was paid, not the one that was agreed.
  const kinds = (['yazma', 'degisiklik'] as const).flatMap((islem) =>
    moneyRecords.map((path) => all.filter((one) => one.islem === islem && path.test(one.yol))),
  );
  const money = kinds.find((among) => sumOfKey('tutar', among) > 0) ?? [];
  const namesOf = ({ fields }: (typeof all)[number]) =>
    nameKeys.map((key) => fields[key]).filter((name) => typeof name === 'string' && name.trim() !== '');
  // A month's pay is that of many: none of them got all of it.
  const isOfSeveral = new Set(money.map((one) => namesOf(one)[0])).size > 1;
  return {
    ad: isOfSeveral ? '' : String([...money, ...all].flatMap(namesOf)[0] ?? ''),
    tutar: sumOfKey('tutar', money),
  };
}

/** What was written at a customer's and stands nowhere else, so that it can still be sent; "" without any. */
export const noteOfKept = ({ kayitlar }: KeptWrite): string =>
  kayitlar
    .map(({ alanlar }) => alanlar.kesifNotu)
    .find((note): note is string => typeof note === 'string' && note !== '') ?? '';

/** "Müşteri (Ayşe Demir)" */
export const nameOfKept = ({ etiket, ad }: KeptWrite): string =>
  etiket && ad && !etiket.includes(ad) ? `${etiket} (${ad})` : etiket || ad;

/** "625 ₺ · Ayşe Demir" */
export const subjectOfKept = ({ etiket, ad, tutar }: KeptWrite): string =>
  joinNonBlankWithDot([tutar > 0 ? formatLira(tutar) : '', ad]) || etiket || 'Değişiklik';
