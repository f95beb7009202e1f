import {
  type BehaviorSubject,
  catchError,
  concat,
  filter,
  from,
  map,
  mergeMap,
  type Observable,
  of,
  take,
} from 'rxjs';
import type { LiveLists } from '#/account/LiveLists';
import { activeTeamMembers, mergeAppointments, stockCardJoiner } from '#/account/mergedLists';
import { hasAllSales, type SharedLists } from '#/account/SharedLists';
import {
  watchAppointmentsOfTechnicianSince,
  watchAppointmentsSince,
  watchJobsAwaitingCheck,
  watchJobsOfTechnician,
  watchOpenAppointmentsBefore,
  watchPlanningAppointments,
  watchSurveysAwaitingJob,
  watchUnclosedAppointmentsBefore,
  watchWorkWithoutAmount,
} from '#/data/appointmentQueries';
import { watchLabourEarnings, watchLabourPrices, watchStaffAccounts } from '#/data/businessQueries';
import { watchRecurringExpenses, watchWaitingHandovers } from '#/data/cashQueries';
import { watchCustomers, watchDevices } from '#/data/customerQueries';
import { watchCancelledJobs, watchReceivableJobs, watchWarrantyEndingJobs } from '#/data/jobQueries';
import { storeLine } from '#/data/line/StoreLine';
import {
  watchCorrectionRequests,
  watchMaterialRequestsOfTechnician,
  watchOpenMaterialRequests,
  watchVehicle,
} from '#/data/materialQueries';
import { watchDisputedPayments } from '#/data/payrollQueries';
import { watchOpenPurchases } from '#/data/purchaseQueries';
import {
  firstAcceptedSales,
  watchAcceptedSales,
  watchQuoteCosts,
  watchQuotesAwaitingApproval,
  watchRecentQuoteDrafts,
  watchSalesAwaitingAppointment,
  watchSentQuotes,
} from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import type { SharedList } from '#/data/SharedList';
import {
  watchCountsAwaitingApproval,
  watchStockCards,
  watchStockCosts,
  watchStockPrices,
} from '#/data/stockQueries';
import { addDays } from '#/kit/text/calendar';
import { compareByNameTurkish } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { salesAwaitingAppointment } from '#/model/quoteLists';
import { holdsMeetings, isTeamModeManager, type UserRights } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

interface Session {
  lists: SharedLists;
  live: LiveLists;
  repository: DataRepository;
  business: BehaviorSubject<UserRecord>;
}

/** An event that changed nothing in a list redraws nothing. */
function publish<T>(list: SharedList<T>, value: T): void {
  const before = list.value;
  const isSame =
    Array.isArray(before) &&
    Array.isArray(value) &&
    before.length === value.length &&
    before.every((one, index) => one === value[index]);
  if (!isSame || !list.hasArrived) list.next(value);
}

/** What was given to a seller, for as long as its outcome is asked for. */
const watchOwnMeetings = (repository: DataRepository) =>
  watchAppointmentsOfTechnicianSince(repository, repository.person.id, addDays(new Date(), -8)).pipe(
    map(({ records }) => records),
  );

/**
 * Starts the lists that the person may read; the names are those of the diagnostic log. His rights are read
 * once, since new rights begin a new session.
 */
export function followSharedLists(session: Session): void {
  const { lists, live, repository } = session;
  const { person, business, rights, isEmployee } = repository;
  const team = business.isletme;
  const mayRead = (right: boolean) => !team || rights.isOwner || right;

  const follow = <T>(name: string, isDue: boolean, list: SharedList<T>, source: () => Observable<T>) => {
    if (isDue) live.listenWithRetry(name, source, (value) => publish(list, value), list);
    // Nobody waits for what he doesn't get.
    else list.hasArrived = true;
    return isDue;
  };
  const followOrEmpty = <T>(
    name: string,
    isDue: boolean,
    list: SharedList<readonly T[] | undefined>,
    source: () => Observable<readonly T[]>,
  ) => {
    if (!follow(name, isDue, list, source)) list.next([]);
  };

  // First what the homes show: the day, what waits for a yes, and money. Nothing goes before it.
  const ofHomes = [
    lists.ownJobs,
    lists.openAppointments,
    lists.quotesAwaitingApproval,
    lists.jobsAwaitingCheck,
    lists.receivableJobs,
    lists.salesToAddUp,
    lists.salesAwaitingAppointment,
    lists.surveysAwaitingJob,
    lists.sentQuotes,
  ];
  for (const list of ofHomes) list.isWanted = true;
  const isTechnician = team && rights.isTechnician;
  follow('ustaRandevulari', isTechnician, lists.ownJobs, () =>
    watchJobsOfTechnician(repository, person.id, addDays(new Date(), -60)),
  );
  follow('ustaTalepleri', isTechnician, lists.ownMaterialRequests, () =>
    watchMaterialRequestsOfTechnician(repository, person.id),
  );
  follow('ustaAraci', isTechnician, lists.ownVehicle, () => watchVehicle(repository, person.id));
  if (mayRead(rights.isOffice || rights.isSalesOnly)) followAppointments(session);
  // Who sells beside the books has only meetings there.
  else
    followOrEmpty('gorusmelerim', rights.canSell, lists.openAppointments, () => watchOwnMeetings(repository));
  follow(
    'planRandevulari',
    team && rights.givesAppointments && !rights.isOffice,
    lists.planningAppointments,
    () => watchPlanningAppointments(repository, addDays(new Date(), -1)),
  );
  follow('onayBekleyenTeklifler', team && rights.approvesQuotes, lists.quotesAwaitingApproval, () =>
    watchQuotesAwaitingApproval(repository),
  );
  follow('kontrolIsleri', team && rights.approvesJobs, lists.jobsAwaitingCheck, () =>
    watchJobsAwaitingCheck(repository),
  );
  followOrEmpty('alacakliIsler', mayRead(rights.seesJobs), lists.receivableJobs, () =>
    watchReceivableJobs(repository),
  );
  const addsUpSales = hasAllSales(rights, business);
  follow('ilkKabulSatislar', addsUpSales, lists.salesToAddUp, () =>
    // Should it fail, the list itself follows.
    from(firstAcceptedSales(repository)).pipe(
      catchError(() => of(undefined)),
      map((sales) => lists.acceptedSales.value ?? sales),
    ),
  );
  follow('randevuBekleyenSatislar', team && rights.canSell, lists.salesAwaitingAppointment, () => {
    const own = watchSalesAwaitingAppointment(repository);
    if (!addsUpSales) return own;
    // Looking through all quotes once is enough until the home is there.
    return concat(
      lists.salesToAddUp.pipe(
        filter(() => lists.salesToAddUp.hasArrived),
        take(1),
        mergeMap((sales) => (sales ? [salesAwaitingAppointment(sales, new Date())] : [])),
      ),
      storeLine.inTurn({ isWanted: true }, () => own),
    );
  });
  follow('isBekleyenKesifler', team && rights.isOffice, lists.surveysAwaitingJob, () =>
    watchSurveysAwaitingJob(repository),
  );
  follow('tekrarGiderler', !isEmployee || (team && rights.usesCashDesk), lists.recurringExpenses, () =>
    watchRecurringExpenses(repository),
  );
  follow('acikTalepler', team && rights.managesFieldWork, lists.openMaterialRequests, () =>
    watchOpenMaterialRequests(repository),
  );
  follow('duzeltmeTalepleri', team && rights.managesFieldWork, lists.correctionRequests, () =>
    watchCorrectionRequests(repository),
  );
  follow('onaydaSayimlar', rights.usesCashDesk || rights.managesStock, lists.countsAwaitingApproval, () =>
    watchCountsAwaitingApproval(repository),
  );
  follow('tutarsizIsler', team && rights.seesJobs, lists.workWithoutAmount, () =>
    watchWorkWithoutAmount(repository),
  );
  const keepsTeamDesk = team && rights.usesCashDesk;
  follow('bekleyenTeslimler', keepsTeamDesk, lists.waitingHandovers, () => watchWaitingHandovers(repository));
  follow('itirazliOdemeler', keepsTeamDesk, lists.disputedPayments, () => watchDisputedPayments(repository));
  follow('iptalEdilenIsler', keepsTeamDesk, lists.cancelledJobs, () => watchCancelledJobs(repository));
  if (!isEmployee) followTeam(session);
  else for (const list of [lists.staffAccounts, lists.teamMembers]) list.hasArrived = true;
  if (mayRead(rights.seesStock)) followStock(session, rights);
  else for (const list of [lists.activeStockCards, lists.passiveStockCards]) list.next([]);
  follow('acikSatinAlmalar', team && rights.seesPurchases, lists.openPurchases, () =>
    watchOpenPurchases(repository),
  );

  // Then what other pages show, the longest last.
  followOrEmpty('musteriler', mayRead(rights.seesCustomers), lists.customers, () =>
    watchCustomers(repository, lists.customers),
  );
  const asksCustomers = rights.usesQuotes && (!team || rights.canSell);
  follow('gonderilenTeklifler', asksCustomers, lists.sentQuotes, () => watchSentQuotes(repository));
  follow('teklifTaslaklari', asksCustomers, lists.quoteDrafts, () => watchRecentQuoteDrafts(repository));
  const paysLabour = isTeamModeManager(person, business);
  follow('iscilikFiyatlari', team && (rights.usesQuotes || paysLabour), lists.labourPrices, () =>
    watchLabourPrices(repository),
  );
  follow('iscilikHakedisleri', paysLabour, lists.labourEarnings, () => watchLabourEarnings(repository));
  follow('garantisiBitecekler', !isEmployee, lists.warrantyEndingJobs, () =>
    watchWarrantyEndingJobs(repository),
  );
  followOrEmpty('cihazlar', mayRead(rights.seesDevices), lists.devices, () =>
    watchDevices(repository, lists.devices),
  );
  // What waits in the sales is known from `salesToAddUp`.
  for (const list of [lists.acceptedSales, lists.quoteCosts]) list.isOnlyAddedUp = true;
  followOrEmpty('kabulSatislar', addsUpSales, lists.acceptedSales, () =>
    watchAcceptedSales(repository, lists.acceptedSales),
  );
  const hasQuoteCosts = team && rights.usesQuotes && rights.seesCosts;
  follow('teklifMaliyetleri', hasQuoteCosts, lists.quoteCosts, () =>
    watchQuoteCosts(repository, lists.quoteCosts),
  );
}

/** The days are those of the session's start: an application left open over midnight keeps its lists. */
function followAppointments({ lists, live, repository }: Session): void {
  const { person, business, rights, isEmployee } = repository;
  const yesterday = addDays(new Date(), -1);
  let main: readonly AppointmentRecord[] | undefined;
  let open: readonly AppointmentRecord[] = [];
  let unclosed: readonly AppointmentRecord[] = [];
  let meetings: readonly AppointmentRecord[] = [];
  const merge = () => {
    if (main) publish(lists.openAppointments, mergeAppointments(main, open, unclosed, meetings));
  };
  live.listenWithRetry(
    'randevular',
    () => watchAppointmentsSince(repository, yesterday),
    (found) => {
      main = found;
      merge();
    },
    lists.openAppointments,
  );
  live.listenWithRetry(
    'acikKalanRandevular',
    () => watchOpenAppointmentsBefore(repository, yesterday),
    (found) => {
      open = found;
      merge();
    },
    lists.openAppointments,
  );
  // An owner's home says what waits only when every list has answered: he is asked for yesterday's alone.
  if (business.isletme && isEmployee && rights.isOffice && holdsMeetings(business, person.id)) {
    live.listenWithRetry(
      'gorusmelerim',
      () => watchOwnMeetings(repository),
      (found) => {
        meetings = found.filter((one) => one.tur === 'gorusme' && isAppointmentOpen(one));
        merge();
      },
      lists.openAppointments,
    );
  }
  // A team closes finished work at the final check.
  if (business.isletme || isSalesRepresentative(business)) return;
  live.listenWithRetry(
    'kapatilmamisBitenler',
    () => watchUnclosedAppointmentsBefore(repository, yesterday),
    (found) => {
      unclosed = found;
      merge();
    },
    lists.openAppointments,
  );
}

function followStock({ lists, live, repository }: Session, rights: UserRights): void {
  const join = stockCardJoiner(rights);
  let cards: readonly StockCardRecord[] | undefined;
  // A card without its cost would pass for one that costs nothing.
  let costs: Parameters<typeof join>[1] | undefined = rights.seesCosts ? undefined : new Map();
  let prices: Parameters<typeof join>[2] | undefined = rights.seesPrices ? undefined : new Map();
  const merge = () => {
    if (!cards || !costs || !prices) return;
    const joined = join(cards, costs, prices);
    publish(
      lists.activeStockCards,
      joined.filter((card) => card.aktif),
    );
    publish(
      lists.passiveStockCards,
      joined.filter((card) => !card.aktif),
    );
  };
  live.listenWithRetry(
    'stok',
    () => watchStockCards(repository),
    (found) => {
      cards = found.sort(compareByNameTurkish);
      merge();
    },
    lists.activeStockCards,
  );
  if (rights.seesCosts) {
    live.listenWithRetry(
      'stokMaliyetleri',
      () => watchStockCosts(repository),
      (found) => {
        costs = new Map(found.map((one) => [one.id, one.costs]));
        merge();
      },
      lists.activeStockCards,
    );
  }
  if (rights.seesPrices) {
    live.listenWithRetry(
      'stokFiyatlari',
      () => watchStockPrices(repository),
      (found) => {
        prices = new Map(found.flatMap(({ id, price }) => (price === undefined ? [] : [[id, price]])));
        merge();
      },
      lists.activeStockCards,
    );
  }
}

function followTeam({ lists, live, repository, business }: Session): void {
  const derive = () => {
    const accounts = lists.staffAccounts.value;
    if (accounts) publish(lists.teamMembers, activeTeamMembers(accounts, business.value));
  };
  live.listenWithRetry(
    'ekipHesaplari',
    () => watchStaffAccounts(repository),
    (found) => {
      publish(lists.staffAccounts, found);
      derive();
    },
    {
      get isWanted() {
        return lists.staffAccounts.isWanted || lists.teamMembers.isWanted;
      },
    },
  );
  live.listenWithRetry('isletme', () => business, derive);
}
