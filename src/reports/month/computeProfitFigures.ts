import { sumOf } from '#/kit/text/numbers';
import type { MonthPeriod } from '#/kit/text/periods';
import { type CashMovementRecord, notACost, wholesalerPaymentCategory } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';
import type { CostSummary } from '#/model/costSummary';
import type { JobRecord } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import { type QuoteCosts, quoteMaterialCost, quoteMissingCostLines } from '#/model/quoteMaterialCost';
import { countedWork } from '#/reports/month/countedWork';
import { jobsMaterialCost } from '#/reports/month/jobsMaterialCost';
import { moneyOfPeriod } from '#/reports/month/moneyOfPeriod';

export interface MonthRecords {
  /** These three are of the month; nothing cancelled is among them. */
  jobs: readonly JobRecord[];
  collections: readonly CollectionRecord[];
  movements: readonly CashMovementRecord[];
  /** All that were ever accepted; none for somebody who works alone. */
  acceptedSales: readonly QuoteRecord[];
  /** By the job's id, or that of a visit without one. */
  jobCosts: ReadonlyMap<string, CostSummary>;
}

/** What a month earned, and what money came and went. */
export function computeProfitFigures(
  period: Pick<MonthPeriod, 'start' | 'end' | 'label'>,
  records: MonthRecords,
  costs: QuoteCosts,
) {
  const { start, end, label } = period;
  const { jobs, sales, turnover } = countedWork(records, start, end);
  const written = new Set(records.jobs.map(({ id }) => id));
  // By contract or warranty, before its price is written, or on a job that was cancelled: it was used all the same.
  const unwritten = [...records.jobCosts.keys()].filter((id) => !written.has(id));
  const used = [...jobs, ...unwritten.map((id) => ({ id, malzemeler: [] }))];
  const ofJobs = jobsMaterialCost(used, records.jobCosts, costs);
  const materialCost = ofJobs.cost + sumOf(sales, (one) => quoteMaterialCost(one, costs));
  const missingCostLines = costs.seesCosts
    ? ofJobs.missing + sumOf(sales, (one) => quoteMissingCostLines(one, costs))
    : 0;

  const money = moneyOfPeriod(records.collections, records.movements);
  const sumOfMoved = (isMeant: (one: CashMovementRecord) => boolean) =>
    sumOf(records.movements.filter(isMeant), (one) => one.tutar);
  const spentOn = (...categories: string[]) =>
    sumOfMoved(({ gider, kategori }) => gider && categories.includes(kategori));
  // Goods cost the month in which they are used, and money given back was never earned.
  const purchases = spentOn('Malzeme alımı', wholesalerPaymentCategory);
  const refunds = spentOn('Müşteriye iade');
  const notDeducted = spentOn(notACost);
  const soldOverCounter = sumOfMoved(({ gider, kategori }) => !gider && kategori === 'Ürün satışı');
  // What one count missed and the next one found was never lost; money that is only found was earned by nobody.
  const countedBy = (isMissing: boolean) =>
    sumOfMoved(({ kaynak, gider }) => kaynak === 'sayim' && gider === isMissing);
  const foundAgain = Math.min(countedBy(true), countedBy(false));
  const otherExpenses = money.expense - purchases - refunds - notDeducted - foundAgain;
  return {
    start,
    label,
    hasSales: costs.business.isletme,
    jobs,
    salesCount: sales.length,
    turnover,
    materialCost,
    otherExpenses,
    profit: turnover - materialCost - otherExpenses,
    purchases,
    refunds,
    notDeducted,
    soldOverCounter,
    missingCostLines,
    money,
  };
}
export type ProfitReportFigures = ReturnType<typeof computeProfitFigures>;
