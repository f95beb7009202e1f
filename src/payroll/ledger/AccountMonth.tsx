/*
 * Shows one month of the account: four figures on top, then the movements with the balance after
 * each. Both parts are worked out backwards from today's balance over the full list of lines, so
 * the lines must reach from today back to the month shown. When the balance is undefined, the
 * figures become dashes and the rows go without balances.
 */
import { useMemo } from 'react';
import { RowList } from '#/kit/frames/RowList';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { EmptyState } from '#/kit/views/EmptyState';
import { FitText } from '#/kit/views/FitText';
import { AccountLineRow } from '#/payroll/ledger/AccountLineRow';
import {
  type AccountLine,
  linesWithin,
  monthFigures,
  withRunningBalances,
} from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import IconHistory from '~icons/ic/outline-history';
import styles from './AccountMonth.module.css';

interface AccountMonthProps {
  member: AccountMember;
  lines: readonly AccountLine[];
  balance: number | undefined;
  period: MonthPeriod;
  /**
   * Where the list of records begins; undefined when nothing was left out. A month that starts
   * before it gets the note that its totals may be incomplete.
   */
  listedSince: Date | undefined;
}

export function AccountMonth({ member, lines, balance, period, listedSince }: AccountMonthProps) {
  // The balances have to be computed before the month is cut out. The newest line gets today's
  // balance, so cutting first would give an older month's last line today's 21,800 instead of,
  // say, its own −1600.
  const balanced = useMemo(() => withRunningBalances(lines, balance), [lines, balance]);
  const shown = linesWithin(balanced, period);
  // The four figures fit together: opening −1600, earned 25,400 and paid 2000 give a closing
  // balance of 21,800.
  const figures = balance === undefined ? undefined : monthFigures(lines, balance, period);
  // Paid amounts arrive as positive numbers and get their minus here. Zero is printed without a
  // sign.
  const figure = (amount: number | undefined, sign = '') =>
    amount === undefined ? '—' : `${amount === 0 ? '' : sign}${formatLira(amount)}`;

  return (
    <>
      <dl className={styles.figures}>
        <Figure label="Ay başı" value={figure(figures?.opening)} />
        <Figure label="Hak edilen" value={figure(figures?.earned, '+')} />
        <Figure label="Ödenen" value={figure(figures?.paid, '−')} />
        <Figure
          label="Ay sonu"
          value={figure(figures?.closing)}
          isOverpaid={figures !== undefined && figures.closing < 0}
        />
      </dl>
      {listedSince && period.start < listedSince && (
        <p className={styles.note}>Bu ayın eski kayıtları listede yok; ay toplamı eksik olabilir.</p>
      )}
      {shown.length > 0 ? (
        <RowList>
          {shown.map(({ line, balance: after }) => (
            <AccountLineRow key={line.key} member={member} line={line} balance={after} />
          ))}
        </RowList>
      ) : (
        <EmptyState icon={IconHistory} message="Bu ay hareket yok." />
      )}
    </>
  );
}

interface FigureProps {
  label: string;
  value: string;
  isOverpaid?: boolean;
}

/**
 * Only the closing figure sets isOverpaid, when it is below zero.
 */
function Figure({ label, value, isOverpaid = false }: FigureProps) {
  return (
    <div>
      <dt>{label}</dt>
      <dd className={isOverpaid ? styles.overpaid : undefined}>
        <FitText>{value}</FitText>
      </dd>
    </div>
  );
}
