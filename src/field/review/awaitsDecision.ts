import type { AppointmentRecord } from '#/model/appointment';
import type { UserRecord } from '#/model/user';

export const hasOpenItems = ({ eksikler }: Pick<AppointmentRecord, 'eksikler'>) =>
  eksikler.some((item) => !item.kapandi);

type Finished = Pick<AppointmentRecord, 'durum' | 'kontrol' | 'eksikler' | 'atananUid'>;

/** Finished work that is neither approved nor back with its technician, if he is still there. */
export const awaitsDecision = (one: Finished, { isletme, ekip }: Pick<UserRecord, 'isletme' | 'ekip'>) =>
  one.durum === 'tamam' &&
  one.kontrol !== 'tamam' &&
  (!hasOpenItems(one) || (isletme && !ekip[one.atananUid ?? '']));
