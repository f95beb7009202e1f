import { addDays, addMonths, atTime, daysBetween, isSameDay } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { type CustomerDeviceRecord, isMaintenanceDueSoon } from '#/model/device';
import { type JobRecord, jobBalanceDue, jobWorkSummary } from '#/model/job';
import { dueDatesOfRecurringExpense, type RecurringExpenseRecord } from '#/model/recurringExpense';
import type { PlannedNotification } from '#/platform/notifications';

export interface DailyWork {
  appointments: readonly AppointmentRecord[];
  /** The jobs are the team's, not the reader's own. */
  isTeam: boolean;
  /** A sales representative's own: he only meets customers. */
  areMeetings?: boolean;
  devices?: readonly CustomerDeviceRecord[];
  receivableJobs?: readonly JobRecord[];
  warrantyJobs?: readonly JobRecord[];
  expenses?: readonly RecurringExpenseRecord[];
  customerName: (customerId: string) => string;
}

/** A phone that isn't opened for a week still tells of each morning. */
const days = [0, 1, 2, 3, 4, 5, 6, 7];
/** Each takes eight ids. Taken elsewhere: 300 to 399 (shown at once), 600 to 619 (quotes), all from 1000 on. */
const firstIds = { jobs: 100, maintenance: 200, payments: 400, expenses: 700, warranties: 800 };

/** All ids that a run may use: each run begins by taking back the earlier one's. */
export const dailyReminderIds = Object.values(firstIds).flatMap((first) => days.map((day) => first + day));

/** What the phone tells of the coming week, without any server. */
export function dailyReminders(work: DailyWork, now: Date): PlannedNotification[] {
  const planned: PlannedNotification[] = [];
  const plan = (id: number, at: Date, text: Text | undefined) => {
    if (text && at > now) planned.push({ id, at, channel: 'gunluk', payload: 'bugun', ...text });
  };
  for (const day of days) {
    const today = addDays(now, day);
    const tomorrow = addDays(now, day + 1);
    plan(firstIds.jobs + day, atTime(today, 18), jobsText(work, tomorrow));
    plan(firstIds.payments + day, atTime(today, 18), paymentsText(work, tomorrow));
    plan(firstIds.warranties + day, atTime(today, 9, 30), warrantiesText(work, today));
    plan(firstIds.expenses + day, atTime(today, 9, 15), expensesText(work, today));
  }
  const thisMorning = atTime(now, 9);
  const morning = thisMorning > now ? thisMorning : atTime(addDays(now, 1), 9);
  plan(firstIds.maintenance, morning, maintenanceText(work, morning));
  return planned;
}

type Text = Pick<PlannedNotification, 'title' | 'body'>;

/** The title counts all, the body names three. */
const firstThree = <T>(records: readonly T[], line: (one: T) => string) =>
  records.slice(0, 3).map(line).join(' · ');

function jobsText({ appointments, isTeam, areMeetings }: DailyWork, day: Date): Text | undefined {
  const jobs = appointments
    .filter((one) => isAppointmentOpen(one) && isSameDay(one.zaman, day))
    .sort((a, b) => compareDates(a.zaman, b.zaman));
  if (jobs.length === 0) return undefined;
  return {
    title: isTeam
      ? `Yarın ekipte ${jobs.length} iş var`
      : `Yarın ${jobs.length} ${areMeetings ? 'görüşmen' : 'işin'} var`,
    body: firstThree(jobs, ({ zaman, musteriAd, aciklama }) => {
      const work = aciklama.trim();
      return `${formatTimeHm(zaman)} ${musteriAd}${work && `, ${work}`}`;
    }),
  };
}

function paymentsText({ receivableJobs = [], customerName }: DailyWork, day: Date): Text | undefined {
  const due = receivableJobs.filter(
    (one) => one.odemeGunu && isSameDay(one.odemeGunu, day) && jobBalanceDue(one) > 0,
  );
  if (due.length === 0) return undefined;
  const total = formatLira(sumOf(due, jobBalanceDue));
  return {
    title:
      due.length === 1 ? `Yarın ödeme alacaksın: ${total}` : `Yarın ${due.length} ödeme alacaksın: ${total}`,
    body: firstThree(due, (one) => `${customerName(one.musteriId)} ${formatLira(jobBalanceDue(one))}`),
  };
}

function maintenanceText({ devices = [] }: DailyWork, morning: Date): Text | undefined {
  const count = devices.filter((one) => isMaintenanceDueSoon(one, morning)).length;
  if (count === 0) return undefined;
  return { title: `${count} cihazın bakımı geldi`, body: 'Müşterilere hatırlatma göndermek için dokun.' };
}

/** Fifteen days before the end and on the last day. */
function warrantiesText({ warrantyJobs = [], customerName }: DailyWork, day: Date): Text | undefined {
  const ending = warrantyJobs
    .filter((one) => one.garantiAy > 0 && !one.garantiHatirlatildi && !one.iptal)
    .map((job) => ({ job, daysLeft: daysBetween(addMonths(job.tarih, job.garantiAy), day) }))
    .filter(({ daysLeft }) => daysLeft === 15 || daysLeft === 0);
  const [first, ...others] = ending;
  if (!first) return undefined;
  const left = (daysLeft: number) => (daysLeft === 0 ? 'bugün bitiyor' : `${daysLeft} gün kaldı`);
  if (others.length === 0) {
    return {
      title: `Garantisi ${left(first.daysLeft)}: ${customerName(first.job.musteriId)}`,
      body: `${jobWorkSummary(first.job)}. Müşteriye bakım önermek için dokun.`,
    };
  }
  return {
    title: `${ending.length} işin garantisi bitiyor`,
    body: firstThree(ending, ({ job, daysLeft }) => `${customerName(job.musteriId)} (${left(daysLeft)})`),
  };
}

function expensesText({ expenses = [] }: DailyWork, day: Date): Text | undefined {
  const due = expenses.filter((one) =>
    dueDatesOfRecurringExpense(one, day).some((date) => isSameDay(date, day)),
  );
  const [first, ...others] = due;
  if (!first) return undefined;
  if (others.length === 0) {
    return {
      title: `Bugün ödenecek: ${first.ad} ${formatLira(first.tutar)}`,
      body: 'Ödeyince "Ödendi" de, kasaya yazılsın.',
    };
  }
  const total = sumOf(due, (one) => one.tutar);
  return {
    title: `Bugün ${due.length} ödeme var: ${formatLira(total)}`,
    body: firstThree(due, ({ ad, tutar }) => `${ad} ${formatLira(tutar)}`),
  };
}
