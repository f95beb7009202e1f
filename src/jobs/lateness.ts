import type { AppointmentRecord } from '#/model/appointment';

/** A quarter of an hour in traffic worries nobody. */
export const grace = 15 * 60_000;

export const isLateToStart = ({ durum, zaman }: Pick<AppointmentRecord, 'durum' | 'zaman'>, now: Date) =>
  durum === 'bekliyor' && now.getTime() > zaman.getTime() + grace;
