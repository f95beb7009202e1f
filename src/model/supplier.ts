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

/** An edit leaves the tax number alone, and an address that was cleared stays as "". */
export const supplierUpdateMap = ({ ad, tel, not, adres }: Omit<SupplierRecord, 'id'>): Fields => ({
  ad: ad.trim(),
  tel: tel.trim(),
  not: not.trim(),
  adres: adres.trim(),
});
