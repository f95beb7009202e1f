import { jobReviewPage } from '#/field/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import IconCheck from '~icons/ic/outline-fact-check';
import IconMissing from '~icons/ic/outline-report-problem';

/** Finished work that the office still has to look at. */
export function FinalCheckRow({ job }: { job: AppointmentRecord }) {
  const isMissing = job.kontrol === 'eksik';
  const missing = job.eksikler.filter((item) => !item.kapandi).length;
  return (
    <ListRow
      leading={<IconBadge icon={isMissing ? IconMissing : IconCheck} />}
      title={job.musteriAd || 'Müşteri'}
      detail={joinNonBlankWithDot([formatDayMonth(job.zaman), job.atananAd, job.aciklama])}
      trailing={
        isMissing ? (
          <StatusNote tone="uyari">{missing} eksik</StatusNote>
        ) : (
          <StatusNote tone="bilgi">Kontrol</StatusNote>
        )
      }
      onTap={() => pushScreen(jobReviewPage, { appointmentId: job.id })}
    />
  );
}
