import { useBusiness, useCurrentUser, useRights } from '#/account/appState';
import type { MenuAction } from '#/kit/controls/MoreActionsMenu';
import type { Page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';
import type { Icon } from '#/kit/views/icon';
import { isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { purchaseInvoicesPage, purchasingPage } from '#/purchasing/pages';
import { stockImportPage } from '#/reports/pages';
import { stockCountsPage, stockReportsPage } from '#/stock/pages';
import IconReports from '~icons/ic/outline-insights';
import IconInvoices from '~icons/ic/outline-receipt-long';
import IconPurchasing from '~icons/ic/outline-shopping-cart';
import IconCount from '~icons/ic/round-fact-check';
import IconUpload from '~icons/ic/round-upload-file';

/** What else this person does with the stock. */
export function useStockActions(): MenuAction[] {
  const { managesStock, accountsStock, seesCosts, seesPurchases } = useRights();
  const person = useCurrentUser();
  const business = useBusiness();
  if (isSalesRepresentative(person)) return [];
  const actions: [isHis: boolean, label: string, icon: Icon, page: Page<object, unknown>][] = [
    [managesStock || accountsStock, 'Sayım', IconCount, stockCountsPage],
    [business.isletme && seesPurchases, 'Satın alma', IconPurchasing, purchasingPage],
    [accountsStock && seesPurchases, 'Alış faturaları', IconInvoices, purchaseInvoicesPage],
    [seesCosts, 'Stok raporları', IconReports, stockReportsPage],
    [!isEmployeeUser(person), "Excel'den yükle", IconUpload, stockImportPage],
  ];
  return actions
    .filter(([isHis]) => isHis)
    .map(([, label, icon, page]) => ({ label, icon, onSelected: () => void pushScreen(page) }));
}
