/*
 * Shows one movement of the account as a list row: picture, title, date and details, signed amount
 * and the balance after it. The figure comes from the line's amount but its colour from the effect
 * on the balance, so a line that changes nothing is still readable as what it was. A tap hands the
 * line to openMovementSheet, which is the only use of the repository here.
 */
import { useAppState } from '#/account/appState';
import { toneColors } from '#/kit/statusTone';
import { formatDayMonth } from '#/kit/text/dates';
import { formatNumberTr } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { cancellationLine } from '#/model/cancellation';
import type { AccountLine } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import { openMovementSheet } from '#/payroll/ledger/openMovementSheet';
import IconBadge from '~icons/ic/outline-badge';
import IconGift from '~icons/ic/outline-card-giftcard';
import IconConstruction from '~icons/ic/outline-construction';
import IconFlag from '~icons/ic/outline-flag';
import IconPayments from '~icons/ic/outline-payments';
import IconSavings from '~icons/ic/outline-savings';
import IconSwap from '~icons/ic/outline-swap-horiz';

/**
 * Keyed by the entry's tur. A kind that is not listed, such as odeme, gives undefined and falls
 * back to the payments picture in the row.
 */
const entryIcons: Record<string, Icon> = {
  maas: IconBadge,
  satisPrimi: IconGift,
  prim: IconGift,
  acilis: IconFlag,
  avans: IconSavings,
  mahsup: IconSwap,
};

interface AccountLineRowProps {
  member: AccountMember;
  line: AccountLine;
  /** After it; undefined while unknown. */
  balance: number | undefined;
}

/**
 * The balance is compared with undefined and not tested for truth, so that a balance of exactly 0
 * is still printed under the amount.
 */
export function AccountLineRow({ member, line, balance }: AccountLineRowProps) {
  const { repository } = useAppState();
  // A cancelled payment with amount 900, isCredit false and effect 0 reads −900 in the muted
  // colour. An amount of 0, as for a job without an earning, becomes a dash with no sign.
  const { amount, isCredit, effect, cancelled } = line;
  // A job decides the picture before any entry does. A line with neither, such as an older
  // technician payment, also ends at the payments picture.
  const Picture = line.job ? IconConstruction : (entryIcons[line.entry?.tur ?? ''] ?? IconPayments);
  const color = isCredit ? toneColors('tamam').color : 'var(--danger)';
  return (
    <li>
      <ListRow
        leading={<Picture aria-hidden />}
        title={cancelled ? <s>{line.title}</s> : line.title}
        detail={joinNonBlankWithDot([
          formatDayMonth(line.date),
          line.detail,
          cancelled ? cancellationLine(cancelled) : '',
        ])}
        trailing={
          <RowAmount
            color={effect === 0 ? 'var(--inkMuted)' : color}
            isCancelled={cancelled !== null}
            detail={balance !== undefined && formatNumberTr(balance)}
          >
            {amount === 0 ? '—' : `${isCredit ? '+' : '−'}${formatNumberTr(amount)}`}
          </RowAmount>
        }
        onTap={() => openMovementSheet(repository, member, line)}
      />
    </li>
  );
}
