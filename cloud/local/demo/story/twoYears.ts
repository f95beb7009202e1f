import {
  addDays,
  addMonths,
  atTime,
  clockOf,
  isSameDay,
  startOfDay,
  startOfMonth,
} from '#/kit/text/calendar';
import type { Fields, Write } from '#/model/writes';
import { signContract } from '#cloud/local/demo/story/contracts';
import { approveCount, beginCount, countShelf } from '#cloud/local/demo/story/counts';
import { type Customer, newCustomer, newDevice, type Trade } from '#cloud/local/demo/story/customers';
import {
  payPettyExpense,
  settleWithStateAndOwner,
  writeRecurringExpenses,
} from '#cloud/local/demo/story/expenses';
import { Firm } from '#cloud/local/demo/story/Firm';
import { leaveLooseEnds } from '#cloud/local/demo/story/looseEnds';
import { restockVehicle } from '#cloud/local/demo/story/materials';
import { countDesk, handOverCash, openingCash } from '#cloud/local/demo/story/money';
import { fileCompanyDocuments, furnish, publishLabourPrices } from '#cloud/local/demo/story/office';
import { closeMonth, writePayProfiles } from '#cloud/local/demo/story/payroll';
import { buyOverCounter, orderWhatIsLow } from '#cloud/local/demo/story/purchasing';
import { callForMaintenance } from '#cloud/local/demo/story/reminders';
import { sellDevices, sellOverCounter } from '#cloud/local/demo/story/sales';
import { faultOf, serve } from '#cloud/local/demo/story/service';
import { takeIn } from '#cloud/local/demo/story/workshop';

/** Calls on a usual day, from January to December: who wants a new device, and whose has broken down. */
const demand = {
  newKlima: [0.15, 0.2, 0.5, 0.9, 1.2, 1.4, 1.3, 0.9, 0.6, 0.3, 0.15, 0.15],
  newKombi: [1.2, 1.3, 1.2, 0.7, 0.3, 0.1, 0.1, 0.5, 1.1, 1.4, 1.5, 1.3],
  brokenKlima: [0.05, 0.05, 0.05, 0.1, 0.3, 0.6, 0.8, 0.7, 0.3, 0.1, 0.05, 0.05],
  brokenKombi: [0.7, 0.6, 0.4, 0.2, 0.1, 0.05, 0.05, 0.05, 0.2, 0.4, 0.6, 0.7],
  counter: [0.2, 0.2, 0.2, 0.2, 0.3, 0.3, 0.3, 0.3, 0.2, 0.2, 0.2, 0.2],
};

export interface TwoYears {
  founded: Date;
  /** By path below the business. */
  documents: { [path: string]: Fields };
  log: Write[];
  companyDocuments: Fields[];
}

/** Lives the firm through, day by day, up to this moment. The same day gives the same firm. */
export function liveTwoYears(now: Date): TwoYears {
  const firm = new Firm(atTime(addMonths(startOfDay(now), -24), 7), now);
  furnish(firm);
  writePayProfiles(firm);
  writeRecurringExpenses(firm);
  firm.warehouse.open();
  firm.cash = openingCash;
  countDesk(firm);
  for (let known = 0; known < 110; known++) {
    const customer = newCustomer(firm);
    for (let count = firm.chance.whole(1, customer.isletme ? 4 : 2); count > 0; count--)
      newDevice(firm, customer, firm.chance.oneOf({ klima: customer.isletme ? 9 : 3, kombi: 2 }));
  }
  // A month apart, or all would end on the day on which the demo is made.
  firm.customers
    .filter((one) => one.isletme)
    .slice(0, 9)
    .forEach((customer, index) => {
      const day = firm.workdayOf(addMonths(firm.now, index + 1));
      firm.diary.at(atTime(day, 14), () => signContract(firm, customer));
    });
  for (let day = startOfDay(firm.now); day <= now; day = addDays(day, 1)) {
    if (firm.isOpen(day)) firm.diary.at(atTime(day, 8), () => workingDay(firm));
  }
  leaveLooseEnds(firm);
  firm.diary.runUntil(now);

  publishLabourPrices(firm);
  const companyDocuments = fileCompanyDocuments(firm);
  firm.warehouse.close();
  const { founded, log } = firm;
  return { founded, documents: Object.fromEntries(firm.books), log, companyDocuments };
}

function workingDay(firm: Firm): void {
  const { chance, diary, now } = firm;
  const { weekday, month, day } = clockOf(now);
  const call = (rates: readonly number[], answer: () => void) => {
    // Most days bring one or none; a busy one two.
    for (let left = rates[month - 1]!; left > 0; left -= 0.6) {
      if (chance.happens(Math.min(left, 0.6))) diary.at(atTime(now, 9, chance.whole(0, 480)), answer);
    }
  };
  call(demand.newKlima, () => sellDevices(firm, buyer(firm), 'klima'));
  call(demand.newKombi, () => sellDevices(firm, buyer(firm), 'kombi'));
  call(demand.brokenKlima, () => repair(firm, 'klima'));
  call(demand.brokenKombi, () => repair(firm, 'kombi'));
  call(demand.counter, () => sellOverCounter(firm, caller(firm, 0.1)));

  diary.at(atTime(now, 10, 30), () => callForMaintenance(firm));
  if (weekday === 1) for (const one of ['usta1', 'usta2'] as const) restockVehicle(firm, one);
  if (weekday % 2 === 1) diary.at(atTime(now, 10), () => orderWhatIsLow(firm));
  if (weekday === 5)
    for (const one of ['satis', 'ofis', 'mudur'] as const)
      diary.at(atTime(now, 18), () => handOverCash(firm, one));
  if (chance.happens(0.4)) diary.at(atTime(now, 17), () => payPettyExpense(firm));
  if (chance.happens(0.08)) diary.at(atTime(now, 12), () => takeIn(firm, caller(firm, 0)));
  if (day === 15 || (weekday === 1 && day === 16)) countSomeShelf(firm);
  if (weekday === 2) diary.at(atTime(now, 11), () => buyOverCounter(firm));

  const isFirst = isSameDay(now, firm.workdayOf(startOfMonth(now)));
  if (isFirst) {
    diary.at(atTime(now, 9), () => countDesk(firm));
    diary.at(atTime(now, 10), () => closeMonth(firm));
  }
  if (isSameDay(now, firm.workdayOf(addDays(startOfMonth(now), 25))))
    diary.at(atTime(now, 17), () => settleWithStateAndOwner(firm));
}

const firstCall = (firm: Firm) => newCustomer(firm, firm.chance.happens(0.4) ? 'satis' : '');

/** Somebody known, or a new customer. */
const caller = (firm: Firm, newShare: number): Customer =>
  firm.chance.happens(newShare) ? firstCall(firm) : firm.chance.one(firm.customers);

/** Few homes need a fifth device; offices do. */
function buyer(firm: Firm): Customer {
  const known = Array.from({ length: 6 }, () => firm.chance.one(firm.customers));
  const inNeed = known.find((one) => one.isletme || one.devices.length < 4);
  return inNeed && !firm.chance.happens(0.3) ? inNeed : firstCall(firm);
}

function repair(firm: Firm, trade: Trade): void {
  const customer = caller(firm, 0.1);
  const device = customer.devices.find((one) => one.meslekId === trade) ?? newDevice(firm, customer, trade);
  serve(firm, customer, device, faultOf(firm, device));
}

function countSomeShelf(firm: Firm): void {
  const shelf = firm.chance.one(['Boru', 'Yedek parça', 'Elektrik', 'Tesisat', 'Gaz']);
  firm.diary.at(firm.after(60), () => {
    const count = beginCount(firm, shelf);
    firm.diary.at(firm.after(45), () => {
      countShelf(firm, count);
      firm.diary.at(firm.workday(1, 9), () => approveCount(firm, count.id));
    });
  });
}
