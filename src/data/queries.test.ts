import { firstValueFrom, type Observable } from 'rxjs';
import { beforeAll, expect, test, vi } from 'vitest';
import * as admin from '#/data/adminQueries';
import * as appointments from '#/data/appointmentQueries';
import * as business from '#/data/businessQueries';
import * as cash from '#/data/cashQueries';
import * as contracts from '#/data/contractQueries';
import {
  showDevicesOfCustomer,
  showFinishedVisitsOfCustomer,
  showJobsOfCustomer,
  showMeetingsOfCustomer,
  showQuotesOfCustomer,
  watchCustomerBooks,
} from '#/data/customerBooks';
import * as customers from '#/data/customerQueries';
import * as jobs from '#/data/jobQueries';
import * as materials from '#/data/materialQueries';
import { loadPeriodReportData } from '#/data/monthForAccountant';
import * as payroll from '#/data/payrollQueries';
import * as purchases from '#/data/purchaseQueries';
import { repositoryOf, write } from '#/data/query.test.support';
import * as quotes from '#/data/quoteQueries';
import { loadRecentActivity } from '#/data/recentActivity';
import type { DataRepository } from '#/data/repository';
import * as stock from '#/data/stockQueries';
import type { Fields } from '#/model/writes';
import { buildBusiness, type Person } from '#cloud/local/demo/buildBusiness';

vi.mock('#/data/query', () => import('#/data/query.test.support'));

const march = (day: number, hour = 12) => new Date(Date.UTC(2026, 2, day, hour));
const from = march(1);
const until = march(31);

/** For questions about one record. */
const documents: { [path: string]: Fields } = Object.fromEntries(
  [
    'musteriler',
    'cihazlar',
    'atolyeKayitlari',
    'randevular',
    'isler',
    'teklifler',
    'musteriLinkleri',
    'sozlesmeler',
    'sayimlar',
    'nakitTeslimleri',
    'personelHareketleri',
  ].map((name) => [`${name}/x`, {}]),
);
/** Leads the month for the accountant on to its sale. */
documents['isler/x'] = { tarih: march(5), randevuId: 'x' };

/** Some answer with nothing when they are refused. */
async function found(answer: Promise<unknown>): Promise<void> {
  if ((await answer) == null) throw new Error('no answer');
}

/** One employee for each duty, named after it, and a seller who plans; and somebody who works alone, with a helper. */
beforeAll(() => {
  const duties = ['satis', 'ofis', 'mudur', 'muhendis', 'usta', 'depo', 'muhasebe'] as const;
  const team: Person[] = duties.map((duty) => ({ userName: duty, name: duty, departments: [duty] }));
  team.push({ userName: 'planci', name: 'planci', departments: ['satis'], givesAppointments: true });
  write(buildBusiness({ owner: 'patron', profile: { isletme: true }, team, documents }).writes);
  write(buildBusiness({ owner: 'yonetici', profile: { rol: 'admin' } }).writes);
  write(buildBusiness({ owner: 'tek', team: [{ userName: 'yardimci', name: 'Yusuf' }], documents }).writes);
});

type Query = (repository: DataRepository) => Observable<unknown> | Promise<unknown>;

const office = 'patron tek yardimci ofis mudur muhendis';
const sellers = `${office} satis`;
const desk = 'patron tek muhasebe';

/** Who asks what. Rules judge a list by its question alone, and a missing index refuses it altogether. */
const questions: [who: string, questions: Record<string, Query>][] = [
  [
    `${sellers} muhasebe`,
    {
      watchQuotes: (r) => quotes.watchQuotes(r),
      showQuotes: (r) => quotes.showQuotes(r),
      watchWholeQuotes: (r) => quotes.watchWholeQuotes(r),
      sentQuotesCountAndTotal: (r) => found(quotes.sentQuotesCountAndTotal(r)),
      watchStockCards: (r) => stock.watchStockCards(r),
      watchStockPrices: (r) => stock.watchStockPrices(r),
      watchQuotesAndSales: (r) => quotes.watchQuotesAndSales(r),
      watchLatestQuotes: (r) => quotes.watchLatestQuotes(r),
      loadSalePrice: (r) => stock.loadSalePrice(r, 'x'),
      loadQuotesOfCustomer: (r) => quotes.loadQuotesOfCustomer(r, 'x'),
      loadQuotesByNumber: (r) => quotes.loadQuotesByNumber(r, 7500),
      watchQuotesOfCustomer: (r) => quotes.watchQuotesOfCustomer(r, 'x'),
      showQuotesOfCustomer: (r) => showQuotesOfCustomer(r, 'x'),
      watchSentQuotes: (r) => quotes.watchSentQuotes(r),
      watchRecentQuoteDrafts: (r) => quotes.watchRecentQuoteDrafts(r),
      watchSalesAwaitingAppointment: (r) => quotes.watchSalesAwaitingAppointment(r),
      watchCustomers: (r) => customers.watchCustomers(r),
      firstCustomers: (r) => found(customers.firstCustomers(r)),
      watchSuppliers: (r) => purchases.watchSuppliers(r),
      watchLabourPrices: (r) => business.watchLabourPrices(r),
    },
  ],
  [
    sellers,
    {
      watchAppointmentsBetween: (r) => appointments.watchAppointmentsBetween(r, from, until),
      showMeetingsOfCustomer: (r) => showMeetingsOfCustomer(r, 'x'),
      watchAppointmentsSince: (r) => appointments.watchAppointmentsSince(r, from),
      watchOpenAppointmentsBefore: (r) => appointments.watchOpenAppointmentsBefore(r, until),
    },
  ],
  ['patron muhasebe', { watchLabourEarnings: (r) => business.watchLabourEarnings(r) }],
  [
    'patron ofis mudur muhendis muhasebe',
    { watchWorkWithoutAmount: (r) => appointments.watchWorkWithoutAmount(r) },
  ],
  ['planci', { watchPlanningAppointments: (r) => appointments.watchPlanningAppointments(r, from) }],
  [
    office,
    {
      watchCompletedAppointmentsBetween: (r) =>
        appointments.watchCompletedAppointmentsBetween(r, from, until),
      loadAppointmentsOfCustomer: (r) => appointments.loadAppointmentsOfCustomer(r, 'x'),
      watchWorkSentBack: (r) => appointments.watchWorkSentBack(r, 'x'),
      watchJobsAwaitingCheck: (r) => appointments.watchJobsAwaitingCheck(r),
      watchSurveysAwaitingJob: (r) => appointments.watchSurveysAwaitingJob(r),
      watchUnclosedAppointmentsBefore: (r) => appointments.watchUnclosedAppointmentsBefore(r, until),
      watchJobsOfCustomer: (r) => jobs.watchJobsOfCustomer(r, 'x'),
      showJobsOfCustomer: (r) => showJobsOfCustomer(r, 'x'),
      showFinishedVisitsOfCustomer: (r) => showFinishedVisitsOfCustomer(r, 'x'),
      showDevicesOfCustomer: (r) => showDevicesOfCustomer(r, 'x'),
      loadJobsSince: (r) => jobs.loadJobsSince(r, from),
      watchJobsBetween: (r) => jobs.watchJobsBetween(r, from, until),
      watchContractFees: (r) => jobs.watchContractFees(r, 'x'),
      showContractFees: (r) => jobs.showContractFees(r),
      watchReceivableJobs: (r) => jobs.watchReceivableJobs(r),
      loadJobsOfCustomer: (r) => jobs.loadJobsOfCustomer(r, 'x'),
      loadJobsOfDevice: (r) => jobs.loadJobsOfDevice(r, 'x'),
      customerAsOfNow: (r) => found(customers.customerAsOfNow(r, 'x')),
      deviceAsOfNow: (r) => found(customers.deviceAsOfNow(r, 'x')),
      watchCustomer: (r) => customers.watchCustomer(r, 'x'),
      watchDevices: (r) => customers.watchDevices(r),
      watchDevice: (r) => customers.watchDevice(r, 'x'),
      watchWorkshopIntakes: (r) => customers.watchWorkshopIntakes(r),
      workshopIntakeAsOfNow: (r) => found(customers.workshopIntakeAsOfNow(r, 'x')),
      watchWorkshopIntake: (r) => customers.watchWorkshopIntake(r, 'x'),
      watchWorkshopIntakesOfCustomer: (r) => customers.watchWorkshopIntakesOfCustomer(r, 'x'),
      watchContractsOfCustomer: (r) => contracts.watchContractsOfCustomer(r, 'x'),
      watchContracts: (r) => contracts.watchContracts(r),
      watchChecklists: (r) => contracts.watchChecklists(r),
      watchCollectionsOfCustomer: (r) => cash.watchCollectionsOfCustomer(r, 'x'),
      hasCollections: (r) => cash.hasCollections(r, 'x'),
      watchQuotesAwaitingApproval: (r) => quotes.watchQuotesAwaitingApproval(r),
      watchQuote: (r) => quotes.watchQuote(r, 'x'),
      quoteAsOfNow: (r) => found(quotes.quoteAsOfNow(r, 'x')),
      loadQuoteById: (r) => quotes.loadQuoteById(r, 'x'),
      watchCustomerLink: (r) => quotes.watchCustomerLink(r, 'x'),
      watchAppointment: (r) => appointments.watchAppointment(r, 'x'),
      appointmentAsOfNow: (r) => found(appointments.appointmentAsOfNow(r, 'x')),
      loadAppointmentsOfTechnician: (r) => appointments.loadAppointmentsOfTechnician(r, r.person.id),
      loadAppointmentFromServer: (r) => appointments.loadAppointmentFromServer(r, 'x'),
      jobAsOfNow: (r) => found(jobs.jobAsOfNow(r, 'x')),
      watchJob: (r) => jobs.watchJob(r, 'x'),
      watchContract: (r) => contracts.watchContract(r, 'x'),
      contractAsOfNow: (r) => found(contracts.contractAsOfNow(r, 'x')),
      contractOfVisit: (r) => found(contracts.contractOfVisit(r, 'soz_x_20270101')),
    },
  ],
  [
    'patron mudur depo muhasebe',
    {
      watchStockMovementsOfItem: (r) => stock.watchStockMovementsOfItem(r, 'x'),
      loadStockCardMovements: (r) => stock.loadStockCardMovements(r, 'x'),
      loadStockMovementsWithCosts: (r) => stock.loadStockMovementsWithCosts(r, from, until),
      loadGoodsEnteredByHand: (r) => stock.loadGoodsEnteredByHand(r, from),
      watchRecentStockCounts: (r) => stock.watchRecentStockCounts(r),
      watchCountsAwaitingApproval: (r) => stock.watchCountsAwaitingApproval(r),
      watchReservationsOfItem: (r) => stock.watchReservationsOfItem(r, 'x'),
      watchPurchases: (r) => purchases.watchPurchases(r),
      watchOpenPurchases: (r) => purchases.watchOpenPurchases(r),
      watchStockCount: (r) => stock.watchStockCount(r, 'x'),
    },
  ],
  [
    'patron mudur muhendis depo',
    {
      watchOpenMaterialRequests: (r) => materials.watchOpenMaterialRequests(r),
      watchCorrectionRequests: (r) => materials.watchCorrectionRequests(r),
      watchTeamVehicles: (r) => materials.watchTeamVehicles(r),
      watchAllCustody: (r) => materials.watchAllCustody(r),
      watchVehicleLevels: (r) => materials.watchVehicleLevels(r),
      watchVehicleRequests: (r) => materials.watchVehicleRequests(r, 'x'),
      watchStockCustody: (r) => materials.watchStockCustody(r, 'x'),
      loadStockCustody: (r) => materials.loadStockCustody(r, 'x'),
      watchVehicleTargetLevels: (r) => materials.watchVehicleTargetLevels(r, 'x'),
    },
  ],
  [
    'usta',
    {
      watchAppointmentsOfTechnicianSince: (r) =>
        appointments.watchAppointmentsOfTechnicianSince(r, 'usta', from),
      watchJobsOfTechnician: (r) => appointments.watchJobsOfTechnician(r, 'usta', from),
      watchCompletedAppointments: (r) =>
        appointments.watchCompletedAppointments(r, { technicianUid: 'usta' }),
      watchMaterialRequestsOfTechnician: (r) => materials.watchMaterialRequestsOfTechnician(r, 'usta'),
      watchOpenReturnsCarriedBy: (r) => materials.watchOpenReturnsCarriedBy(r, 'usta'),
      watchSavedSignature: (r) => contracts.watchSavedSignature(r, 'usta'),
      watchVehicle: (r) => materials.watchVehicle(r, 'usta'),
      watchStaffTransactions: (r) => payroll.watchStaffTransactions(r, { memberId: 'usta', limit: 500 }),
      watchTechnicianPayments: (r) => payroll.watchTechnicianPayments(r, { technicianUid: 'usta' }),
      'watchCompletedAppointments since': (r) =>
        appointments.watchCompletedAppointments(r, { technicianUid: 'usta', since: from }),
      'watchStaffTransactions since': (r) =>
        payroll.watchStaffTransactions(r, { memberId: 'usta', since: from }),
      'watchTechnicianPayments since': (r) =>
        payroll.watchTechnicianPayments(r, { technicianUid: 'usta', since: from }),
      watchSalaryPayments: (r) => payroll.watchSalaryPayments(r, 'usta'),
      watchSalaryOf: (r) => payroll.watchSalaryOf(r, 'usta'),
      watchCashCustody: (r) => cash.watchCashCustody(r, 'usta'),
      watchCashHandovers: (r) => cash.watchCashHandovers(r, 'usta'),
      sumOfStaffTransactions: (r) => payroll.sumOfStaffTransactions(r, 'usta', 'hak'),
      sumOfJobEarnings: (r) => payroll.sumOfJobEarnings(r, 'usta'),
      sumOfTechnicianPayments: (r) => payroll.sumOfTechnicianPayments(r, 'usta', 'avans'),
    },
  ],
  [
    desk,
    {
      watchCustomerBooks: (r) => watchCustomerBooks(r, 'x'),
      watchAcceptedQuotesBetween: (r) => quotes.watchAcceptedQuotesBetween(r, from, until),
      watchQuotesByDifferenceDate: (r) => quotes.watchQuotesByDifferenceDate(r, from, until),
      watchQuotesWithPriceDifference: (r) => quotes.watchQuotesWithPriceDifference(r),
      watchQuoteCosts: (r) => quotes.watchQuoteCosts(r),
      watchQuoteCost: (r) => quotes.watchQuoteCost(r, 'x'),
      watchAcceptedSales: (r) => quotes.watchAcceptedSales(r),
      firstAcceptedSales: (r) => found(quotes.firstAcceptedSales(r)),
      watchStockCosts: (r) => stock.watchStockCosts(r),
      watchCompletedAppointments: (r) => appointments.watchCompletedAppointments(r),
      watchJobCostsBetween: (r) => jobs.watchJobCostsBetween(r, from, until),
      loadJobCostsSince: (r) => jobs.loadJobCostsSince(r, from),
      watchCollectionsBetween: (r) => cash.watchCollectionsBetween(r, from, until),
      watchCashEntriesBetween: (r) => cash.watchCashEntriesBetween(r, from, until),
      loadCashEntriesAt: (r) => cash.loadCashEntriesAt(r, from),
      loadCashEntriesSince: (r) => cash.loadCashEntriesSince(r, from),
      handoverAsOfNow: (r) => found(cash.handoverAsOfNow(r, 'x')),
      watchNewestCashEntry: (r) => cash.watchNewestCashEntry(r),
      showCashBook: (r) => cash.showCashBook(r, from, until),
      watchCashSinceCount: (r) => cash.watchCashSinceCount(r, from),
      showCashSinceCount: (r) => cash.showCashSinceCount(r, from),
      watchCashDeskOpening: (r) => cash.watchCashDeskOpening(r),
      watchRecurringExpenses: (r) => cash.watchRecurringExpenses(r),
      watchCashCustody: (r) => cash.watchCashCustody(r),
      watchCashHandovers: (r) => cash.watchCashHandovers(r),
      watchWaitingHandovers: (r) => cash.watchWaitingHandovers(r),
      watchDisputedPayments: (r) => payroll.watchDisputedPayments(r),
      watchCancelledJobs: (r) => jobs.watchCancelledJobs(r),
      staffTransactionAsOfNow: (r) => found(payroll.staffTransactionAsOfNow(r, 'x')),
      watchSalaries: (r) => payroll.watchSalaries(r),
      watchWholeSalaries: (r) => payroll.watchWholeSalaries(r),
      watchSalaryPaymentsForPeriod: (r) => payroll.watchSalaryPaymentsForPeriod(r, '2026-03'),
      watchStaffTransactions: (r) => payroll.watchStaffTransactions(r, { limit: 2000 }),
      watchStaffTransactionsForPeriod: (r) => payroll.watchStaffTransactionsForPeriod(r, '2026-03'),
      staffTransactionsSince: (r) => payroll.staffTransactionsSince(r, 'usta', from),
      watchTechnicianPayments: (r) => payroll.watchTechnicianPayments(r),
      watchCommissionPaymentsForPeriod: (r) => payroll.watchCommissionPaymentsForPeriod(r, '2026-03'),
      watchPurchaseInvoices: (r) => purchases.watchPurchaseInvoices(r),
      loadPurchaseInvoices: (r) => purchases.loadPurchaseInvoices(r),
      watchPurchaseInvoice: (r) => purchases.watchPurchaseInvoice(r, 'x'),
      watchSupplierTransactions: (r) => purchases.watchSupplierTransactions(r),
      'watchSupplierTransactions of one': (r) => purchases.watchSupplierTransactions(r, 'x'),
      supplierTransactionsSince: (r) => purchases.supplierTransactionsSince(r, 'x', from),
      async loadMonthForAccountant(r) {
        const { missingParts } = await loadPeriodReportData(r, from, until);
        if (missingParts.length > 0) throw new Error(missingParts.join(', '));
      },
      sumOfSupplierBalance: (r) => purchases.sumOfSupplierBalance(r),
      sumOfOneSupplierBalance: (r) => purchases.sumOfSupplierBalance(r, 'x'),
    },
  ],
  [
    'patron tek',
    {
      watchWarrantyEndingJobs: (r) => jobs.watchWarrantyEndingJobs(r),
      watchStaffAccounts: (r) => business.watchStaffAccounts(r),
      watchActivityLog: (r) => business.watchActivityLog(r, 150),
      watchCompanyDocuments: (r) => business.watchCompanyDocuments(r),
      countCustomerRecords: (r) => customers.countCustomerRecords(r, 'x'),
      nextQuoteNumber: (r) => quotes.nextQuoteNumber(r, 0),
      nextWorkshopIntakeNumber: (r) => customers.nextWorkshopIntakeNumber(r),
      loadRecentActivity: (r) => loadRecentActivity(r, from),
    },
  ],
  [
    'yonetici',
    {
      watchAllAccounts: () => admin.watchAllAccounts(),
      watchAccount: () => admin.watchAccount('patron'),
      watchAccountTeam: () => business.watchAccountTeam('patron'),
      watchLead: () => admin.watchLead('x'),
      watchProspectMeetings: () => admin.watchProspectMeetings(),
      watchAccountDeletionLog: () => admin.watchAccountDeletionLog('patron'),
      watchProfessions: () => business.watchProfessions(),
      watchCostsAreMoved: () => admin.watchCostsAreMoved(),
      watchBackupDirectory: () => admin.watchBackupDirectory(),
      watchNightlyBackupStatus: () => admin.watchNightlyBackupStatus(),
    },
  ],
];

test('every query is asked', () => {
  const modules = import.meta.glob<object>('./*Queries.ts', { eager: true });
  const queries = Object.values(modules).flatMap(Object.keys);
  // Some are asked in several ways: "watchSalaries", "watchSalaries since".
  const asked = new Set(questions.flatMap(([, of]) => Object.keys(of).map((name) => name.split(' ')[0])));
  expect(queries.filter((name) => !asked.has(name))).toEqual([]);
});

test.each(questions)('%s ask what their pages ask', async (who, asked) => {
  const refused: string[] = [];
  for (const uid of who.split(' ')) {
    for (const [name, query] of Object.entries(asked)) {
      try {
        const found = query(repositoryOf(uid));
        await ('subscribe' in found ? firstValueFrom(found) : found);
      } catch (error) {
        refused.push(`${uid} ${name}: ${(error as Error).message}`);
      }
    }
  }
  expect(refused).toEqual([]);
});
