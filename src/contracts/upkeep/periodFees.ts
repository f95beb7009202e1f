import { addMonths, daysBetween, momentAt } from '#/kit/text/calendar';
import {
  type ContractRecord,
  contractPeriodEnd,
  contractPeriodFeeKey,
  contractPeriodFeeNote,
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
