import Button from '@mui/material/Button';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useMemo, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { SearchLauncher } from '#/customers/search/SearchLauncher';
import { useLive } from '#/data/useLive';
import { dailyPlan, dailyPlanSentences, meetingsWithoutSeller } from '#/jobs/dispatch/dailyPlan';
import { OverdueJobsCard } from '#/jobs/dispatch/OverdueJobsCard';
import { PlanIncomplete } from '#/jobs/dispatch/PlanIncomplete';
import { PlanNotHere } from '#/jobs/dispatch/PlanNotHere';
import { TechnicianDayChart } from '#/jobs/dispatch/TechnicianDayChart';
import { TechnicianDayList } from '#/jobs/dispatch/TechnicianDayList';
import { UnassignedJobsPanel } from '#/jobs/dispatch/UnassignedJobsPanel';
import { WorkQueuesCard } from '#/jobs/dispatch/WorkQueuesCard';
import { workPipelinePage } from '#/jobs/pages';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { HomeWelcome } from '#/kit/pages/homeAdditions';
import { pushScreen } from '#/kit/pages/pageStack';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { HomeHeroHeader } from '#/kit/views/HomeHeroHeader';
import { teamTechnicians } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import IconDone from '~icons/ic/outline-check-circle';
import IconCar from '~icons/ic/outline-directions-car';
import IconEvent from '~icons/ic/outline-event';
import IconPersonSearch from '~icons/ic/outline-person-search';
import IconBoard from '~icons/ic/outline-view-kanban';
import styles from './DailyPlanPage.module.css';

const maxWidth = 1180;

/** "Günün planı": what happens in the field today, and what still needs somebody. */
export function DailyPlanPage() {
  const session = useAppState();
  const business = useBusiness();
  const appointments = useLive(session.openAppointments);
  const salesWaiting = useLive(session.salesAwaitingAppointment);
  const problem = useLive(session.readErrorBanner);
  const isWide = useIsWideLayout();
  const now = useNow();
  const [view, setView] = useState<'list' | 'chart'>('list');
  const plan = useMemo(
    () => appointments && dailyPlan(appointments, teamTechnicians(business), now),
    [appointments, business, now],
  );

  const meetings = useMemo(
    () => meetingsWithoutSeller(appointments ?? [], business, now),
    [appointments, business, now],
  );

  return (
    <>
      <HomeHeroHeader
        name={businessDisplayName(business)}
        logo={business.logo}
        title="Günün planı"
        subtitle={plan ? dailyPlanSentences(plan, salesWaiting.length, meetings.length) : 'Plan yükleniyor…'}
        keyFigures={[
          { icon: IconEvent, value: plan?.today.length, label: 'İş bugün' },
          { icon: IconDone, value: plan?.done, label: 'Bitti' },
          { icon: IconCar, value: plan?.inField, label: 'Sahada' },
          { icon: IconPersonSearch, value: plan?.unassigned.length, label: 'Atanmamış' },
        ]}
        maxWidth={maxWidth}
        now={now}
      />
      <div className={styles.body}>
        <PageWidthBox maxWidth={maxWidth}>
          {plan ? (
            <div className={styles.blocks}>
              <OverdueJobsCard jobs={plan.overdue} now={now} />
              <HomeWelcome />
              <Button
                className={styles.pipeline}
                startIcon={<IconBoard />}
                onClick={() => pushScreen(workPipelinePage)}
              >
                İş hattı panosu
              </Button>
              {!isWide && <SearchLauncher hint="Müşteri, telefon, iş ara" />}
              {problem && <PlanIncomplete />}
              <div className={styles.day}>
                {!isWide && (
                  <ToggleButtonGroup
                    exclusive
                    fullWidth
                    aria-label="Görünüm"
                    value={view}
                    onChange={(_, chosen) => chosen && setView(chosen)}
                  >
                    <ToggleButton value="list">Liste</ToggleButton>
                    <ToggleButton value="chart">Çizelge</ToggleButton>
                  </ToggleButtonGroup>
                )}
                {isWide || view === 'chart' ? (
                  <TechnicianDayChart plan={plan} now={now} />
                ) : (
                  <TechnicianDayList plan={plan} now={now} />
                )}
              </div>
              <div className={styles.panels}>
                <UnassignedJobsPanel plan={plan} meetings={meetings} now={now} />
                <WorkQueuesCard />
              </div>
            </div>
          ) : (
            <PlanNotHere problem={problem} />
          )}
        </PageWidthBox>
      </div>
    </>
  );
}
