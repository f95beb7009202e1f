import { teamPage } from '#/account/pages';
import { ownerDashboardPage } from '#/app/dashboard/pages';
import { dayHomePage, salesRepHomePage } from '#/app/today/pages';
import { cashDeskPage } from '#/cash/pages';
import { maintenanceContractsPage } from '#/contracts/pages';
import { customerListPage, receivablesPage } from '#/customers/pages';
import { checklistsPage, workshopPage } from '#/field/pages';
import { appointmentCalendarPage, dailyPlanPage, teamPlanPage } from '#/jobs/pages';
import { page } from '#/kit/pages/page';
import { depotPage, vehiclesPage } from '#/materials/pages';
import {
  commissionsPage,
  ownAccountPage,
  salespersonDifferencesPage,
  staffPayListPage,
  technicianEarningsPage,
} from '#/payroll/pages';
import { purchasingPage, wholesalersPage } from '#/purchasing/pages';
import { labourPriceListPage, priceListPage, quoteListPage } from '#/quotes/pages';
import {
  accountantWorkbookPage,
  activityLogPage,
  customerSourcesPage,
  exceptionsPage,
  monthlyReportPage,
} from '#/reports/pages';
import { companyDocumentsPage, settingsPage, thresholdsPage } from '#/settings/pages';
import { salesProductsPage, stockCountsPage, stockListPage } from '#/stock/pages';

/**
 * What the menus open. Who finds it in the side panel and the bottom bar, `navigationEntries.ts` tells; who finds it
 * in "İşletmem", `businessMenu/businessMenuEntries.ts`.
 */
export const menuPages = {
  alacaklar: receivablesPage,
  arac: vehiclesPage,
  atolye: workshopPage,
  ayarlar: settingsPage,
  belgeler: companyDocumentsPage,
  bugun: dayHomePage,
  cari: ownAccountPage,
  ekip: teamPage,
  ekipPlani: teamPlanPage,
  farklar: salespersonDifferencesPage,
  fiyat: priceListPage,
  gecmis: activityLogPage,
  genel: ownerDashboardPage,
  hakedis: technicianEarningsPage,
  iscilik: labourPriceListPage,
  isletmem: page(() =>
    import('#/app/businessMenu/BusinessMenuPage').then((module) => module.BusinessMenuPage),
  ),
  istisnalar: exceptionsPage,
  kasa: cashDeskPage,
  kaynaklar: customerSourcesPage,
  kontrol: checklistsPage,
  maaslar: staffPayListPage,
  marj: async () => (await import('#/settings/thresholds/MarginDialog')).openMarginDialog(),
  musavir: accountantWorkbookPage,
  musteriler: customerListPage,
  plan: dailyPlanPage,
  prim: commissionsPage,
  rapor: monthlyReportPage,
  satinAlma: purchasingPage,
  satisBugun: salesRepHomePage,
  sayim: stockCountsPage,
  sinirlar: thresholdsPage,
  sozlesmeler: maintenanceContractsPage,
  stok: stockListPage,
  takvim: appointmentCalendarPage,
  talepler: depotPage,
  teklifler: quoteListPage,
  toptancilar: wholesalersPage,
  urunler: salesProductsPage,
};
