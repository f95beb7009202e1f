import { type ReactNode, useState } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { askForAmount } from '#/field/review/askForAmount';
import { FinalCheckRow } from '#/jobs/dispatch/views/FinalCheckRow';
import { JobActionRow } from '#/jobs/dispatch/views/JobActionRow';
import styles from '#/jobs/dispatch/views/panel.module.css';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { type WorkStage, workStagePage } from '#/jobs/pages';
import { openFollowUpJobEditor } from '#/jobs/planWork';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { OpenRequestCard } from '#/materials/depot/OpenRequestCard';
import { depotPage } from '#/materials/pages';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import { requestsToDealWith } from '#/model/requestsToDealWith';

const seeStage = (stage: WorkStage) => pushScreen(workStagePage, { stage });

/** What the field has done and the office has to take further. */
export function WorkQueuesCard() {
  const session = useAppState();
  const { approvesJobs, managesFieldWork } = useRights();
  const customers = useLive(session.customers) ?? [];
  const surveys = useLive(session.surveysAwaitingJob);
  const checks = useLive(session.jobsAwaitingCheck);
  const unpriced = useLive(session.workWithoutAmount);
  const stockCards = useLive(session.activeStockCards);
  const requests = requestsToDealWith(useLive(session.openMaterialRequests), useBusiness(), stockCards);
  return (
    <Card>
      <WorkQueue
        title="Keşfi yapıldı, iş bekliyor"
        nothing="Bekleyen keşif yok."
        entries={surveys}
        onSeeAll={() => seeStage('planlama')}
      >
        {(survey) => {
          const customer = findCustomerById(customers, survey.musteriId);
          return (
            customer && (
              <JobActionRow
                title={customerDisplayName(customer)}
                detail={joinNonBlankWithDot([
                  `Keşif ${formatDayMonth(survey.zaman)}`,
                  survey.atananAd,
                  survey.kesifNotu,
                ])}
                actionLabel="İş randevusu"
                onAction={() => openFollowUpJobEditor(session, survey)}
              />
            )
          );
        }}
      </WorkQueue>
      {approvesJobs && (
        <WorkQueue
          title="Son kontrol"
          nothing="Kontrol bekleyen iş yok."
          entries={checks}
          onSeeAll={() => seeStage('kontrol')}
        >
          {(job) => <FinalCheckRow job={job} />}
        </WorkQueue>
      )}
      {unpriced.length > 0 && (
        <WorkQueue title="Tutarı yazılmayan işler" entries={unpriced}>
          {(job) => (
            <JobActionRow
              title={job.musteriAd || 'Müşteri'}
              detail={joinNonBlankWithDot([formatDayMonth(job.zaman), job.atananAd, job.aciklama])}
              actionLabel="Tutarı yaz"
              onAction={() => askForAmount(session.repository, job)}
            />
          )}
        </WorkQueue>
      )}
      {managesFieldWork && (
        <WorkQueue
          title="Malzeme talepleri"
          nothing="Açık malzeme talebi yok."
          entries={requests}
          onSeeAll={() => pushScreen(depotPage)}
        >
          {(request) => <OpenRequestCard request={request} />}
        </WorkQueue>
      )}
    </Card>
  );
}

interface WorkQueueProps<Entry> {
  title: string;
  nothing?: string;
  entries: readonly Entry[];
  /** Where nothing else lists them, the others show up below. */
  onSeeAll?: () => void;
  children: (entry: Entry) => ReactNode;
}

function WorkQueue<Entry extends { id: string }>({
  title,
  nothing,
  entries,
  onSeeAll,
  children,
}: WorkQueueProps<Entry>) {
  const [showsAll, setShowsAll] = useState(false);
  const shown = showsAll ? entries : entries.slice(0, 4);
  return (
    <section className={styles.queue}>
      <DashboardSectionTitle title={title} count={String(entries.length)} />
      {entries.length === 0 && <p className={styles.muted}>{nothing}</p>}
      <ul className={styles.list}>
        {shown.map((entry) => (
          <li key={entry.id}>{children(entry)}</li>
        ))}
      </ul>
      {entries.length > shown.length && (
        <SeeAllButton count={entries.length} onClick={onSeeAll ?? (() => setShowsAll(true))} />
      )}
    </section>
  );
}
