/*
 * Puts together the technician's start page: a header with greeting and figures, then notices,
 * then his jobs. useOwnJobs delivers the jobs with their loading phase, and fieldDays turns them
 * into the plan that both the header and the day list draw from. Until there is a plan, the phase
 * decides what the header says and whether the body shows loading or the failure.
 */
import { useMemo } from 'react';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { UnsavedCompletionsSection } from '#/field/finish/UnsavedCompletionsSection';
import { FieldDayList } from '#/field/home/FieldDayList';
import { fieldDaySentence, fieldDays } from '#/field/home/fieldDays';
import { JobsNotRead } from '#/field/home/JobsNotRead';
import { useOwnJobs } from '#/field/home/useOwnJobs';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { HomeWelcome } from '#/kit/pages/homeAdditions';
import { greetingForTime } from '#/kit/text/dates';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { HomeHeroHeader } from '#/kit/views/HomeHeroHeader';
import { LoadingView } from '#/kit/views/LoadingView';
import { currentActorName } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import { NotificationsOffBanner } from '#/notify/NotificationsOffBanner';
import IconEvent from '~icons/ic/outline-event';
import IconEventAvailable from '~icons/ic/outline-event-available';
import IconTask from '~icons/ic/outline-task-alt';
import IconToday from '~icons/ic/outline-today';
import styles from './FieldHomePage.module.css';

/**
 * Shared by the header and the body, so that their contents keep to the same width.
 */
const maxWidth = 1120;

/** "İşlerim": what the technician does now, next, and on the following days. */
export function FieldHomePage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const now = useNow();
  const { phase, value: jobs } = useOwnJobs();
  // Worked out again only when the jobs or the time change. Undefined until there are jobs; an
  // empty list still makes a plan, which is how "no jobs" differs from "not loaded".
  const plan = useMemo(() => jobs && fieldDays(jobs, now), [jobs, now]);
  // "Elif Şahin" becomes "Elif". Without the trim a leading space would make the first piece
  // empty.
  const firstName = currentActorName(person, business).trim().split(/\s+/)[0];

  // The subtitle asks for the plan before the phase, so jobs already there outweigh an error. In
  // the body the two are independent: a failure can stand above a list that is still shown. The
  // empty state needs both overdue and days to be empty; a single overdue job is enough for the
  // list.
  return (
    <>
      <HomeHeroHeader
        name={businessDisplayName(business)}
        logo={business.logo}
        title={`${greetingForTime(now)}, ${firstName} Usta`}
        subtitle={
          plan
            ? fieldDaySentence(plan.figures)
            : phase === 'hata'
              ? 'İşlerin okunamadı.'
              : 'İşlerin yükleniyor…'
        }
        keyFigures={[
          { icon: IconToday, value: plan?.figures.today, label: 'Bugün' },
          { icon: IconTask, value: plan?.figures.doneToday, label: 'Biten' },
          { icon: IconEvent, value: plan?.figures.later, label: 'Sonra' },
        ]}
        maxWidth={maxWidth}
        now={now}
      />
      <div className={styles.body}>
        <PageWidthBox maxWidth={maxWidth}>
          <UnsavedCompletionsSection />
          <NotificationsOffBanner />
          <div className={styles.welcome}>
            <HomeWelcome />
          </div>
          {phase === 'hata' && <JobsNotRead />}
          {phase === 'yukleniyor' && <LoadingView />}
          {plan &&
            (plan.overdue.length + plan.days.length > 0 ? (
              <FieldDayList plan={plan} now={now} />
            ) : (
              <EmptyState
                icon={IconEventAvailable}
                message={'Sana verilmiş bir iş yok.\nİş verilince burada görünür.'}
              />
            ))}
        </PageWidthBox>
      </div>
    </>
  );
}
