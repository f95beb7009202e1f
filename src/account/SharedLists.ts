import type { OwnVehicle } from '#/data/materialQueries';
import type { ConfirmedList } from '#/data/query';
import { SharedList } from '#/data/SharedList';
import type { AppointmentRecord } from '#/model/appointment';
import type { CashHandoverRecord } from '#/model/cashCustody';
import type { CostSummary } from '#/model/costSummary';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import type { JobRecord } from '#/model/job';
import type { LabourPriceItem } from '#/model/labourList';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { PurchaseRecord } from '#/model/purchase';
import type { QuoteRecord } from '#/model/quote';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';
import type { UserRights } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCount } from '#/model/stockCount';
import type { UserRecord } from '#/model/user';

const list = <T>() => new SharedList<readonly T[]>([]);
/** Undefined until the records are known: an empty list would say that there are none. */
const awaited = <T>() => new SharedList<readonly T[] | undefined>(undefined);
const awaitedLong = <T>() => new SharedList<readonly T[] | undefined>(undefined, true);

/** Who sees what customers owe has every sale in his session, as `acceptedSales`. */
export const hasAllSales = ({ usesQuotes, usesCashDesk }: UserRights, { isletme }: UserRecord): boolean =>
  isletme && usesQuotes && usesCashDesk;
/** Others know a part of what a customer owes; told as a sum, it would be taken for all of it. */
export const knowsAllDebts = (rights: UserRights, business: UserRecord): boolean =>
  !business.isletme || hasAllSales(rights, business);

/** The live lists that many pages show at once. Which ones a person gets, `followSharedLists` decides. */
export class SharedLists {
  /** From yesterday on by time; before them older work that is still open. */
  readonly openAppointments = awaited<AppointmentRecord>();
  /** Everybody's, for a salesperson who gives appointments. */
  readonly planningAppointments = awaited<AppointmentRecord>();
  readonly jobsAwaitingCheck = list<AppointmentRecord>();
  readonly surveysAwaitingJob = list<AppointmentRecord>();
  readonly workWithoutAmount = list<AppointmentRecord>();
  /** What was given to this technician, two months back, and older work that was sent back to him. */
  readonly ownJobs = new SharedList<ConfirmedList<AppointmentRecord> | undefined>(undefined);
  readonly ownMaterialRequests = list<MaterialRequestRecord>();
  /** Followed from the start: in a cellar the phone must know what he has with him. */
  readonly ownVehicle = new SharedList<OwnVehicle | undefined>(undefined);

  readonly customers = awaitedLong<CustomerRecord>();
  readonly devices = awaitedLong<CustomerDeviceRecord>();
  readonly receivableJobs = awaited<JobRecord>();
  readonly warrantyEndingJobs = awaited<JobRecord>();

  readonly quotesAwaitingApproval = list<QuoteRecord>();
  readonly salesAwaitingAppointment = list<QuoteRecord>();
  /** The latest: in a team somebody decides on them, and some were written and never sent. */
  readonly quoteDrafts = list<QuoteRecord>();
  readonly sentQuotes = list<QuoteRecord>();
  readonly acceptedSales = awaitedLong<QuoteRecord>();
  /** `acceptedSales` for sums only: a new phone has them sooner, but can't change them yet. */
  readonly salesToAddUp = awaited<QuoteRecord>();
  /** By the quote's id. */
  readonly quoteCosts = new SharedList<ReadonlyMap<string, CostSummary>>(new Map(), true);
  readonly labourPrices = list<LabourPriceItem>();
  /** What technicians earn, by the labour item's id. */
  readonly labourEarnings = new SharedList<Readonly<Record<string, number>>>({});

  /** By name, with the costs and prices that the person may see. */
  readonly activeStockCards = awaited<StockCardRecord>();
  readonly passiveStockCards = list<StockCardRecord>();
  readonly openMaterialRequests = list<MaterialRequestRecord>();
  readonly correctionRequests = list<MaterialRequestRecord>();
  readonly countsAwaitingApproval = list<StockCount>();
  readonly openPurchases = list<PurchaseRecord>();

  /** Cash that was offered to a team's desk, payments whose receiver denies them, and jobs cancelled lately. */
  readonly waitingHandovers = list<CashHandoverRecord>();
  readonly disputedPayments = list<StaffMovementRecord>();
  readonly cancelledJobs = list<JobRecord>();
  readonly recurringExpenses = awaited<RecurringExpenseRecord>();
  /** All sign-ins of the staff; undefined until known, for a missing one is called "no sign-in". */
  readonly staffAccounts = awaited<UserRecord>();
  /** Those who work here now and can sign in. */
  readonly teamMembers = list<UserRecord>();

  constructor() {
    this.acceptedSales.subscribe((sales) => sales && this.salesToAddUp.next(sales));
  }
}
