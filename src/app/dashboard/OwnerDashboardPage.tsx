import { useMemo, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useAttention } from '#/app/attention/attention';
import { dashboardAttentionCards } from '#/app/attention/buildAttentionItems';
import { dashboardWork, todaySentence } from '#/app/dashboard/dashboardWork';
import { FieldNowBlock } from '#/app/dashboard/FieldNowBlock';
import { FigureTiles } from '#/app/dashboard/FigureTiles';
import { dashboardFigures } from '#/app/dashboard/figures';
import { MonthBlocks } from '#/app/dashboard/MonthBlocks';
import { PeriodSelector } from '#/app/dashboard/PeriodSelector';
import { type DashboardPeriod, dateFrame } from '#/app/dashboard/period';
import { TodayJobsBlock } from '#/app/dashboard/TodayJobsBlock';
import { unreadParts } from '#/app/dashboard/unreadParts';
import { useDashboardMoney } from '#/app/dashboard/useDashboardMoney';
import { WaitingForYouBlock } from '#/app/dashboard/WaitingForYouBlock';
import { WeekExceptionsCard } from '#/app/dashboard/WeekExceptionsCard';
import { WorkPipelineBlock } from '#/app/dashboard/WorkPipelineBlock';
import { splitWithTeam, waitingForYouSentence } from '#/app/dashboard/waitingForYou';
import { greetingWithFirstName } from '#/app/today/dayTexts';
import { useSessionWork } from '#/app/useSessionWork';
import { SearchLauncher } from '#/customers/search/SearchLauncher';
import { useLive } from '#/data/useLive';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { HomeWelcome } from '#/kit/pages/homeAdditions';
import { startOfDay } from '#/kit/text/calendar';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { HomeHeroHeader } from '#/kit/views/HomeHeroHeader';
import { LoadErrorNotice } from '#/kit/views/LoadErrorNotice';
import { officeDuties, staffDepartmentKeys } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import styles from './OwnerDashboardPage.module.css';

/** "Genel bakış": the whole business at a glance, for the owner of a team. */
export function OwnerDashboardPage() {
  const session = useAppState();
  const business = useBusiness();
  const isWide = useIsWideLayout();
  const now = useNow();
  const [period, setPeriod] = useState<DashboardPeriod>('bugun');
  const day = startOfDay(now).getTime();
  const frame = useMemo(() => dateFrame(new Date(day)), [day]);
  const money = useDashboardMoney(frame);
  // Before the lists have been gathered for the first time, what is there already.
  const work = useSessionWork(dashboardWork) ?? dashboardWork(session, now);
  const { cards } = useAttention();
  const haveAnswered = useLive(session.listsHaveAnswered);
  const isWhole = haveAnswered && work.acceptedSales.phase !== 'yukleniyor';

  const departments = staffDepartmentKeys(business);
  const hasOffice = officeDuties.some((duty) => departments.has(duty));
  const { awaitingApproval, hasEarlierWork } = work;
  const { carriedOver } = work.day;
  const { mine, team } = splitWithTeam(dashboardAttentionCards(cards ?? [], hasEarlierWork), departments);
  const subjects = mine.length + (carriedOver.length > 0 && !hasOffice ? 1 : 0);
  const isLoading = work.appointments.phase === 'yukleniyor';
  // What waits is counted once all of it is known.
  const waitingSentence =
    isLoading || !cards || !isWhole ? '' : `${waitingForYouSentence(awaitingApproval.length, subjects)} `;
  const unread = unreadParts(work, money);

  function reload() {
    session.retryFailedSubscriptions();
    money.reloadDashboardQueries();
  }

  return (
    <>
      <HomeHeroHeader
        name={businessDisplayName(business)}
        logo={business.logo}
        title={greetingWithFirstName(now, business.yetkiliAdi)}
        subtitle={waitingSentence + todaySentence(work)}
        trailing={<PeriodSelector selected={period} onSelected={setPeriod} />}
        maxWidth={pageWidths.pano}
        now={now}
      />
      <div className={styles.body}>
        <PageWidthBox maxWidth={pageWidths.pano}>
          <div className={styles.blocks}>
            {!isWide && <SearchLauncher hint="Müşteri, telefon, iş, teklif ara" />}
            {unread !== undefined && <LoadErrorNotice what={unread} onReload={reload} />}
            <HomeWelcome />
            <WorkPipelineBlock work={work} sentQuotes={money.sentQuotes} />
            <FieldNowBlock
              day={work.day}
              meetingsWithoutSeller={work.meetingsWithoutSeller}
              isLoading={isLoading}
            />
            <div className={styles.split}>
              <WaitingForYouBlock
                waiting={{ awaitingApproval, mine, team, carriedOver, hasOffice }}
                isLoading={isLoading || !cards || !isWhole}
                now={now}
              />
              <div className={styles.side}>
                <FigureTiles
                  figures={dashboardFigures(work, money, { period, frame, target: business.ciroHedefi })}
                />
                <WeekExceptionsCard mayStart={money.collections.phase !== 'yukleniyor'} />
              </div>
            </div>
            <TodayJobsBlock day={work.day} isLoading={isLoading} now={now} />
            <MonthBlocks records={money} acceptedSales={work.acceptedSales} frame={frame} />
          </div>
        </PageWidthBox>
      </div>
    </>
  );
}
