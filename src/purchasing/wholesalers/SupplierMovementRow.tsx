/*
 * Shows one movement of a wholesaler's account: its kind and date, how it moves the debt, and a
 * menu to cancel it. The parent says whether a purchase is still owed and what time it is; sign,
 * colour and the overdue mark are worked out here from that and the movement. A cancelled movement
 * stays in place, struck through with its cancellation line, and loses the menu.
 */
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { warningStyleIf } from '#/kit/statusTone';
import { daysBetween } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { cancellationLine } from '#/model/cancellation';
import { isPosMovement, type SupplierMovement, supplierMovementLabel } from '#/model/supplierMovement';
import IconBlock from '~icons/ic/round-block';
import styles from './SupplierMovementRow.module.css';

interface SupplierMovementRowProps {
  movement: SupplierMovement;
  /** A purchase that is still owed. */
  isUnpaid: boolean;
  now: Date;
  onCancel: () => void;
}

export function SupplierMovementRow({ movement, isUnpaid, now, onCancel }: SupplierMovementRowProps) {
  const { tur, tutar, aciklama, tarih, vade, iptal } = movement;
  // Needs both an open debt and a due date. A settled purchase still shows its date, but without
  // 'geçti'.
  const isOverdue = isUnpaid && vade !== null && daysBetween(vade, now) < 0;
  const due = vade && `vade ${formatDateLong(vade)}${isOverdue ? ' · geçti' : ''}`;
  const isBought = tur === 'alis';
  // A return is an 'alis' with a negative amount: -250 shows as a minus and 250 lira without the
  // danger colour, just as a payment does. The sign is set by hand below, which is why the amount
  // is formatted without its own.
  const raisesDebt = isBought && tutar >= 0;
  // Goes into the menu text, since cancelling a payment strikes its cash expense too. Purchases
  // and card charges have none.
  const note = isBought || tur === 'pos' ? '' : 'kasadaki gideriyle birlikte ';
  const title = joinNonBlankWithDot([supplierMovementLabel(movement), formatDateLong(tarih)]);
  return (
    <li className={styles.row}>
      <ListRow
        title={iptal ? <s>{title}</s> : title}
        detail={
          <>
            <span style={isOverdue ? warningStyleIf(true) : undefined}>
              {joinNonBlankWithDot([aciklama, due ?? ''])}
            </span>
            {iptal && <span className={styles.cancellation}>{cancellationLine(iptal)}</span>}
          </>
        }
        trailing={
          <RowAmount color={raisesDebt ? 'var(--danger)' : undefined} isCancelled={iptal !== null}>
            {raisesDebt ? '+' : '−'}
            {formatLira(Math.abs(tutar))}
          </RowAmount>
        }
      />
      {!iptal && !isPosMovement(movement) && (
        <MoreActionsMenu
          tooltip="Diğer işlemler"
          of={`${title}, ${formatLira(Math.abs(tutar))}`}
          actions={[
            {
              label: 'İptal et (sebep yaz)',
              detail: `Silinmez; ${note}üstü çizili kalır, borç düzelir.`,
              icon: IconBlock,
              destructive: true,
              onSelected: onCancel,
            },
          ]}
        />
      )}
    </li>
  );
}
