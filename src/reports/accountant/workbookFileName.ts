/*
 * Builds the workbook's file name from the business and the month.
 */
import { monthKey } from '#/kit/text/dates';
import { businessDisplayName, type UserRecord } from '#/model/user';

/** "Şişli-Klima-musavir-2026-11.xlsx": the accountant has the books of many. */
export function workbookFileName(business: UserRecord, month: Date): string {
  // Each run of other characters becomes a single hyphen, so at most one is left to cut at either
  // end.
  const company = businessDisplayName(business)
    .replace(/[^\p{L}\p{N}]+/gu, '-')
    .replace(/^-|-$/g, '');
  return `${company || 'ortafel'}-musavir-${monthKey(month)}.xlsx`;
}
