/*
 * Turns the session's appointments and quotes into home cards about field work: jobs that run late
 * or too long, finished work to be checked, work without an amount, sales and surveys without a
 * work appointment, and promised times that are near or over. Each exported function narrows its
 * lists by rights or state, then maps them to lines whose `key` identifies the record and, for
 * some kinds, how bad its state is. Late jobs of earlier days take one of two forms: a line for
 * each job in a team, or a single line for somebody who works alone. Cards come back with empty
 * `lines` when nothing waits, except that `lateJobCards` returns no cards at all for those who
 * only sell.
 */
import type { AttentionView } from '#/app/attention/attentionView';
import type { HomeCard, HomeCardLine } from '#/app/attention/homeCard';
import { openAttentionGroupPage } from '#/app/attention/pages';
import { jobReviewPage } from '#/field/pages';
import { askForAmount } from '#/field/review/askForAmount';
import { appointmentsForPlanSection, carriedOverJobsHeading } from '#/jobs/earlierAppointments';
import { isLateToStart } from '#/jobs/lateness';
import { appointmentPage, dailyPlanPage, opensStage } from '#/jobs/pages';
import { openFollowUpJobEditor, planSale } from '#/jobs/planWork';
import { pushScreen } from '#/kit/pages/pageStack';
import { daysBetween, isSameDay } from '#/kit/text/calendar';
import {
  formatDateDdMmYyyy,
  formatDayMonth,
  formatTimeHm,
  formatTimeOfDay,
  relativeDayAndTime,
} from '#/kit/text/dates';
import { formatMinutesShort } from '#/kit/text/durations';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  countsAsWork,
  isAppointmentOverdue,
  isAppointmentOverrunning,
  isStartingWithinHour,
  isSurveyAppointment,
  isUrgent,
  lastActivityTime,
  overdueAppointmentLabel,
  runsSince,
} from '#/model/appointmentState';
import { awaitsDecision } from '#/model/awaitsDecision';
import { quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { isOwnAcceptedQuoteWithoutAppointment } from '#/model/quoteLists';
import { canSeeAppointment } from '#/model/rights';
import { whoGoes } from '#/model/technicianWhoLeft';
import { isSalesRepresentative } from '#/model/user';
import IconSurvey from '~icons/ic/outline-content-paste-search';
import IconEventAvailable from '~icons/ic/outline-event-available';
import IconFactCheck from '~icons/ic/outline-fact-check';
import IconPriceChange from '~icons/ic/outline-price-change';
import IconProblem from '~icons/ic/outline-report-problem';
import IconSchedule from '~icons/ic/outline-schedule';
import IconTimer from '~icons/ic/outline-timer';
import IconTimerOff from '~icons/ic/outline-timer-off';

/**
 * Takes the record while the card is built and returns the handler, so that the page opens on the
 * tap and not during the mapping.
 */
const opensVisit =
  ({ id }: AppointmentRecord) =>
  () =>
    pushScreen(appointmentPage, { appointmentId: id });
const opensReview =
  ({ id }: AppointmentRecord) =>
  () =>
    pushScreen(jobReviewPage, { appointmentId: id });

/**
 * A survey is named as such, because the device title is used only for other visits.
 */
const workOf = (one: AppointmentRecord) => (isSurveyAppointment(one) ? 'Keşif' : one.cihazBaslik);

/** Jobs that don't run as planned. */
export function lateJobCards(view: AttentionView): HomeCard[] {
  const { session, person, business, rights, now, customerOf } = view;
  // Whoever only sells has meetings, which are no work.
  if (rights.isSalesOnly || isSalesRepresentative(business)) return [];
  // The list may still be null, which counts as empty. `filter` makes a new array, so the sort
  // after it leaves the session's own order alone. Closed visits, those that don't count as work
  // and those this person may not see drop out here, so the three groups below needn't check
  // again.
  const visible = (session.openAppointments.value ?? [])
    .filter((one) => countsAsWork(one) && !one.kapanis && canSeeAppointment(person, business, one))
    .sort(compareAppointmentsByTime);
  // The same day is required, which keeps late jobs of other days out of this group; those come
  // through `earlier`.
  const lateToday = visible.filter((one) => isSameDay(one.zaman, now) && isLateToStart(one, now));
  const earlier = appointmentsForPlanSection(visible, now, business);
  // A job of an earlier day that is still running would otherwise stand on both cards. `includes`
  // compares by reference, so this relies on `appointmentsForPlanSection` handing back the same
  // record objects that it was given.
  const overrunning = visible.filter((one) => isAppointmentOverrunning(one, now) && !earlier.includes(one));
  // A team gets a plain count, while somebody who works alone gets the same heading that
  // `earlierJobsLine` uses as its title.
  const ofEarlierDays = business.isletme
    ? `${earlier.length} iş önceki günlerden açık`
    : carriedOverJobsHeading(earlier, now);

  return [
    {
      kind: 'gecikti',
      title: earlier.length > 0 ? 'Geciken işler' : 'Saatinde başlamayan işler',
      area: 'SAHA',
      icon: IconSchedule,
      severity: 'uyari',
      summary: joinNonBlankWithDot([
        earlier.length > 0 ? ofEarlierDays : '',
        lateToday.length > 0 ? `${lateToday.length} iş saatinde başlamadı` : '',
      ]),
      // Today's customers are waiting at this moment.
      lines: [
        ...lateToday.map((one) => ({
          key: `gecikti:${one.id}`,
          title: customerOf(one),
          subtitle: joinNonBlankWithDot([
            `${formatTimeHm(one.zaman)} planlıydı`,
            workOf(one),
            whoGoes(one, business),
          ]),
          onTap: opensVisit(one),
        })),
        ...(business.isletme
          ? earlier.map((one) => earlierJobLine(one, view))
          : earlierJobsLine(earlier, view)),
      ],
      onTap: openAttentionGroupPage('gecikti', 'Geciken işler'),
    },
    {
      kind: 'suresiAsti',
      title: 'Planlı süresini aşan işler',
      area: 'SAHA',
      icon: IconTimerOff,
      severity: 'uyari',
      summary: `${overrunning.length} iş planlı süresini aştı`,
      lines: overrunning.map((one) => {
        // Whole minutes since the job began to run, rounded down: 95 minutes and 40 seconds give
        // 95. The difference is in milliseconds, hence the division by 60,000.
        const minutes = Math.floor((now.getTime() - runsSince(one).getTime()) / 60_000);
        const times = `${formatMinutesShort(one.sure)} planlandı, ${formatMinutesShort(minutes)} oldu`;
        return {
          key: `asti:${one.id}`,
          title: customerOf(one),
          subtitle: joinNonBlankWithDot([times, whoGoes(one, business)]),
          onTap: opensVisit(one),
        };
      }),
      onTap: openAttentionGroupPage('suresiAsti', 'Planlı süresini aşan işler'),
    },
  ];
}

/** A team's job is told anew each day that it stays open, for a week: then nobody will mark it any more. */
function earlierJobLine(one: AppointmentRecord, { business, now, customerOf }: AttentionView): HomeCardLine {
  // `now` comes first, so a visit in the past gives a positive number: 1 for yesterday, which has
  // its own word, and for example 4 for "4 gün önceden".
  const days = daysBetween(now, one.zaman);
  const since = days === 1 ? 'Dünden' : `${days} gün önceden`;
  // Only these two states have their own wording; any other value of `durum` finds no entry and
  // falls back to "başlamadı".
  const state = { basladi: 'bitirilmedi', yolda: 'yolda kaldı' }[one.durum as string] ?? 'başlamadı';
  // The day count in the key stops at 7. A job open for 3 days ends in `:3` and gets a new key
  // tomorrow, while 7, 8 and 40 days all end in `:7`, so the key no longer changes.
  return {
    key: `eski:${one.id}:${Math.min(days, 7)}`,
    title: customerOf(one),
    subtitle: joinNonBlankWithDot([
      `${since} kaldı, ${state}`,
      workOf(one),
      whoGoes(one, business) || 'usta atanmadı',
    ]),
    onTap: opensVisit(one),
  };
}

/** Whoever works alone is told once a day, of all together. */
function earlierJobsLine(
  earlier: readonly AppointmentRecord[],
  { now, customerOf }: AttentionView,
): HomeCardLine[] {
  const [first, ...others] = earlier;
  // With no earlier jobs there must be no line, or the card would show up for nothing.
  if (!first) return [];
  const names = earlier.slice(0, 3).map(customerOf);
  // At most three customers are named and the rest are counted: five jobs give three names and "2
  // iş daha". With three or fewer this stays blank and is left to `joinNonBlankWithDot` to drop.
  const more = earlier.length > 3 ? `${earlier.length - 3} iş daha` : '';
  // A single job is described in full and opens its own page; several are only named and open the
  // daily plan. The key holds today's date and no job id, so it stays the same through the day
  // even if a job is added or finished.
  const isOne = others.length === 0;
  return [
    {
      key: `eskiler:${formatDateDdMmYyyy(now)}`,
      title: carriedOverJobsHeading(earlier, now),
      subtitle: joinNonBlankWithDot(
        isOne
          ? [customerOf(first), relativeDayAndTime(first.zaman, now), overdueAppointmentLabel(first).text]
          : [...names, more],
      ),
      onTap: isOne ? opensVisit(first) : () => pushScreen(dailyPlanPage),
    },
  ];
}

/** Finished work that isn't handed over yet. */
export function finalCheckCards({ session, business, customerOf }: AttentionView): HomeCard[] {
  const checks = session.jobsAwaitingCheck.value;
  // Open defects alone don't put a job here: if it also awaits a decision, it belongs with the
  // jobs that wait for the final check.
  const isWithTechnician = (one: AppointmentRecord) =>
    one.kontrol === 'eksik' && !awaitsDecision(one, business);
  const incomplete = checks.filter(isWithTechnician);
  // The exact opposite of the filter above, so that every job awaiting a check lands on one of the
  // two cards and never on both.
  const waiting = checks.filter((one) => !isWithTechnician(one));
  return [
    {
      kind: 'eksik',
      title: 'Eksiği açık işler',
      area: 'SON KONTROL',
      icon: IconProblem,
      severity: 'uyari',
      summary: `${incomplete.length} işte eksik açık`,
      lines: incomplete.map((one) => ({
        key: `eksik:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([
          `${one.eksikler.filter((item) => !item.kapandi).length} eksik`,
          one.atananAd,
        ]),
        onTap: opensReview(one),
      })),
      onTap: opensStage('kontrol'),
    },
    {
      kind: 'kontrol',
      title: 'Son kontrol bekleyen işler',
      area: 'SON KONTROL',
      icon: IconFactCheck,
      severity: 'bilgi',
      summary: `${waiting.length} iş son kontrol bekliyor`,
      lines: waiting.map((one) => ({
        key: `kontrol:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([`Bitti ${formatDayMonth(lastActivityTime(one))}`, one.atananAd]),
        onTap: opensReview(one),
      })),
      onTap: opensStage('kontrol'),
    },
  ];
}

/** Approved work for which nobody has asked the customer for money. */
export function missingAmountCard({ session, customerOf }: AttentionView): HomeCard {
  const jobs = session.workWithoutAmount.value;
  const title = 'Tutarı yazılmayan işler';
  return {
    kind: 'tutar',
    title,
    area: 'KASA',
    icon: IconPriceChange,
    severity: 'uyari',
    summary: `${jobs.length} işin müşteri tutarı yazılmadı`,
    lines: jobs.map((one) => ({
      key: `tutar:${one.id}`,
      title: customerOf(one),
      subtitle: joinNonBlankWithDot([formatDayMonth(one.zaman), one.atananAd, one.aciklama]),
      // The tap asks for the amount straight away instead of opening the visit first.
      onTap: () => askForAmount(session.repository, one),
    })),
    onTap: openAttentionGroupPage('tutar', title),
  };
}

/** Sold or surveyed, and without a day for the work. */
export function planningCards({ session, person, rights, customerOf }: AttentionView): HomeCard[] {
  // The office sees every sale without an appointment; anybody else sees only the accepted quotes
  // that count as their own. The card's own tap follows the same split and leads to the planning
  // stage for the office alone, while the lines can be tapped by both.
  const sales = session.salesAwaitingAppointment.value.filter(
    (one) => rights.isOffice || isOwnAcceptedQuoteWithoutAppointment(rights, one, person.id),
  );
  // Unlike the sales, the surveys aren't narrowed by person here.
  const surveys = session.surveysAwaitingJob.value;
  return [
    {
      kind: 'isBaslangici',
      title: 'İş başlangıcı bekleyen satışlar',
      area: 'PLAN',
      icon: IconEventAvailable,
      severity: 'uyari',
      summary: `${sales.length} satış iş randevusu bekliyor`,
      lines: sales.map((one) => ({
        key: `baslangic:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([
          quoteNumberLabel(one),
          formatLira(quoteNetTotal(one)),
          one.cihazBaslik,
        ]),
        onTap: () => planSale(session, one),
      })),
      onTap: rights.isOffice ? opensStage('planlama') : undefined,
    },
    {
      kind: 'kesif',
      title: 'İş randevusu bekleyen keşifler',
      area: 'PLAN',
      icon: IconSurvey,
      severity: 'uyari',
      summary: `${surveys.length} keşif iş randevusu bekliyor`,
      lines: surveys.map((one) => ({
        key: `kesif:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([`Keşif ${formatDayMonth(one.zaman)}`, one.atananAd]),
        onTap: () => openFollowUpJobEditor(session, one),
      })),
      onTap: opensStage('planlama'),
    },
  ];
}

/**
 * Nobody has started, and the hour that the customer was promised is near or over. What lies nearest to it comes first:
 * a promise of years ago belongs to a visit that nobody marked.
 */
export function promisedTimeCard({ session, business, now, customerOf }: AttentionView) {
  // Distance in milliseconds, whether the time lies ahead or behind. The `!` requires that both
  // filters below let through only visits with a `sozZamani`.
  const distance = ({ sozZamani }: AppointmentRecord) => Math.abs(now.getTime() - sozZamani!.getTime());
  const promised = (session.openAppointments.value ?? [])
    .filter((one) => isAppointmentOverdue(one, now) || isStartingWithinHour(one, now))
    .map((visit) => {
      const hasPassed = isAppointmentOverdue(visit, now);
      // A passed promise outweighs urgency: passed and urgent is 0, passed 1, near and urgent 2,
      // near 3. Adding 2 for the one and 1 for the other keeps the four ranks apart.
      return { visit, hasPassed, rank: (hasPassed ? 0 : 2) + (isUrgent(visit) ? 0 : 1) };
    })
    .sort((a, b) => a.rank - b.rank || distance(a.visit) - distance(b.visit));
  // As soon as one promise has passed, the summary counts only those. With two passed and three
  // near it speaks of 2, though the card has five lines.
  const passed = promised.filter((one) => one.hasPassed).length;
  // The line's key ends in `yakin` or `gecti`, so a visit that was seen while its time was near
  // counts as new once that time has passed.
  const card: HomeCard = {
    kind: 'soz',
    title: 'Söz verilen süre',
    area: 'SAHA',
    icon: IconTimer,
    severity: 'uyari',
    summary:
      passed > 0
        ? `${passed} işte müşteriye verilen süre geçti`
        : `${promised.length} işte söz verilen süre yaklaşıyor`,
    lines: promised.map(({ visit, hasPassed }) => ({
      key: `soz:${visit.id}:${hasPassed ? 'gecti' : 'yakin'}`,
      title: `${isUrgent(visit) ? 'Acil · ' : ''}${customerOf(visit)}`,
      subtitle: joinNonBlankWithDot([
        hasPassed ? 'Süre geçti' : 'Süre yaklaşıyor',
        `söz ${formatTimeOfDay(visit.sozZamani!, now)}`,
        whoGoes(visit, business) || 'usta atanmadı',
      ]),
      onTap: opensVisit(visit),
    })),
    onTap: openAttentionGroupPage('soz', 'Söz verilen süre'),
  };
  // `isBroken` lets the caller tell a promise already missed from one that is only close, without
  // reading the card's texts.
  return { card, isBroken: passed > 0 };
}
