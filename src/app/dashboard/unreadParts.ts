import type { DashboardWork } from '#/app/dashboard/dashboardWork';
import type { DashboardMoney } from '#/app/dashboard/figures';
import { combinedLoadState, type LoadState } from '#/kit/loadState';
import { joinWithVe } from '#/kit/text/phrases';

/** Names what couldn't be read; undefined when all is well. */
export function unreadParts(
  { hasFailed, receivables }: Pick<DashboardWork, 'hasFailed' | 'receivables'>,
  money: DashboardMoney & Record<'monthCash' | 'sentQuotes', LoadState<unknown>>,
): string | undefined {
  const parts = {
    tahsilatlar: money.collections,
    'ay cirosu': combinedLoadState([money.monthJobs, money.monthCash]),
    'biten işler': money.completedVisits,
    teklifler: money.sentQuotes,
    alacaklar: receivables,
  };
  const failed = Object.entries(parts).flatMap(([name, { phase }]) => (phase === 'hata' ? [name] : []));
  return failed.length > 0 || hasFailed ? joinWithVe(failed) : undefined;
}
