import { date, listOf, type PartValue, part, text, truth, whole } from '#/model/record';

const refundEntry = part({ tutar: whole, sebep: text, eden: text, tarih: date, iptal: truth });
export type RefundEntry = PartValue<typeof refundEntry>;

/** Money given back on a cancelled sale or job. Only the server writes it. */
export const refundFields = { iadeler: listOf(refundEntry), iadeEdilen: whole };

/** The stored sum counts only on older records, which have no entries. */
export const refundedTotal = (record: { iadeler: readonly RefundEntry[]; iadeEdilen: number }) =>
  record.iadeler.length === 0
    ? record.iadeEdilen
    : record.iadeler.reduce((total, entry) => (entry.iptal ? total : total + entry.tutar), 0);
