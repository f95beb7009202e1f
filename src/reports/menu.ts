import type { MenuPages } from '#/kit/pages/menuPages';
import {
  accountantWorkbookPage,
  customerSourcesPage,
  exceptionsPage,
  monthlyReportPage,
} from '#/reports/pages';

export const menuPages: MenuPages = {
  istisnalar: exceptionsPage,
  kaynaklar: customerSourcesPage,
  musavir: accountantWorkbookPage,
  rapor: monthlyReportPage,
};
