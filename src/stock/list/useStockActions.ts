import { useCurrentUser, useRights } from '#/account/appState';
import type { MenuAction } from '#/kit/controls/MoreActionsMenu';
import type { Page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';
import type { Icon } from '#/kit/views/icon';
import { isSalesRepresentative } from '#/model/user';
import { stockCountsPage, stockReportsPage } from '#/stock/pages';
import IconReports from '~icons/ic/outline-insights';
import IconCount from '~icons/ic/round-fact-check';

/** What else this person does with the stock. */
export function useStockActions(): MenuAction[] {
  const { managesStock, accountsStock, seesCosts } = useRights();
  if (isSalesRepresentative(useCurrentUser())) return [];
  const actions: [isHis: boolean, label: string, icon: Icon, page: Page<object, unknown>][] = [
    [managesStock || accountsStock, 'Sayım', IconCount, stockCountsPage],
    [seesCosts, 'Stok raporları', IconReports, stockReportsPage],
  ];
  return actions
    .filter(([isHis]) => isHis)
    .map(([, label, icon, page]) => ({ label, icon, onSelected: () => void pushScreen(page) }));
}
