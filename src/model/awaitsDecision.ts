import type { AppointmentRecord } from '#/model/appointment';
import { worksAsTechnician } from '#/model/rights';
import type { UserRecord } from '#/model/user';

export const hasOpenItems = ({ eksikler }: Pick<AppointmentRecord, 'eksikler'>) =>
  eksikler.some((item) => !item.kapandi);

/** Whether somebody is there to mend what the check finds: in a team, whoever did the work may have left. */
export const canBeSentBack = ({ atananUid }: Pick<AppointmentRecord, 'atananUid'>, business: UserRecord) =>
  !business.isletme || worksAsTechnician(business, atananUid ?? '');

type Finished = Pick<AppointmentRecord, 'durum' | 'kontrol' | 'eksikler' | 'atananUid'>;

/** Finished work that is neither approved nor back with its technician, if he is still there to mend it. */
export const awaitsDecision = (one: Finished, business: UserRecord) =>
  one.durum === 'tamam' && one.kontrol !== 'tamam' && (!hasOpenItems(one) || !canBeSentBack(one, business));
