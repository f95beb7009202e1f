import { firstValueFrom } from 'rxjs';
import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { watchSalaryOf } from '#/data/payrollQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import type { AppointmentRecord } from '#/model/appointment';
import { countsForEarnings } from '#/model/earnings';
import { effectivePayScheme, hasPerJobPay } from '#/model/payProfile';
import { mayPayStaffMember, memberHasTechnicianRole } from '#/model/rights';
import { writeEarning } from '#/payroll/pages';

/** Approved work whose technician is paid by the job, for whoever keeps the books. */
export async function jobWithoutEarning(
  repository: DataRepository,
  id: string,
): Promise<AppointmentRecord | undefined> {
  if (!repository.isBusinessAccount || !repository.rights.usesCashDesk) return undefined;
  const job = await appointmentAsOfNow(repository, id);
  const uid = job?.atananUid;
  if (!uid || job.hakedis >= 1 || !countsForEarnings(job)) return undefined;
  if (!memberHasTechnicianRole(repository.business, uid) || !mayPayStaffMember(repository.person, uid))
    return undefined;
  const profile = await firstValueFrom(watchSalaryOf(repository, uid)).catch(() => null);
  return profile && !hasPerJobPay(effectivePayScheme(profile)) ? undefined : job;
}

/** He is reminded while he has the job in mind. */
export async function offerToWriteEarning(session: SessionState, job: AppointmentRecord): Promise<void> {
  const goes = await confirmAction({
    title: 'Ustanın hak edişini yaz',
    text: `${job.musteriAd} işi teslim edildi. Ustanın hak edişini şimdi yazarsan ustanın ekranında ve cuma ödemesinde görünür.`,
    yes: 'Hak edişe git',
    destructive: false,
  });
  if (goes) await writeEarning(session, job);
}
