import type { UserRecord } from '#/model/user';

/** What documents and messages of this business still lack, in the order in which the card asks for it. */
export const companyProfileGaps = ({ logo, firmaAdi, firmaTel, firmaAdres }: UserRecord): string[] => [
  ...(logo ? [] : ['logo']),
  ...(firmaAdi.trim() ? [] : ['firma adı']),
  ...(firmaTel.trim() ? [] : ['telefon']),
  ...(firmaAdres.trim() ? [] : ['adres']),
];
