/*
 * Shows a card with the balance of each technician and, from each row, the ways to pay him or open
 * his account. `TechnicianBalances` chooses between error, loading and list, and looks up one
 * `StaffBalance` per person through `balanceOf`. A row reads its balance from there and calls that
 * balance's `retry` after something may have changed it.
 */
import { useAppState } from '#/account/appState';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { RowAmount } from '#/kit/views/RowAmount';
import { type EarningsSummary, earningsBalance } from '#/model/earnings';
import type { StaffBalance } from '#/payroll/balance/useStaffBalances';
import { staffAccountPage } from '#/payroll/pages';
import { askStaffAdvanceOrPayment } from '#/payroll/payment/askStaffAdvanceOrPayment';
import type { Technician } from '#/payroll/technician/technicianWeeks';
import IconEngineering from '~icons/ic/outline-engineering';
import styles from './TechnicianBalances.module.css';

interface TechnicianBalancesProps {
  technicians: readonly Technician[];
  /** Undefined until there is something to add up. */
  balanceOf: ((uid: string) => StaffBalance) | undefined;
  /**
   * Concerns the list as a whole; a single balance that couldn't be read is shown in its own row.
   */
  failed: boolean;
  onRetry: () => void;
}

/** What the business owes each technician today, and those who left with something open. */
export function TechnicianBalances({ technicians, balanceOf, failed, onRetry }: TechnicianBalancesProps) {
  function content() {
    // Checked before `balanceOf`, which may be undefined after a failure too; otherwise the
    // loading view would hide the retry button.
    if (failed)
      return <RetryView message="Bakiyeler okunamadı. İnternet bağlantını kontrol et." onRetry={onRetry} />;
    if (!balanceOf) return <LoadingView />;
    const rowOf = (one: Technician) => (
      <TechnicianBalanceRow key={one.uid} technician={one} balance={balanceOf(one.uid)} />
    );
    const team = technicians.filter(({ hasLeft }) => !hasLeft);
    // Whoever has left is listed while his balance isn't 0, whether he is owed money or was
    // overpaid. As long as his summary is undefined, he isn't shown.
    const left = technicians.filter(({ uid, hasLeft }) => {
      const { summary } = balanceOf(uid);
      return hasLeft && summary && earningsBalance(summary) !== 0;
    });
    return (
      <div className={styles.rows}>
        {team.length === 0 && (
          <IconNoticeRow icon={IconEngineering} message="Ekipte teknik servis ustası yok." />
        )}
        {team.map(rowOf)}
        {left.length > 0 && <h3>Ayrılanlar</h3>}
        {left.map(rowOf)}
      </div>
    );
  }
  return <Card title="Usta bakiyeleri">{content()}</Card>;
}

interface TechnicianBalanceRowProps {
  technician: Technician;
  balance: StaffBalance;
}

function TechnicianBalanceRow({
  technician,
  balance: { summary, failed, retry },
}: TechnicianBalanceRowProps) {
  const { repository } = useAppState();
  const { uid, name, hasLeft } = technician;
  // Stays undefined while there is no summary, which is not the same as a balance of 0.
  const balance = summary && earningsBalance(summary);
  // The account page can change what is owed, so the balance is read again afterwards.
  const openAccount = () => pushScreen(staffAccountPage, { uid }).then(retry);
  async function pay(isAdvance: boolean) {
    // An advance starts from 0, because it isn't derived from what is owed; a payment proposes the
    // present balance, which may be undefined or negative.
    const proposal = { isAdvance, proposed: isAdvance ? 0 : balance };
    // The balance is read again only if the dialog reports a result.
    if (await askStaffAdvanceOrPayment(repository, { uid, name }, proposal)) retry();
  }
  return (
    <div className={styles.row}>
      <ListRow
        title={name}
        detail={summary ? balanceDetail(summary) : failed && 'Bakiye okunamadı'}
        trailing={
          <RowAmount color={balance !== undefined && balance < 0 ? 'var(--danger)' : undefined}>
            {balanceText(balance)}
          </RowAmount>
        }
        onTap={openAccount}
      />
      <MoreActionsMenu
        tooltip="Ödeme, avans, geçmiş"
        actions={[
          { label: 'Ödeme yap', onSelected: () => void pay(false) },
          ...(hasLeft ? [] : [{ label: 'Avans ver', onSelected: () => void pay(true) }]),
          { label: 'Cari hesabı', onSelected: openAccount },
        ]}
      />
    </div>
  );
}

function balanceText(balance: number | undefined): string {
  // A dash marks an unknown balance, so it can't be mistaken for a settled one. Below zero the
  // amount loses its sign and gets a word instead: -500 is shown as "Fazla" with 500.
  if (balance === undefined) return '—';
  return balance < 0 ? `Fazla ${formatLira(-balance)}` : formatLira(balance);
}

function balanceDetail({ jobs, entitlements, paid, advances, jobsWithoutEarning }: EarningsSummary) {
  // With no entitlements the jobs stand alone. Otherwise both are added up under another label:
  // 8.000 from jobs and 2.000 in entitlements show as 10.000.
  const earned =
    entitlements === 0 ? `Hak ediş ${formatLira(jobs)}` : `Hak edilen ${formatLira(jobs + entitlements)}`;
  return (
    <>
      {earned} · ödenen {formatLira(paid)} · avans {formatLira(advances)}
      {jobsWithoutEarning > 0 && (
        <>
          <br />
          {jobsWithoutEarning} işin tutarı yazılmadı
        </>
      )}
    </>
  );
}
