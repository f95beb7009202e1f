import { cleanIban, formatIbanGroups } from '#/kit/text/iban';
import { validatePhoneTr } from '#/kit/text/phones';
import type { UserRecord } from '#/model/user';

/** The fields of the card, as they are typed. */
interface CompanyProfile {
  firmaAdi: string;
  firmaTel: string;
  firmaAdres: string;
  iban: string;
}

export const companyProfile = ({ firmaAdi, firmaTel, firmaAdres, iban }: UserRecord): CompanyProfile => ({
  firmaAdi,
  firmaTel,
  firmaAdres,
  iban: formatIbanGroups(iban),
});

const isValidIban = (text: string) => /^TR\d{24}$/.test(cleanIban(text));

/** Why the changed fields can't be saved. */
export function companyProfileProblem(
  { firmaTel, iban }: Partial<CompanyProfile>,
  stored: CompanyProfile,
): { iban?: string; phone?: string } {
  if (iban && cleanIban(iban) && !isValidIban(iban)) {
    return { iban: 'IBAN TR ile başlayıp 26 karakter olmalı.' };
  }
  // An old number that was never right doesn't keep the rest from being saved.
  const isNewPhone = firmaTel !== undefined && firmaTel.trim() !== stored.firmaTel.trim();
  const phone = isNewPhone ? validatePhoneTr(firmaTel) : null;
  return phone ? { phone } : {};
}

/** What is stored of the changed fields. */
export const companyProfileChanges = (changed: Partial<CompanyProfile>): Partial<CompanyProfile> =>
  Object.fromEntries(
    Object.entries(changed).map(([key, text]) => [key, key === 'iban' ? cleanIban(text) : text.trim()]),
  );
