import { type RecordOf, record, text, typedText } from '#/model/record';
import type { Fields } from '#/model/writes';

/** A wholesaler who sells to the business on account. */
export const supplier = record({
  ad: typedText,
  tel: typedText,
  not: typedText,
  /** Read from an invoice, never typed. */
  vkn: text.leftOutWhenEmpty,
  adres: typedText.leftOutWhenEmpty,
});
export type SupplierRecord = RecordOf<typeof supplier>;

type SupplierForm = Pick<SupplierRecord, 'ad' | 'tel' | 'not' | 'adres'>;

/** Only what was changed: the rest may be newer than what the form was opened with. */
export function supplierUpdateMap(opened: SupplierForm, typed: SupplierForm): Fields {
  const keys = (['ad', 'tel', 'not', 'adres'] as const).filter((key) => typed[key] !== opened[key]);
  return Object.fromEntries(keys.map((key) => [key, typed[key].trim()]));
}
