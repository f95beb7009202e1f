import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { warningStyleIf } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cancellationLine } from '#/model/cancellation';
import { isPosMovement, type SupplierMovement, supplierMovementLabel } from '#/model/supplierMovement';
import IconBlock from '~icons/ic/round-block';
import styles from './SupplierMovementRow.module.css';

interface SupplierMovementRowProps {
  movement: SupplierMovement;
  now: Date;
  onCancel: () => void;
}

export function SupplierMovementRow({ movement, now, onCancel }: SupplierMovementRowProps) {
  const { tur, tutar, aciklama, tarih, vade, iptal } = movement;
  const isOverdue = !iptal && vade !== null && vade < now;
  const due = vade && `vade ${formatDateLong(vade)}${isOverdue ? ' · geçti' : ''}`;
  const isBought = tur === 'alis';
  const note = isBought || tur === 'pos' ? '' : 'kasadaki gideriyle birlikte ';
  return (
    <li className={iptal ? `${styles.row} ${styles.cancelled}` : styles.row}>
      <span className={styles.texts}>
        <b>{joinNonBlankWithDot([supplierMovementLabel(movement), formatDateLong(tarih)])}</b>
        {(aciklama || due) && (
          <small style={isOverdue ? warningStyleIf(true) : undefined}>
            {joinNonBlankWithDot([aciklama, due ?? ''])}
          </small>
        )}
        {iptal && <small>{cancellationLine(iptal)}</small>}
      </span>
      <b className={isBought ? styles.debt : styles.amount}>
        {isBought ? '+' : '−'}
        {formatLira(tutar)}
      </b>
      {!iptal && !isPosMovement(movement) && (
        <MoreActionsMenu
          tooltip="Diğer işlemler"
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
