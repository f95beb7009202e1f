import { Field, isMap, listOf, type PartValue, part, text, truth, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

/** No field here falls back on the moment of reading. */
const epoch = new Date(0);
const textOfAnything = (value: unknown) => (typeof value === 'string' ? value : String(value ?? ''));

const removedDocument = part({
  kol: text,
  id: text,
  tur: new Field((stored) => text.read(stored, epoch, {}) || 'Belge'),
  baslik: text,
  alt: text,
  iptal: truth,
  /** A label and what stands beside it. */
  satirlar: new Field<[string, string][]>((stored) =>
    (Array.isArray(stored) ? stored : [])
      .filter((pair) => Array.isArray(pair) && pair.length === 2)
      .map(([label, value]) => [textOfAnything(label), textOfAnything(value)]),
  ),
  kalemler: listOf(part({ ad: text, miktar: text, tutar: whole })),
});
export type RemovedDocument = PartValue<typeof removedDocument>;

/** Documents of a customer whose own card was deleted. */
const removedCustomerGroup = part({
  anahtar: text,
  ad: new Field((stored) => text.read(stored, epoch, {}) || 'Adı yazılı olmayan müşteri'),
  tel: text,
  /** Of the newest document. */
  sonTarih: new Field<Date | null>((stored) => {
    const date = new Date(typeof stored === 'number' ? stored : Number.NaN);
    return Number.isNaN(date.getTime()) ? null : date;
  }),
  belgeler: listOf(removedDocument),
});
export type RemovedCustomerGroup = PartValue<typeof removedCustomerGroup>;

/** `limited`: the server looked only at the newest records, so some may be missing. */
export function removedCustomersFromResult(answer: unknown): {
  groups: RemovedCustomerGroup[];
  limited: boolean;
} {
  const { gruplar, sinirli }: Fields = isMap(answer) ? answer : {};
  return { groups: listOf(removedCustomerGroup).read(gruplar, epoch, {}), limited: sinirli === true };
}
