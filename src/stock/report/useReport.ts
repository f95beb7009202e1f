import { useMemo } from 'react';
import { from, of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { loadJobCostsSince, loadJobsSince } from '#/data/jobQueries';
import { loadStockMovementsWithCosts } from '#/data/stockQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { addDays } from '#/kit/text/calendar';
import { formatNumberTr } from '#/kit/text/numbers';
import { customerNameById } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import type { JobCostEntry } from '#/model/jobCostEntry';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import { buildAbcReport } from '#/stock/report/abcReport';
import { buildDeadStockReport } from '#/stock/report/deadStockReport';
import { buildInventoryReport } from '#/stock/report/inventoryReport';
import { buildJobProfitReport, buildOwnJobProfitReport } from '#/stock/report/jobProfitReport';
import type { StockReportResult } from '#/stock/report/stockReport';
import { buildStockStatusReport } from '#/stock/report/stockStatusReport';
import { buildTechnicianConsumptionReport } from '#/stock/report/technicianConsumptionReport';
import { buildWasteAndCountReport } from '#/stock/report/wasteAndCountReport';
import { withCardsOfThen } from '#/stock/report/withCardsOfThen';
import { useCustodyOfVehicles } from '#/stock/useCustodyOfVehicles';

export const reportKinds = [
  'Stok durumu',
  'Usta tüketimi',
  'İş kârı',
  'Fire ve sayım',
  'Ölü stok',
  'ABC',
  'Envanter',
] as const;
export type ReportKind = (typeof reportKinds)[number];

/** A new one reads everything again. */
export interface ReportRange {
  /** Of the period, up to today. */
  days: number;
  /** The moment of the inventory. */
  inventoryDate: Date;
}

/** More isn't read at once: a longer period loses its beginning. */
const mostMovements = 5000;
const mostJobs = 500;
const noJobCosts: JobCostEntry[] = [];
const noJobs: JobRecord[] = [];

/** A one-person business also writes its services off the stock, where they never lay. */
const goodsOf = (cards: readonly StockCardRecord[]) => cards.filter((card) => !isServiceCard(card));

interface ReportData {
  phase: 'loading' | 'failed' | 'here';
  report: StockReportResult;
  /** Why the report isn't complete. */
  warning?: string | undefined;
}

export function useReport(kind: ReportKind, range: ReportRange): ReportData {
  const { repository, activeStockCards, salesToAddUp, customers } = useAppState();
  const business = useBusiness();
  const isTeam = business.isletme;
  const cards = useLive(activeStockCards);
  const quotes = useLive(salesToAddUp);
  const buyers = useLive(customers);
  const custody = useCustodyOfVehicles();
  const { days, inventoryDate } = range;
  const periodStart = useMemo(() => addDays(new Date(), -range.days), [range]);
  // One reading serves the period and the inventory.
  const movements = useWatch(() => {
    const start = new Date(Math.min(inventoryDate.getTime(), periodStart.getTime()));
    const read = loadStockMovementsWithCosts(repository, start, addDays(new Date(), 2));
    return withCardsOfThen(read, activeStockCards);
  }, [repository, range]);
  const jobCosts = useWatch(
    () =>
      isTeam && repository.maySeeCosts ? from(loadJobCostsSince(repository, periodStart)) : of(noJobCosts),
    [repository, range],
  );
  const ownJobs = useWatch(
    () => (isTeam ? of(noJobs) : from(loadJobsSince(repository, periodStart))),
    [repository, range],
  );

  const report = useMemo((): StockReportResult => {
    const known = goodsOf(cards ?? []);
    const { moved, cards: cardsOfThen } = movements.value ?? { moved: [], cards: [] };
    const ofPeriod = moved.filter((one) => one.tarih >= periodStart);
    switch (kind) {
      case 'Stok durumu':
        return buildStockStatusReport(known, custody.value ?? [], isTeam);
      case 'Usta tüketimi':
        return buildTechnicianConsumptionReport(ofPeriod);
      case 'İş kârı':
        return isTeam
          ? buildJobProfitReport(jobCosts.value ?? [], quotes ?? [], business)
          : buildOwnJobProfitReport(
              ownJobs.value ?? [],
              (id) => customerNameById(buyers ?? [], id),
              business,
            );
      case 'Fire ve sayım':
        return buildWasteAndCountReport(ofPeriod);
      case 'Ölü stok':
        return buildDeadStockReport(known, ofPeriod, days);
      case 'ABC':
        return buildAbcReport(cards ?? [], ofPeriod);
      case 'Envanter':
        return buildInventoryReport(goodsOf(cardsOfThen), moved, inventoryDate);
    }
  }, [
    kind,
    cards,
    custody.value,
    movements.value,
    jobCosts.value,
    ownJobs.value,
    quotes,
    buyers,
    business,
    periodStart,
    days,
    inventoryDate,
  ]);

  if (kind === 'Stok durumu') {
    // Else what lies in the vehicles would be missing from its value.
    const isKnown = cards && custody.value !== undefined;
    return { phase: isKnown ? 'here' : custody.error ? 'failed' : 'loading', report };
  }
  const read = kind === 'İş kârı' ? [movements, jobCosts, ownJobs] : [movements];
  if (read.some((one) => one.error)) return { phase: 'failed', report };
  // Without the sales, sold work would stand there as if it had been done for nothing.
  const isPriced = kind !== 'İş kârı' || (isTeam ? quotes : buyers) !== undefined;
  if (!cards || !isPriced || read.some((one) => !one.value)) return { phase: 'loading', report };
  const isCut = (all: readonly unknown[] | undefined, most: number) => (all?.length ?? 0) >= most;
  if (isCut(movements.value?.moved, mostMovements)) {
    return { phase: 'here', report, warning: cutWarning('hareket', mostMovements) };
  }
  if (kind === 'İş kârı' && isCut(isTeam ? jobCosts.value : ownJobs.value, mostJobs)) {
    return { phase: 'here', report, warning: cutWarning('iş', mostJobs) };
  }
  return { phase: 'here', report };
}

const cutWarning = (what: string, most: number) =>
  `Dönemde çok ${what} var; rapora en yeni ${formatNumberTr(most)} ${what} girdi. Daha kısa dönem seç.`;
