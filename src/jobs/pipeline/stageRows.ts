import type { WorkStage } from '#/jobs/pages';
import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonth, formatDayMonthTime, formatTimeOfDay } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import {
  appointmentStateLabel,
  compareAppointmentsByTime,
  countsAsWork,
  isAppointmentOpen,
  isOpenUrgentAppointment,
  isSurveyAppointment,
  isUnderway,
} from '#/model/appointmentState';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';

export interface StageRow {
  id: string;
  title: string;
  subtitle: string;
  state: string;
  tone: StatusTone;
  urgent: boolean;
  /** What a tap leads to. */
  target: { visit: AppointmentRecord } | { survey: AppointmentRecord } | { sale: QuoteRecord };
}

export interface StageLists {
  appointments: readonly AppointmentRecord[];
  sales: readonly QuoteRecord[];
  surveysAwaitingJob: readonly AppointmentRecord[];
  jobsAwaitingCheck: readonly AppointmentRecord[];
}

type Job = AppointmentRecord;

/** The work that waits in a stage, in the order in which somebody should look at it. */
export function stageRows(stage: WorkStage, lists: StageLists, now: Date): StageRow[] {
  const jobs = lists.appointments.filter(countsAsWork).sort(compareAppointmentsByTime);
  const work = jobs.filter((one) => !isSurveyAppointment(one));
  const when = ({ zaman }: Job) => formatTimeOfDay(zaman, now);
  const technician = (one: Job) => one.atananAd || 'usta atanmadı';

  switch (stage) {
    case 'kesif':
      return jobs
        .filter((one) => isSurveyAppointment(one) && isAppointmentOpen(one))
        .map((one) => ({
          ...visitRow(one, [when(one), technician(one)]),
          tone: one.durum === 'bekliyor' ? 'sonuk' : 'uyari',
        }));
    case 'planlama':
      return [
        ...lists.sales.map(saleRow),
        ...lists.surveysAwaitingJob.map(surveyRow),
        ...work
          .filter((one) => one.durum === 'bekliyor')
          .map((one) => ({
            ...visitRow(one, [when(one), technician(one)]),
            state: one.atananAd ? 'Planlı' : 'Atanmadı',
            tone: one.atananAd ? ('sonuk' as const) : ('uyari' as const),
          })),
      ];
    case 'sahada':
      return work.filter(isUnderway).map((one) => ({
        ...visitRow(one, [when(one), one.atananAd]),
        tone: one.durum === 'yolda' ? 'bilgi' : 'uyari',
      }));
    case 'kontrol':
      return lists.jobsAwaitingCheck.map((one) => ({
        ...visitRow(one, [formatDayMonthTime(one.zaman), one.atananAd]),
        tone: one.kontrol === 'eksik' ? 'uyari' : 'bilgi',
      }));
  }
}

const visitRow = (one: Job, details: string[]) => ({
  id: one.id,
  title: one.musteriAd || 'Müşteri',
  subtitle: joinNonBlankWithDot([...details, one.aciklama.trim()]),
  state: appointmentStateLabel(one),
  urgent: isOpenUrgentAppointment(one),
  target: { visit: one },
});

const needsDay = { state: 'İş günü ver', tone: 'uyari', urgent: false } as const;

const saleRow = (one: QuoteRecord): StageRow => ({
  ...needsDay,
  id: one.id,
  title: one.musteriAd || 'Müşteri',
  subtitle: joinNonBlankWithDot([
    'Satış oldu · iş günü bekliyor',
    quoteNumberLabel(one),
    formatLira(quoteNetTotal(one)),
  ]),
  target: { sale: one },
});

const surveyRow = (one: Job): StageRow => ({
  ...needsDay,
  id: one.id,
  title: one.musteriAd || 'Müşteri',
  subtitle: joinNonBlankWithDot([
    'Keşif yapıldı · iş randevusu bekliyor',
    formatDayMonth(one.zaman),
    one.atananAd,
  ]),
  target: { survey: one },
});
