import { memo } from 'react';
import { toneColors } from '#/kit/statusTone';
import { ListRow } from '#/kit/views/ListRow';
import type { StockCardRecord } from '#/model/stockCard';
import { movementKindLabel, type StockMovementRecord } from '#/model/stockMovement';
import { movementAmount, movementDetail, movementLevel } from '#/stock/movements/movementRowTexts';
import IconVehicle from '~icons/ic/outline-local-shipping';
import IconCost from '~icons/ic/outline-price-change';
import IconOut from '~icons/ic/round-north-east';
import IconIn from '~icons/ic/round-south-west';
import styles from './StockMovementsPage.module.css';

interface MovementRowProps {
  movement: StockMovementRecord;
  card: StockCardRecord;
  seesCosts: boolean;
  namesPlaces: boolean;
}

export const MovementRow = memo(function MovementRow({ movement, ...row }: MovementRowProps) {
  const { tur, konum, miktar } = movement;
  const MovedIcon = miktar > 0 ? IconIn : IconOut;
  const PlaceIcon = konum === 'arac' ? IconVehicle : MovedIcon;
  const Picture = tur === 'maliyet' ? IconCost : PlaceIcon;
  const color = tur === 'maliyet' ? 'var(--inkMuted)' : toneColors(miktar > 0 ? 'tamam' : 'uyari').color;
  return (
    <ListRow
      leading={<Picture className={styles.icon} style={{ color }} aria-hidden />}
      title={movementKindLabel(movement)}
      detail={movementDetail(movement, row)}
      trailing={
        <span className={styles.amount}>
          <b style={{ color }}>{movementAmount(movement, row.seesCosts)}</b>
          <small>{movementLevel(movement)}</small>
        </span>
      }
    />
  );
});
