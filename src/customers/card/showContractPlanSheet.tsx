import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { type ContractRecord, contractPlanLines } from '#/model/contract';
import styles from './showContractPlanSheet.module.css';

/** A contract as those read it who don't plan. */
export const showContractPlanSheet = (contract: ContractRecord): Promise<unknown> =>
  openDialog(ContractPlanSheet, { contract });

const ContractPlanSheet = ({ contract }: { contract: ContractRecord }) => (
  <SheetFrame title={contract.ad}>
    <div className={styles.lines}>
      {contractPlanLines(contract).map((line) => (
        <p key={line}>{line}</p>
      ))}
      <small>Sözleşmeyi planlama değiştirir.</small>
    </div>
  </SheetFrame>
);
