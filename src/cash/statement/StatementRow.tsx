/*
 * Draws one movement of the account as a list row. A debt of at least 1 lira gets a plus and the
 * default colour; anything else is written as a payment with a minus, which works because a line
 * carries either a debt or a payment. The balance after the movement appears only where
 * showsBalance allows it.
 */
import type { StatementLine } from '#/cash/statement/statementLines';
import { toneColors } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';

interface StatementRowProps {
  line: StatementLine;
  showsBalance: boolean;
}

export function StatementRow({ line, showsBalance }: StatementRowProps) {
  const { date, description, debt, payment, balance } = line;
  return (
    <li>
      <ListRow
        title={description}
        detail={formatDateLong(date)}
        trailing={
          <RowAmount
            color={debt >= 1 ? undefined : toneColors('tamam').color}
            detail={showsBalance && `bakiye ${formatLira(balance)}`}
          >
            {debt >= 1 ? `+${formatLira(debt)}` : `−${formatLira(payment)}`}
          </RowAmount>
        }
      />
    </li>
  );
}
