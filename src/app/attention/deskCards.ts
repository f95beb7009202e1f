/*
 * Builds three home cards about money that waits to be settled: cash handed over and not yet
 * confirmed, payments reported as not received, and cancelled jobs with something left to refund.
 * The lists come from the session and are narrowed first, so that a card's count and its lines are
 * taken from the same array. The three cards are returned even when their lists are empty, and an
 * empty `lines` then marks a card with nothing to show. Nothing is changed while the cards are
 * built; screens and the refund sheet open only from the tap handlers.
 */
import type { AttentionView } from '#/app/attention/attentionView';
import type { HomeCard } from '#/app/attention/homeCard';
import { openAttentionGroupPage } from '#/app/attention/pages';
import { cashDeskPage } from '#/cash/pages';
import { refundableOfJob } from '#/jobs/actions/refundableOfJob';
import { pushScreen } from '#/kit/pages/pageStack';
import { addDays } from '#/kit/text/calendar';
import { formatDayMonth, formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { jobWorkSummary } from '#/model/job';
import { mayPayStaffMember } from '#/model/rights';
import { staffAccountPage, staffPayListPage } from '#/payroll/pages';
import IconWallet from '~icons/ic/outline-account-balance-wallet';
import IconProblem from '~icons/ic/outline-report-problem';
import IconUndo from '~icons/ic/round-undo';

/** What staff and customers wait for from whoever keeps a team's desk. */
export function deskCards({ session, person, business, now, customerOf }: AttentionView): HomeCard[] {
  const handovers = session.waitingHandovers.value;
  // A dispute is listed only if this person may pay the staff member concerned, so two people can
  // see different counts for the same session.
  const disputed = session.disputedPayments.value.filter((one) => mayPayStaffMember(person, one.kisiUid));
  // One disputed payment of somebody in `muhasebe` is enough to set `departments` for the whole
  // card, not just for that line. A `kisiUid` that isn't in `ekip` counts as not being in that
  // department.
  const concernsAccountant = disputed.some((one) =>
    business.ekip[one.kisiUid]?.departmanlar.includes('muhasebe'),
  );
  const since = addDays(now, -30);
  // A cancelled job without a cancellation date is left out, as is one with nothing left to
  // refund. A job cancelled exactly at `since` still counts.
  const refunds = session.cancelledJobs.value.filter(
    (job) => job.iptal?.tarih && job.iptal.tarih >= since && refundableOfJob(job) > 0,
  );
  const opensDesk = () => pushScreen(cashDeskPage);
  return [
    {
      kind: 'nakit',
      title: 'Teslim alınacak nakit',
      area: 'KASA',
      icon: IconWallet,
      severity: 'uyari',
      summary: `${handovers.length} nakit teslimi onay bekliyor`,
      lines: handovers.map(({ id, kisiAd, tutar, tarih }) => ({
        key: `nakit:${id}`,
        title: kisiAd,
        subtitle: `${formatLira(tutar)} teslim etti · ${formatDayMonthTime(tarih)}`,
        onTap: opensDesk,
      })),
      onTap: opensDesk,
    },
    {
      kind: 'nakit',
      title: 'Alınmadığı bildirilen ödemeler',
      area: 'KASA',
      icon: IconProblem,
      severity: 'uyari',
      summary: `${disputed.length} ödemenin alınmadığı bildirildi`,
      // Who keeps the books can't put his own pay right: that is the owner's.
      ...(concernsAccountant && { departments: [] }),
      lines: disputed.map(({ id, kisiUid, kisiAd, tutar, tarih, onayNotu }) => ({
        key: `itiraz:${id}`,
        title: kisiAd,
        subtitle: joinNonBlankWithDot([formatLira(tutar), formatDayMonth(tarih), onayNotu]),
        onTap: () => pushScreen(staffAccountPage, { uid: kisiUid }),
      })),
      onTap: () => pushScreen(staffPayListPage),
    },
    {
      kind: 'iade',
      title: 'İptal edilen işlerin parası',
      area: 'KASA',
      icon: IconUndo,
      severity: 'uyari',
      summary: `${refunds.length} iptal edilen işin parası iade edilmedi`,
      lines: refunds.map((job) => ({
        key: `iade:${job.id}`,
        title: customerOf(job),
        subtitle: joinNonBlankWithDot([
          formatLira(refundableOfJob(job)),
          jobWorkSummary(job),
          job.iptal?.sebep ?? '',
        ]),
        // Its sheet is a page's worth of code, which nobody needs at the start.
        onTap: () =>
          import('#/jobs/actions/showJobActions').then(({ showJobActions }) =>
            showJobActions(session.repository, job),
          ),
      })),
      onTap: openAttentionGroupPage('iade', 'İptal edilen işlerin parası'),
    },
  ];
}
