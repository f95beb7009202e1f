import type { StatementLine } from '#/cash/statement/statementLines';
import { toneColors } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import styles from './AccountStatement.module.css';

interface StatementRowProps {
  line: StatementLine;
  showsBalance: boolean;
}

export function StatementRow({ line, showsBalance }: StatementRowProps) {
  const { date, description, debt, payment, balance } = line;
  return (
    <li className={styles.line}>
      <span className={styles.texts}>
        <b>{description}</b>
        <small>{formatDateLong(date)}</small>
      </span>
      <span className={styles.amounts}>
        {debt >= 1 ? (
          <b>+{formatLira(debt)}</b>
        ) : (
          <b style={{ color: toneColors('tamam').color }}>−{formatLira(payment)}</b>
        )}
        {showsBalance && <small>bakiye {formatLira(balance)}</small>}
      </span>
    </li>
  );
}
