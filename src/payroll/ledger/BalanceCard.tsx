/*
 * Shows what the business owes the member, or he the business, with the sums behind it. All
 * figures come from one summary and are unknown together until it is there. A failed reading adds
 * a message with a retry button and leaves the rest of the card in place.
 */
import Button from '@mui/material/Button';
import { Card } from '#/kit/frames/Card';
import { formatLiraIfKnown } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { earningsBalance } from '#/model/earnings';
import type { StaffBalance } from '#/payroll/balance/useStaffBalances';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import styles from './BalanceCard.module.css';

interface BalanceCardProps {
  member: AccountMember;
  known: StaffBalance;
}

/** What is open between the business and the member today. */
export function BalanceCard({ member, known: { summary, failed, retry } }: BalanceCardProps) {
  // Stays undefined without a summary, which keeps unknown apart from a balance of 0.
  const balance = summary && earningsBalance(summary);
  const label = member.isOwn ? 'Alacağın' : 'Alacağı';
  const withoutEarning = summary?.jobsWithoutEarning ?? 0;
  // The sign is told by the label and not by the figure: −250 is shown as 250 under the label for
  // overpayment. A balance of 0 passes through the && as 0 and is formatted as a known amount.
  // What was earned is the sum of jobs and entitlements.
  return (
    <>
      <Card>
        <span className={styles.label}>{balance !== undefined && balance < 0 ? 'Fazla ödeme' : label}</span>
        <b className={styles.balance}>{formatLiraIfKnown(balance && Math.abs(balance))}</b>
        {failed && (
          <span className={styles.failure} role="alert">
            Bakiye okunamadı; internet bağlantını kontrol et.
            <Button onClick={retry}>Yeniden dene</Button>
          </span>
        )}
        <small className={styles.detail}>{joinNonBlankWithDot([member.departments, member.pay])}</small>
      </Card>
      <StatTileRow
        tiles={[
          { value: formatLiraIfKnown(summary && summary.jobs + summary.entitlements), label: 'Hak edilen' },
          { value: formatLiraIfKnown(summary?.paid), label: 'Ödenen' },
          { value: formatLiraIfKnown(summary?.advances), label: 'Avans' },
        ]}
      />
      {withoutEarning > 0 && <Note>{withoutEarning} bitmiş işin hak edişini ofis henüz yazmadı.</Note>}
    </>
  );
}
