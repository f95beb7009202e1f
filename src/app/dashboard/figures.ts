import type { DashboardWork } from '#/app/dashboard/dashboardWork';
import { type DashboardPeriod, type DateFrame, periodStart, periodText } from '#/app/dashboard/period';
import { combinedLoadState, type LoadState, mapLoadState } from '#/kit/loadState';
import type { StatusTone } from '#/kit/statusTone';
import { daysBetween } from '#/kit/text/calendar';
import { formatMonthName } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import type { Icon } from '#/kit/views/icon';
import type { AppointmentRecord } from '#/model/appointment';
import type { CollectionRecord } from '#/model/collection';
import type { JobRecord } from '#/model/job';
import { countedWork } from '#/reports/month/countedWork';
import IconHourglass from '~icons/ic/baseline-hourglass-bottom';
import IconTrendingUp from '~icons/ic/baseline-trending-up';
import IconPayments from '~icons/ic/outline-payments';
import IconTaskAlt from '~icons/ic/outline-task-alt';

export interface DashboardFigure {
  icon: Icon;
  label: string;
  /** "Bu hafta" */
  period: string;
  value: LoadState<{ text: string; caption: string }>;
  tone: StatusTone;
  /** 1 is the whole way to the target. */
  progress?: number | undefined;
}

export interface DashboardMoney {
  collections: LoadState<readonly CollectionRecord[]>;
  monthJobs: LoadState<readonly JobRecord[]>;
  completedVisits: LoadState<readonly AppointmentRecord[]>;
}

interface Shown {
  period: DashboardPeriod;
  frame: DateFrame;
  /** What the month should bring; 0 without a target. */
  target: number;
}

/** How the business does: money in, money out there, work done, the month. */
export function dashboardFigures(
  { appointments, receivables, acceptedSales, day }: DashboardWork,
  { collections, monthJobs, completedVisits }: DashboardMoney,
  { period, frame, target }: Shown,
): DashboardFigure[] {
  const start = periodStart(period, frame);
  const turnover = mapLoadState(
    combinedLoadState([monthJobs, acceptedSales]),
    () =>
      countedWork(
        { jobs: monthJobs.value!, acceptedSales: acceptedSales.value! },
        frame.month,
        frame.tomorrow,
      ).turnover,
  );
  return [
    {
      icon: IconPayments,
      label: 'Tahsilat',
      period: periodText(period, frame),
      tone: 'tamam',
      value: mapLoadState(collections, (all) => {
        const taken = all.filter((one) => one.tarih >= start);
        return {
          text: formatLira(sumOf(taken, (one) => one.tutar)),
          caption: taken.length > 0 ? `${taken.length} ödeme alındı` : 'Henüz ödeme alınmadı',
        };
      }),
    },
    {
      icon: IconHourglass,
      label: 'Açık alacak',
      period: 'Şu an',
      tone: receivables.value?.overdue ? 'uyari' : 'sonuk',
      value: mapLoadState(receivables, ({ total, customers, overdue }) => ({
        text: formatLira(total),
        caption: total === 0 ? 'Alacak yok' : `${customers} müşteri · ${overdue} gecikmiş`,
      })),
    },
    {
      icon: IconTaskAlt,
      label: 'Biten iş',
      period: periodText(period, frame),
      tone: 'sonuk',
      value:
        period === 'bugun'
          ? mapLoadState(appointments, () => ({
              text: `${day.done} / ${day.today.length}`,
              caption: `${day.underway} sahada, ${day.queued} sırada`,
            }))
          : mapLoadState(completedVisits, (visits) => {
              const finished = visits.filter((one) => one.zaman >= start).length;
              const days = daysBetween(frame.today, start) + 1;
              return { text: String(finished), caption: averageJobsCaption(finished, days) };
            }),
    },
    {
      icon: IconTrendingUp,
      label: 'Ciro',
      period: formatMonthName(frame.month),
      tone: 'sonuk',
      value: mapLoadState(turnover, (amount) => ({
        text: formatLira(amount),
        caption: revenueTargetCaption(amount, target),
      })),
      progress: target >= 1 && turnover.value !== undefined ? turnover.value / target : undefined,
    },
  ];
}

export function averageJobsCaption(finished: number, days: number): string {
  if (finished < 1) return 'Henüz biten iş yok';
  const average = roundAwayFromZero((finished * 10) / Math.max(days, 1)) / 10;
  return `Günde ortalama ${String(average).replace('.', ',')} iş`;
}

export const revenueTargetCaption = (revenue: number, target: number) =>
  target < 1
    ? 'Aylık hedef konmadı'
    : `Aylık hedef ${formatLira(target)} · %${roundAwayFromZero((revenue * 100) / target)}`;
