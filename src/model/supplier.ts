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

/** What an edit changes. An emptied address is stored as such. */
export function supplierChanges(before: SupplierRecord, after: SupplierRecord): Fields {
  const edited = supplier.edited(before, after);
  return 'adres' in edited ? { ...edited, adres: after.adres.trim() } : edited;
}
