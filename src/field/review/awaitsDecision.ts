import type { AppointmentRecord } from '#/model/appointment';

export const hasOpenItems = ({ eksikler }: Pick<AppointmentRecord, 'eksikler'>) =>
  eksikler.some((item) => !item.kapandi);

/** Finished work that is neither approved nor back with the technician. */
export const awaitsDecision = (one: Pick<AppointmentRecord, 'durum' | 'kontrol' | 'eksikler'>) =>
  one.durum === 'tamam' && one.kontrol !== 'tamam' && !hasOpenItems(one);
