import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { jobReviewPage } from '#/field/pages';
import type { WorkStage } from '#/jobs/pages';
import { appointmentPage } from '#/jobs/pages';
import { type StageRow, stageRows } from '#/jobs/pipeline/stageRows';
import { openFollowUpJobEditor, planSale } from '#/jobs/planWork';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import { asAssignedNow } from '#/model/technicianWhoLeft';
import IconInbox from '~icons/ic/outline-inbox';
import styles from './WorkStagePage.module.css';

const texts = {
  kesif: { title: 'Yapılacak keşifler', nothing: 'Yapılacak keşif yok.' },
  planlama: { title: 'Planlama bekleyenler', nothing: 'Planlama bekleyen iş yok.' },
  sahada: { title: 'Sahadaki işler', nothing: 'Şu an sahada iş yok.' },
  kontrol: { title: 'Son kontrol bekleyenler', nothing: 'Son kontrol bekleyen iş yok.' },
};

/** What waits in one stage of the work. */
export function WorkStagePage({ stage }: { stage: WorkStage }) {
  const session = useAppState();
  const business = useBusiness();
  const appointments = useLive(session.openAppointments);
  const problem = useLive(session.readErrorBanner);
  const lists = {
    appointments: asAssignedNow(appointments ?? [], business),
    sales: useLive(session.salesAwaitingAppointment),
    surveysAwaitingJob: useLive(session.surveysAwaitingJob),
    jobsAwaitingCheck: useLive(session.jobsAwaitingCheck),
  };
  const now = useNow();
  const rows = stageRows(stage, lists, now);

  function open({ target }: StageRow) {
    if ('sale' in target) return planSale(session, target.sale);
    if ('survey' in target) return openFollowUpJobEditor(session, target.survey);
    return pushScreen(stage === 'kontrol' ? jobReviewPage : appointmentPage, {
      appointmentId: target.visit.id,
    });
  }

  function content() {
    if (!appointments && stage !== 'kontrol') {
      if (!problem) return <LoadingView />;
      return <ReadErrorView title="İşler okunamadı" onRetry={() => session.retryFailedSubscriptions()} />;
    }
    if (rows.length === 0) return <EmptyState icon={IconInbox} message={texts[stage].nothing} />;
    return (
      <PageWidthBox>
        <ul className={styles.rows}>
          {rows.map((row) => (
            <li key={row.id}>
              <StageRowCard row={row} onTap={() => open(row)} />
            </li>
          ))}
        </ul>
      </PageWidthBox>
    );
  }
  return (
    <>
      <TopBar title={texts[stage].title} />
      {content()}
    </>
  );
}

function StageRowCard({ row, onTap }: { row: StageRow; onTap: () => void }) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      <span className={styles.texts}>
        <b>
          <UrgentTitle urgent={row.urgent}>{row.title}</UrgentTitle>
        </b>
        <small>{row.subtitle}</small>
      </span>
      <StatusNote tone={row.tone}>{row.state}</StatusNote>
    </button>
  );
}
