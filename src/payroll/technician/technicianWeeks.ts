import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { groupedBy } from '#/kit/text/order';
import { compareTurkish } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { earnsByJob, earnsNothing } from '#/model/earnings';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import { teamTechnicians } from '#/model/rights';
import type { UserRecord } from '#/model/user';

export interface Technician {
  uid: string;
  name: string;
  /** No longer in the team. */
  hasLeft?: boolean;
}

export const technicianLabel = ({ name, hasLeft }: Technician) => (hasLeft ? `${name} (ayrıldı)` : name);

/** Whose earnings these are: a technician of today or of former days. Others earn nothing by the job. */
function technicianWith(uid: string, names: readonly string[], business: UserRecord): Technician | undefined {
  const member = business.ekip[uid];
  if (member) return member.departmanlar.includes('usta') ? { uid, name: member.ad } : undefined;
  if (!uid || uid === business.id) return undefined;
  const name = names.map((one) => one.trim()).find((one) => one !== '');
  return { uid, name: name ?? 'Ayrılan usta', hasLeft: true };
}

/** The technicians of today, then by name those who left and may still be owed something. */
export function earningTechnicians(
  business: UserRecord,
  jobs: readonly AppointmentRecord[],
  payments: readonly TechnicianPaymentRecord[],
): Technician[] {
  const named = [
    ...jobs.map(({ atananUid, atananAd }) => ({ uid: atananUid ?? '', name: atananAd })),
    ...payments.map(({ ustaUid, ustaAd }) => ({ uid: ustaUid, name: ustaAd })),
  ];
  const left = [...groupedBy(named, ({ uid }) => uid)].flatMap(([uid, those]) => {
    const names = those.map(({ name }) => name);
    const technician = technicianWith(uid, names, business);
    return technician?.hasLeft ? [technician] : [];
  });
  left.sort((a, b) => compareTurkish(a.name, b.name));
  return [...teamTechnicians(business).map(({ uid, ad }) => ({ uid, name: ad })), ...left];
}

export interface TechnicianWeek {
  technician: Technician;
  jobs: readonly AppointmentRecord[];
}

/** Who finished what in a week; `jobs` are those of everybody. */
export const technicianWeeks = (business: UserRecord, jobs: readonly AppointmentRecord[]): TechnicianWeek[] =>
  [...groupedBy(jobs, ({ atananUid }) => atananUid ?? '')].flatMap(([uid, his]) => {
    const names = his.map(({ atananAd }) => atananAd);
    const technician = technicianWith(uid, names, business);
    return technician ? [{ technician, jobs: his }] : [];
  });

export const earnedIn = (jobs: readonly AppointmentRecord[]) =>
  sumOf(jobs.filter(earnsByJob), ({ hakedis }) => hakedis);

/** What stands beside a job on a statement; `missing` where nobody has written an amount yet. */
export function earningOf(job: AppointmentRecord, missing: string): string {
  if (!earnsByJob(job)) return 'keşif';
  return job.hakedis === 0 && !earnsNothing(job) ? missing : formatLira(job.hakedis);
}
