import { addDays, addMonths, daysBetween, momentAt } from '#/kit/text/calendar';
import { groupedBy } from '#/kit/text/order';
import {
  type ContractRecord,
  contractPeriodEnd,
  contractPeriodFeeKey,
  contractPeriodFeeNote,
  hasPeriodFee,
} from '#/model/contract';
import { type JobRecord, job } from '#/model/job';

/** A contract year's fee, ready for the debt form. Its id is the year's, so that it is owed only once. */
export const periodFeeDebt = (contract: ContractRecord, moment: Date, now: Date): JobRecord => ({
  ...job.read(contractPeriodFeeKey(contract, moment), {}, now),
  musteriId: contract.musteriId,
  not: contractPeriodFeeNote(contract, moment),
  iscilik: contract.ucret,
  cari: true,
});

export interface ChargedPeriod {
  debt: JobRecord;
  /** The last day of the year that it charges. */
  end: Date;
}

/** Where the end of a contract was moved, its years lie otherwise than those that were charged before. */
export function overlappingFees(
  contract: ContractRecord,
  moment: Date,
  debts: readonly JobRecord[],
): ChargedPeriod[] {
  const end = contractPeriodEnd(contract, moment);
  return debts.flatMap((debt) => {
    const [, year, month, day] = /_(\d{4})(\d{2})(\d{2})$/.exec(debt.id) ?? [];
    if (!year || debt.iptal) return [];
    const other = momentAt(Number(year), Number(month), Number(day));
    const [earlier, later] = other < end ? [other, end] : [end, other];
    // Years that end on 29 February follow others by a day.
    return daysBetween(earlier, addMonths(later, -12)) > 1 ? [{ debt, end: other }] : [];
  });
}

/**
 * The ids of running contracts whose fee for this year nobody has written. Who writes next year's in December finds it
 * under the year that ends then: what was written lately counts, too.
 */
export function contractsWithoutFee(
  contracts: readonly ContractRecord[],
  debts: readonly JobRecord[],
  now: Date,
): ReadonlySet<string> {
  const lately = addDays(now, -60);
  const debtsOf = groupedBy(debts, ({ id }) => withoutYear(id));
  const isOwed = (one: ContractRecord) => {
    const key = contractPeriodFeeKey(one, now);
    const own = debtsOf.get(withoutYear(key)) ?? [];
    return (
      own.some(({ id, tarih }) => id === key || tarih >= lately) || overlappingFees(one, now, own).length > 0
    );
  };
  const running = contracts.filter((one) => one.durum === 'aktif' && hasPeriodFee(one));
  return new Set(running.filter((one) => !isOwed(one)).map(({ id }) => id));
}

const withoutYear = (feeId: string) => feeId.replace(/\d{8}$/, '');
