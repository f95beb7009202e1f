import Button from '@mui/material/Button';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { type ChargedPeriod, overlappingFees, periodFeeDebt } from '#/contracts/upkeep/periodFees';
import { watchContract } from '#/data/contractQueries';
import { watchContractFees } from '#/data/jobQueries';
import { orElse } from '#/data/streams';
import { useWatch } from '#/data/useWatch';
import { debtEntryPage } from '#/jobs/pages';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  type ContractRecord,
  chargesVisits,
  contractPeriodEnd,
  contractPeriodFeeKey,
  hasPeriodFee,
  perVisitFeeNotice,
} from '#/model/contract';
import type { CustomerRecord } from '#/model/customer';
import { isJobFullyPaid, type JobRecord, jobPaymentLabel, jobTotal } from '#/model/job';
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
  if (chargesVisits(contract) && visitTime) {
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
  const { isletme: isTeam } = useBusiness();
  const { value: fees } = useQuery(watchContractFees, contract.id);
  if (!fees) return null;

  const debt = fees.find(({ id }) => id === contractPeriodFeeKey(contract, moment));
  const overlapping = debt ? [] : overlappingFees(contract, moment, fees);

  async function chargePeriod() {
    if (overlapping.length > 0 && !(await confirmAction(questionOf(overlapping)))) return;
    const prepared = periodFeeDebt(contract, moment, new Date());
    void pushScreen(debtEntryPage, { customer, prepared });
  }

  return (
    <Card title={title}>
      <p className={styles.note}>
        {formatLira(contract.ucret)} · dönem sonu {formatDateDdMmYyyy(contractPeriodEnd(contract, moment))}
      </p>
      <div className={styles.state}>
        {debt && <DebtNotes debt={debt} told={`Bu dönemin ücreti yazıldı · ${formatDayMonth(debt.tarih)}`} />}
        {overlapping.map(({ debt, end }) => (
          <DebtNotes
            key={debt.id}
            debt={debt}
            told={`Dönem sonu ${formatDateDdMmYyyy(end)} olan ücret yazıldı`}
          />
        ))}
      </div>
      {!debt && (
        <>
          <p className={styles.sold}>
            Bu dönemin bakımını teklifle sattıysan yazma:{' '}
            {isTeam ? 'borcu satışta duruyor' : 'borcu teklifin işine yazılır'}.
          </p>
          <Button className={styles.charge} startIcon={<IconNote />} onClick={chargePeriod}>
            Bu dönemin ücretini borç yaz
          </Button>
        </>
      )}
    </Card>
  );
}

const questionOf = (fees: readonly ChargedPeriod[]) => ({
  title: 'Bu dönem için ücret yazılmış',
  text: [
    ...fees.map(
      ({ debt, end }) =>
        `Dönem sonu ${formatDateDdMmYyyy(end)} olan ${formatLira(jobTotal(debt))} ücret bu dönemle çakışıyor.`,
    ),
    'Bu dönemin ücreti yine de yazılsın mı?',
  ].join('\n'),
  yes: 'Yine de yaz',
  destructive: false,
});

function DebtNotes({ debt, told }: { debt: JobRecord; told: string }) {
  if (debt.iptal) return <StatusNote tone="sonuk">Bu dönemin borcu iptal edildi</StatusNote>;
  const payment = jobPaymentLabel(debt);
  return (
    <>
      <StatusNote tone="tamam">{told}</StatusNote>
      {payment && <StatusNote tone={isJobFullyPaid(debt) ? 'tamam' : 'uyari'}>{payment}</StatusNote>}
    </>
  );
}
