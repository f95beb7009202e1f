import { customerNameForDocuments } from '#/model/customer';
import type { UserRecord } from '#/model/user';

/** "Sayın Ece ÖZ"; a company is greeted by its name as it is typed. */
export const customerGreeting = (name: string, isCompany: boolean) =>
  `Sayın ${customerNameForDocuments(name, isCompany) || 'Müşterimiz'}`;

/** Ends every message to a customer. */
export function messageClosing({ firmaAdi }: Pick<UserRecord, 'firmaAdi'>): string {
  const firm = firmaAdi.trim();
  return firm ? `\n\nSaygılarımızla,\n${firm}` : '\n\nSaygılarımızla.';
}
