import { type ContractRecord, contractPeriodFeeKey, contractPeriodFeeNote } from '#/model/contract';
import { type JobRecord, job } from '#/model/job';

/** A contract year's fee, ready for the debt form. Its id is the year's, so that it is owed only once. */
export const periodFeeDebt = (contract: ContractRecord, moment: Date, now: Date): JobRecord => ({
  ...job.read(contractPeriodFeeKey(contract, moment), {}, now),
  musteriId: contract.musteriId,
  not: contractPeriodFeeNote(contract, moment),
  iscilik: contract.ucret,
  cari: true,
});
