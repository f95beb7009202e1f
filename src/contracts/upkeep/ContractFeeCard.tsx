import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { periodFeeDebt } from '#/contracts/upkeep/periodFeeDebt';
import { watchContract } from '#/data/contractQueries';
import { watchJob } from '#/data/jobQueries';
import { orElse } from '#/data/streams';
import { useWatch } from '#/data/useWatch';
import { debtEntryPage } from '#/jobs/pages';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  type ContractRecord,
  contractPeriodEnd,
  contractPeriodFeeKey,
  hasPeriodFee,
  perVisitFeeNotice,
} from '#/model/contract';
import type { CustomerRecord } from '#/model/customer';
import { isJobFullyPaid, type JobRecord, jobPaymentLabel } from '#/model/job';
import { isEmployeeUser } from '#/model/user';
import IconNote from '~icons/ic/outline-post-add';
import styles from './ContractFeeCard.module.css';

interface ContractFeeCardProps {
  contractId: string;
  customer: CustomerRecord;
  /** Of the visit that the card stands with; without one it stands with the contract. */
  visitTime?: Date;
  /** The visit is done, so that the year's fee may be asked for. */
  isSettled: boolean;
}

/** What a maintenance contract brings, and whether it was charged. */
export function ContractFeeCard({ contractId, customer, visitTime, isSettled }: ContractFeeCardProps) {
  const { repository } = useAppState();
  const isEmployee = isEmployeeUser(useCurrentUser());
  const now = useNow();
  const { value: contract } = useWatch(
    () => orElse(watchContract(repository, contractId), null),
    [repository, contractId],
  );
  if (!contract) return null;

  const title = visitTime ? `Bakım sözleşmesi · ${contract.ad}` : 'Dönem ücreti';
  if (contract.ucretTuru === 'ziyaret' && contract.ucret > 0 && visitTime) {
    return (
      <Card title={title}>
        <p className={styles.note}>{perVisitFeeNotice(contract.ucret)}</p>
      </Card>
    );
  }
  if (!hasPeriodFee(contract) || isEmployee || !isSettled) return null;
  return <PeriodFee title={title} contract={contract} customer={customer} moment={visitTime ?? now} />;
}

interface PeriodFeeProps {
  title: string;
  contract: ContractRecord;
  customer: CustomerRecord;
  moment: Date;
}

function PeriodFee({ title, contract, customer, moment }: PeriodFeeProps) {
  const { repository } = useAppState();
  const key = contractPeriodFeeKey(contract, moment);
  const { value: debt } = useWatch(() => orElse(watchJob(repository, key), null), [repository, key]);
  if (debt === undefined) return null;

  let state: ReactNode;
  if (debt) state = <DebtNotes debt={debt} />;
  else {
    const periodFee = periodFeeDebt(contract, moment, new Date());
    state = (
      <Button startIcon={<IconNote />} onClick={() => pushScreen(debtEntryPage, { customer, periodFee })}>
        Bu dönemin ücretini borç yaz
      </Button>
    );
  }
  return (
    <Card title={title}>
      <p className={styles.note}>
        {formatLira(contract.ucret)} · dönem sonu {formatDateDdMmYyyy(contractPeriodEnd(contract, moment))}
      </p>
      <div className={styles.state}>{state}</div>
    </Card>
  );
}

function DebtNotes({ debt }: { debt: JobRecord }) {
  if (debt.iptal) return <StatusNote tone="sonuk">Bu dönemin borcu iptal edildi</StatusNote>;
  const payment = jobPaymentLabel(debt);
  return (
    <>
      <StatusNote tone="tamam">Bu dönemin ücreti yazıldı · {formatDayMonth(debt.tarih)}</StatusNote>
      {payment && <StatusNote tone={isJobFullyPaid(debt) ? 'tamam' : 'uyari'}>{payment}</StatusNote>}
    </>
  );
}
