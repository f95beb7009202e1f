import { upperFirstUnlessName } from '#/kit/text/phrases';
import { type CustomerRecord, customerNameForDocuments } from '#/model/customer';
import type { UserRecord } from '#/model/user';

/** "Sayın Ece ÖZ", the text, and the firm's regards. A company is greeted by its name as it is typed. */
export function customerLetter(
  { ad, isletme }: Pick<CustomerRecord, 'ad' | 'isletme'>,
  business: Pick<UserRecord, 'firmaAdi'>,
  text: string,
): string {
  const name = customerNameForDocuments(ad, isletme) || 'Müşterimiz';
  return `Sayın ${name},\n${upperFirstUnlessName(text)}${messageClosing(business)}`;
}

/** Ends every message to a customer. */
export function messageClosing({ firmaAdi }: Pick<UserRecord, 'firmaAdi'>): string {
  const firm = firmaAdi.trim();
  return firm ? `\n\nSaygılarımızla,\n${firm}` : '\n\nSaygılarımızla.';
}
