import { map } from 'rxjs';
import {
  between,
  type FieldFilter,
  readListSoon,
  readNow,
  sumOfField,
  watchList,
  watchOne,
} from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { mapRecords, watchWholeList } from '#/data/watchWholeList';
import { compareByDateDescending, compareByNamePlain } from '#/kit/text/order';
import { commissionPayment, salaryPayment, technicianPayment } from '#/model/olderPayments';
import { payProfile } from '#/model/payProfile';
import { type StaffMovementDirection, staffMovement } from '#/model/staffMovement';

export const watchSalaries = (repository: DataRepository) =>
  watchList({ path: repository.path('maaslar') }, payProfile.read).pipe(
    map((found) => found.sort(compareByNamePlain)),
  );

/** `watchSalaries` for what is paid by them. */
export const watchWholeSalaries = (repository: DataRepository) =>
  watchWholeList({ path: repository.path('maaslar') }, payProfile.read);

export const watchSalaryOf = (repository: DataRepository, memberId: string) =>
  watchOne(repository.path('maaslar', memberId), payProfile.read);

/** The account of one member, or of all; newest first: so many, or all since a day. */
export const watchStaffTransactions = (
  repository: DataRepository,
  { memberId, since, limit }: { memberId?: string; since?: Date; limit?: number },
) =>
  watchWholeList(
    {
      path: repository.path('personelHareketleri'),
      filters: [
        ...(memberId ? [['kisiUid', '==', memberId] as const] : []),
        ...(since ? [['tarih', '>=', since] as const] : []),
      ],
      order: '-tarih',
      limit,
    },
    staffMovement.read,
  );

export const staffTransactionAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('personelHareketleri', id), staffMovement.read);

/** What has come to a member's account since then; what is dated ahead was there before. */
export const staffTransactionsSince = (repository: DataRepository, memberId: string, since: Date) =>
  readListSoon(
    {
      path: repository.path('personelHareketleri'),
      filters: [['kisiUid', '==', memberId], ...between('tarih', since, new Date())],
      order: '-tarih',
    },
    staffMovement.read,
    2,
  );

/** Money that its receiver says he didn't get, as long as nobody has put it right. */
export const watchDisputedPayments = (repository: DataRepository) =>
  watchList(
    { path: repository.path('personelHareketleri'), filters: [['onay', '==', 'itiraz']] },
    staffMovement.read,
  ).pipe(map((found) => found.filter((one) => !one.iptal).sort(compareByDateDescending)));

/** `period` is a month key: "2026-03". */
export const watchStaffTransactionsForPeriod = (repository: DataRepository, period: string) =>
  watchWholeList(
    { path: repository.path('personelHareketleri'), filters: [['donem', '==', period]], limit: 1000 },
    staffMovement.read,
  );

export const watchSalaryPayments = (repository: DataRepository, memberId: string) =>
  watchList(
    { path: repository.path('maasOdemeleri'), filters: [['kisiId', '==', memberId]], limit: 300 },
    salaryPayment.read,
  ).pipe(map((found) => found.sort(compareByDateDescending)));

export const watchSalaryPaymentsForPeriod = (repository: DataRepository, period: string) =>
  watchWholeList(
    { path: repository.path('maasOdemeleri'), filters: [['donem', '==', period]] },
    salaryPayment.read,
  );

export const watchTechnicianPayments = (
  repository: DataRepository,
  {
    technicianUid,
    since,
    limit = since ? undefined : 500,
  }: { technicianUid?: string; since?: Date; limit?: number } = {},
) =>
  watchWholeList(
    {
      path: repository.path('ustaOdemeleri'),
      filters: [
        ...(technicianUid ? [['ustaUid', '==', technicianUid] as const] : []),
        ...(since ? [['tarih', '>=', since] as const] : []),
      ],
      order: '-tarih',
      limit,
    },
    technicianPayment.read,
  );

export const watchCommissionPaymentsForPeriod = (repository: DataRepository, period: string) =>
  watchWholeList(
    { path: repository.path('primOdemeleri'), filters: [['donem', '==', period]] },
    commissionPayment.read,
  ).pipe(mapRecords((found) => found.filter((one) => !one.iptal)));

/** What the entries of one direction have changed in a member's balance, over all years. */
export const sumOfStaffTransactions = (
  repository: DataRepository,
  memberId: string,
  direction: StaffMovementDirection,
) =>
  sumOfField(
    {
      path: repository.path('personelHareketleri'),
      filters: [
        ['kisiUid', '==', memberId],
        ['yon', '==', direction],
      ],
    },
    'etki',
  );

/** What a technician has earned job by job: surveys earn nothing, and some jobs were paid on their own. */
export async function sumOfJobEarnings(repository: DataRepository, technicianUid: string): Promise<number> {
  const sumOf = (...more: FieldFilter[]) =>
    sumOfField(
      {
        path: repository.path('randevular'),
        filters: [['atananUid', '==', technicianUid], ['durum', '==', 'tamam'], ...more],
      },
      'hakedis',
    );
  const [all, surveys, paid] = await Promise.all([
    sumOf(),
    sumOf(['tur', '==', 'kesif']),
    sumOf(['hakedisOdeme', '>', new Date(0)]),
  ]);
  return all - surveys - paid;
}

/** Older payments to a technician; newer ones stand in his account. */
export async function sumOfTechnicianPayments(
  repository: DataRepository,
  technicianUid: string,
  kind: 'odeme' | 'avans',
): Promise<number> {
  const sumOf = (...more: FieldFilter[]) =>
    sumOfField(
      {
        path: repository.path('ustaOdemeleri'),
        filters: [['ustaUid', '==', technicianUid], ['tur', '==', kind], ...more],
      },
      'tutar',
    );
  const [all, cancelled] = await Promise.all([sumOf(), sumOf(['iptal', '==', true])]);
  return all - cancelled;
}
