import type { UserRecord } from '#/model/user';
import { normalizeUserName } from '#/model/userName';
import { type Fields, removed, serverTime, type Write } from '#/model/writes';

/** The access rules accept exactly these keys. */
export function newStaffWrites(
  uid: string,
  { name, userName, businessId }: { name: string; userName: string; businessId: string },
): Write[] {
  return [
    {
      path: `users/${uid}`,
      set: {
        kullaniciAdi: normalizeUserName(userName),
        rol: 'calisan',
        isletmeUid: businessId,
        calisanAdi: name.trim(),
        durdu: false,
        olusturma: serverTime,
      },
    },
    { path: `users/${businessId}`, update: teamEntryFields(uid, name) },
  ];
}

/** Without departments: the owner gives them. */
export const teamEntryFields = (uid: string, name: string, isStopped = false): Fields => ({
  [`ekip.${uid}`]: { ad: name.trim(), tarih: serverTime, ...(isStopped && { durdu: true }) },
});

/** Colleagues see in the team who is stopped: he is given no work. */
export function staffStateWrites(uid: string, durdu: boolean, business: UserRecord): Write[] {
  const writes: Write[] = [{ path: `users/${uid}`, update: { durdu } }];
  if (uid in business.ekip) {
    writes.push({ path: `users/${business.id}`, update: { [`ekip.${uid}.durdu`]: durdu || removed } });
  }
  return writes;
}

interface NewAccount {
  /** Sells on his own and repairs nothing. */
  isRepresentative: boolean;
  name: string;
  phone: string;
  professions: readonly string[];
}

export const newAccountWrite = (
  uid: string,
  userName: string,
  { isRepresentative, name, phone, professions }: NewAccount,
  now: Date,
): Write => ({
  path: `users/${uid}`,
  set: {
    kullaniciAdi: normalizeUserName(userName),
    rol: isRepresentative ? 'temsilci' : 'usta',
    firmaAdi: name.trim(),
    firmaTel: phone.trim(),
    firmaAdres: '',
    durdu: false,
    meslekler: isRepresentative ? [] : [...professions],
    sonFormNo: 0,
    olusturma: now,
  },
});
