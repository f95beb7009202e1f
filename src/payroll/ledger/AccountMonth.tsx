import { useMemo } from 'react';
import { RowList } from '#/kit/frames/RowList';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { EmptyState } from '#/kit/views/EmptyState';
import { StatTileRow } from '#/kit/views/StatTileRow';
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
  listedSince: Date | undefined;
}

export function AccountMonth({ member, lines, balance, period, listedSince }: AccountMonthProps) {
  const balanced = useMemo(() => withRunningBalances(lines, balance), [lines, balance]);
  const shown = linesWithin(balanced, period);
  const figures = balance === undefined ? undefined : monthFigures(lines, balance, period);
  const figure = (amount: number | undefined, sign = '') =>
    amount === undefined ? '—' : `${sign}${formatLira(amount)}`;

  return (
    <>
      <StatTileRow
        tiles={[
          { label: 'Ay başı', value: figure(figures?.opening) },
          { label: 'Hak edilen', value: figure(figures?.earned, '+') },
        ]}
      />
      <StatTileRow
        tiles={[
          { label: 'Ödenen', value: figure(figures?.paid, '−') },
          {
            label: 'Ay sonu',
            value: figure(figures?.closing),
            tone: figures && figures.closing < 0 ? 'uyari' : undefined,
          },
        ]}
      />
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
