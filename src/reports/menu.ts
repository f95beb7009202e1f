import type { MenuPages } from '#/kit/pages/menuPages';
import {
  accountantWorkbookPage,
  activityLogPage,
  customerSourcesPage,
  exceptionsPage,
  monthlyReportPage,
} from '#/reports/pages';

export const menuPages: MenuPages = {
  gecmis: activityLogPage,
  istisnalar: exceptionsPage,
  kaynaklar: customerSourcesPage,
  musavir: accountantWorkbookPage,
  rapor: monthlyReportPage,
};
