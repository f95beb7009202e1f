import {
  catchError,
  combineLatest,
  distinctUntilChanged,
  map,
  NEVER,
  type Observable,
  startWith,
} from 'rxjs';
import {
  between,
  type ConfirmedList,
  type FieldFilter,
  type Question,
  readList,
  readNow,
  readOne,
  watchConfirmedList,
  watchList,
  watchOne,
} from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { watchKnownList } from '#/data/watchKnownList';
import { mapRecords, showWholeList, watchWholeList } from '#/data/watchWholeList';
import { addDays, momentAt } from '#/kit/text/calendar';
import { once } from '#/kit/text/order';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { compareAppointmentsByTime, openAppointmentStates } from '#/model/appointmentState';
import { usesPlanningCalendar } from '#/model/rights';
import { isSalesRepresentative } from '#/model/user';

const questionOf = (repository: DataRepository, question: Omit<Question, 'path'>): Question => ({
  path: repository.path('randevular'),
  ...question,
});
const appointments = (repository: DataRepository, question: Omit<Question, 'path'>) =>
  watchList(questionOf(repository, question), appointment.read);

/** Sales staff find only the visits of their own customers. */
const own = (repository: DataRepository) => repository.scopeToCurrentUser('satisciUid');

const earliestFirst = (found: AppointmentRecord[]) => found.sort(compareAppointmentsByTime);

export const watchAppointment = (repository: DataRepository, id: string) =>
  watchOne(repository.path('randevular', id), appointment.read);

/** For steps that others may have taken meanwhile. */
export const appointmentAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('randevular', id), appointment.read);

/** For what can't be undone: fails without a connection, since this phone may be behind. */
export const loadAppointmentFromServer = (repository: DataRepository, id: string) =>
  readOne(repository.path('randevular', id), appointment.read, 'server');

/** A salesperson who gives appointments sees everybody's, or he would give hours that are taken. */
export const watchAppointmentsBetween = (repository: DataRepository, start: Date, end: Date) =>
  appointments(repository, {
    filters: [
      ...(usesPlanningCalendar(repository.person, repository.business) ? [] : own(repository)),
      ...between('zaman', start, end),
    ],
    order: 'zaman',
  });

/**
 * The jobs of one technician, oldest first. Says whether the server has agreed: a kept finish of a job, or the
 * closing of a sign-in, isn't judged by half a list from the phone.
 */
export const watchAppointmentsOfTechnicianSince = (
  repository: DataRepository,
  uid: string,
  start: Date,
): Observable<ConfirmedList<AppointmentRecord>> =>
  watchConfirmedList(
    questionOf(repository, {
      filters: [
        ['atananUid', '==', uid],
        ['zaman', '>=', start],
      ],
      order: '-zaman',
      limit: 200,
    }),
    appointment.read,
  ).pipe(map((list) => ({ ...list, records: earliestFirst(list.records) })));

/** Older visits that join a list once they are read: it is shown before, and goes on without them if they can't be. */
const withoutWaiting = (failure: string) => (older: Observable<AppointmentRecord[]>) =>
  older.pipe(
    catchError((error) => {
      console.error(failure, error);
      return NEVER;
    }),
    startWith<AppointmentRecord[]>([]),
    // Mostly there are none, and the day isn't drawn anew for that.
    distinctUntilChanged((before, now) => before.length + now.length === 0),
  );

/**
 * His latest jobs, and what the final check has sent back to him, however long ago: a part may take months to come, and
 * only he can say that it is done. His day doesn't wait for those.
 */
export function watchJobsOfTechnician(repository: DataRepository, uid: string, start: Date) {
  const sentBack = appointments(repository, {
    filters: [
      ['atananUid', '==', uid],
      ['kontrol', '==', 'eksik'],
    ],
  }).pipe(withoutWaiting('Geri gönderilen işler okunamadı: '));
  return combineLatest([watchAppointmentsOfTechnicianSince(repository, uid, start), sentBack]).pipe(
    map(([latest, older]) => ({ ...latest, records: earliestFirst(once(older, latest.records)) })),
  );
}

/** Whatever still lies with him, asked of the server. */
export const loadAppointmentsOfTechnician = (repository: DataRepository, uid: string) =>
  readList(
    questionOf(repository, {
      filters: [
        ['atananUid', '==', uid],
        ['durum', 'in', openAppointmentStates],
      ],
    }),
    appointment.read,
    'server',
  ).then(earliestFirst);

/** Finished work of a period, without sales meetings. All of it: a large team finishes a thousand jobs a month. */
export const watchCompletedAppointmentsBetween = (repository: DataRepository, start: Date, end: Date) =>
  showWholeList(
    questionOf(repository, {
      filters: [['durum', '==', 'tamam'], ...between('zaman', start, end)],
      order: 'zaman',
    }),
    appointment.read,
  ).pipe(mapRecords((found) => found.filter((one) => one.tur !== 'gorusme')));

/** Newest first; of one technician, or of all: so many, or all since a day. */
export const watchCompletedAppointments = (
  repository: DataRepository,
  {
    technicianUid,
    since,
    limit = since ? undefined : 1000,
  }: { technicianUid?: string; since?: Date; limit?: number } = {},
) =>
  watchWholeList(
    questionOf(repository, {
      filters: [
        ...(technicianUid ? [['atananUid', '==', technicianUid] as const] : []),
        ['durum', '==', 'tamam'],
        ...(since ? [['zaman', '>=', since] as const] : []),
      ],
      order: '-zaman',
      limit,
    }),
    appointment.read,
  );

export const loadAppointmentsOfCustomer = (repository: DataRepository, customerId: string) =>
  readList(
    questionOf(repository, { filters: [['musteriId', '==', customerId]], limit: 400 }),
    appointment.read,
  );

/** What the final check found incomplete: somebody has to go to this customer again. */
export const watchWorkSentBack = (repository: DataRepository, customerId: string) =>
  appointments(repository, {
    filters: [
      ['musteriId', '==', customerId],
      ['kontrol', '==', 'eksik'],
    ],
  });

/** What a technician has finished and the office still has to check. */
export const watchJobsAwaitingCheck = (repository: DataRepository) =>
  appointments(repository, { filters: [['kontrol', 'in', ['bekliyor', 'eksik']]], limit: 200 }).pipe(
    map(earliestFirst),
  );

/**
 * What a team has approved without an amount. Whoever writes the amount ties a job to the visit: the server then takes
 * the visit off this list, and his own phone does so before, also without a connection.
 */
export const watchWorkWithoutAmount = (repository: DataRepository) =>
  appointments(repository, { filters: [['tutar', '==', 'bekliyor']], limit: 200 }).pipe(
    map((found) => earliestFirst(found.filter((one) => !one.isId))),
  );

/** Surveys after which nothing has been planned or quoted: from the quote on, that is what waits. */
export const watchSurveysAwaitingJob = (repository: DataRepository) =>
  appointments(repository, {
    filters: [
      ['tur', '==', 'kesif'],
      ['durum', '==', 'tamam'],
    ],
    order: '-zaman',
    limit: 100,
  }).pipe(map((found) => found.filter((one) => !one.sonrakiRandevuId && !one.verilenTeklifId)));

/**
 * The whole plan, also for a salesperson who gives appointments. Who is at work that was left over from before isn't
 * free either.
 */
export function watchPlanningAppointments(repository: DataRepository, since: Date) {
  const underwayBefore = appointments(repository, {
    filters: [
      ['tur', 'in', ['is', 'kesif']],
      ['durum', 'in', ['yolda', 'basladi']],
      ['zaman', '<', since],
    ],
    order: '-zaman',
    limit: 50,
  }).pipe(withoutWaiting('Önceki günlerin işleri okunamadı: '));
  const plan = appointments(repository, { filters: [['zaman', '>=', since]], order: 'zaman' });
  return combineLatest([plan, underwayBefore]).pipe(map(([latest, older]) => once(older, latest)));
}

export const watchAppointmentsSince = (repository: DataRepository, since: Date) =>
  watchKnownList(
    questionOf(repository, {
      filters: [...own(repository), ['zaman', '>=', since]],
      order: 'zaman',
    }),
    appointment.read,
    repository.person.id,
  );

/**
 * Work that nobody has finished, however long ago it was planned. Sellers find what they and their customers had in the
 * 30 days before, meetings too: whoever never marks one has some seventy, and those of last week come last.
 */
export function watchOpenAppointmentsBefore(repository: DataRepository, day: Date) {
  const isOpen: FieldFilter = ['durum', 'in', openAppointmentStates];
  const seller = own(repository);
  if (seller.length > 0 || isSalesRepresentative(repository.business)) {
    const lately = between('zaman', addDays(day, -30), day);
    return appointments(repository, { filters: [...seller, isOpen, ...lately], order: 'zaman', limit: 200 });
  }
  return appointments(repository, {
    filters: [['tur', 'in', ['is', 'kesif']], isOpen, ['zaman', '<', day]],
    order: '-zaman',
    limit: 50,
  }).pipe(map(earliestFirst));
}

/** Closing finished work began on this day; what is older is never asked about. */
const closingSince = momentAt(2026, 1, 12);

/** Finished work of the 30 days before that nobody has closed, latest first. */
export const watchUnclosedAppointmentsBefore = (repository: DataRepository, day: Date) => {
  const start = new Date(Math.max(addDays(day, -30).getTime(), closingSince.getTime()));
  return appointments(repository, {
    filters: [['durum', '==', 'tamam'], ...between('zaman', start, day)],
    order: '-zaman',
    limit: 200,
  }).pipe(map((found) => found.filter((one) => !one.kapanis && one.tur !== 'gorusme')));
};
