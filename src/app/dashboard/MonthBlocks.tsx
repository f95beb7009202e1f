import { useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import type { DateFrame } from '#/app/dashboard/period';
import type { DashboardRecords } from '#/app/dashboard/useDashboardMoney';
import { watchSalaries } from '#/data/payrollQueries';
import { Card } from '#/kit/frames/Card';
import { combinedLoadState, type LoadState } from '#/kit/loadState';
import { LoadStateView } from '#/kit/views/LoadStateView';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import type { QuoteRecord } from '#/model/quote';
import { countedWork } from '#/reports/month/countedWork';
import { MonthlyCollectionsCard } from '#/reports/month/MonthlyCollectionsCard';
import { moneyOfPeriod } from '#/reports/month/moneyOfPeriod';
import { TeamPerformanceCard } from '#/reports/month/TeamPerformanceCard';
import { sellersOfMonth, techniciansOfMonth } from '#/reports/month/teamPerformance';
import { editMonthlyTarget } from '#/settings/thresholds/AmountLimitDialog';

interface MonthBlocksProps {
  records: DashboardRecords;
  acceptedSales: LoadState<readonly QuoteRecord[]>;
  frame: DateFrame;
}

/** How the month goes, in money and by person; whatever period the figures above are of. */
export function MonthBlocks({ records, acceptedSales, frame }: MonthBlocksProps) {
  const business = useBusiness();
  const { value: profiles = [] } = useQuery(watchSalaries);
  const { collections, monthJobs, monthCash, completedVisits } = records;
  const { month, today, tomorrow } = frame;
  const states = [collections, monthJobs, monthCash, completedVisits, acceptedSales];
  const loading = (
    <Card>
      <SkeletonLines count={4} />
    </Card>
  );
  return (
    // The notice above names what couldn't be read.
    <LoadStateView state={combinedLoadState(states)} loading={loading} failed={null}>
      {() => {
        const { sales, turnover } = countedWork(
          { jobs: monthJobs.value!, acceptedSales: acceptedSales.value! },
          month,
          tomorrow,
        );
        const ofMonth = collections.value!.filter(({ tarih }) => tarih >= month);
        return (
          <>
            <MonthlyCollectionsCard
              today={today}
              collections={ofMonth}
              money={moneyOfPeriod(ofMonth, monthCash.value!)}
              turnover={turnover}
              target={business.ciroHedefi}
              onSetTarget={() => editMonthlyTarget(business)}
            />
            <TeamPerformanceCard
              month={month}
              sellers={sellersOfMonth(
                sales,
                business,
                new Map(profiles.map((one) => [one.id, one.primOrani])),
              )}
              technicians={techniciansOfMonth(completedVisits.value!.filter(({ zaman }) => zaman >= month))}
            />
          </>
        );
      }}
    </LoadStateView>
  );
}
