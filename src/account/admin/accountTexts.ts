import { formatPhoneTr } from '#/kit/text/phones';
import { foldForSearch } from '#/kit/text/turkish';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

/** How the administration calls an account: an employee by his own name, all others by their business. */
export const accountName = (account: UserRecord) =>
  (isEmployeeUser(account) ? account.calisanAdi : account.firmaAdi) || account.kullaniciAdi;

export function accountKindLabel(account: UserRecord): string {
  if (account.isletme) return 'Kurumsal';
  return `Bireysel · ${isSalesRepresentative(account) ? 'Satış temsilcisi' : 'Teknik servis'}`;
}

export function accountPhoneLine({ firmaTel, telefon }: UserRecord): string {
  if (firmaTel) return formatPhoneTr(firmaTel);
  return telefon ? `${formatPhoneTr(telefon)} (firma telefonu yok)` : 'yok (kalemle ekle)';
}

export function accountMatchesSearch(account: UserRecord, typed: string): boolean {
  const search = foldForSearch(typed.trim());
  return [account.firmaAdi, account.kullaniciAdi, account.firmaTel].some((text) =>
    foldForSearch(text).includes(search),
  );
}
