import { formatDateTimeLong } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { BackupAccountEntry } from '#/model/backupStatus';

export const accountDisplayName = ({ id, ad, kullaniciAdi }: BackupAccountEntry) =>
  ad || kullaniciAdi || `Adsız hesap (${id})`;

export const backupAccountDetail = ({ kullaniciAdi, rol, sonYedekTarih }: BackupAccountEntry) =>
  joinNonBlankWithDot([
    kullaniciAdi,
    rol === 'calisan' ? 'çalışan' : '',
    sonYedekTarih ? `son yedek ${formatDateTimeLong(sonYedekTarih)}` : '',
  ]);

/** Deleted accounts stand by themselves: whoever looks here in a hurry has lost one. */
export function findBackupAccounts(accounts: readonly BackupAccountEntry[], typed: string) {
  const sought = toLowerCaseTr(typed.trim());
  const found = accounts
    .map((account) => ({ account, name: toLowerCaseTr(accountDisplayName(account)) }))
    .filter(({ account, name }) =>
      [name, toLowerCaseTr(account.kullaniciAdi)].some((text) => text.includes(sought)),
    )
    .sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)))
    .map(({ account }) => account);
  return {
    deleted: found.filter((one) => one.silindi),
    present: found.filter((one) => !one.silindi),
  };
}
