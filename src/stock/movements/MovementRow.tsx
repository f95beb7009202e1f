import { memo } from 'react';
import { toneColors } from '#/kit/statusTone';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import type { StockCardRecord } from '#/model/stockCard';
import { movementKindLabel, type StockMovementRecord } from '#/model/stockMovement';
import { movementAmount, movementDetail, movementLevel } from '#/stock/movements/movementRowTexts';
import IconVehicle from '~icons/ic/outline-local-shipping';
import IconCost from '~icons/ic/outline-price-change';
import IconOut from '~icons/ic/round-north-east';
import IconIn from '~icons/ic/round-south-west';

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
      leading={<Picture style={{ color }} aria-hidden />}
      title={movementKindLabel(movement)}
      detail={movementDetail(movement, row, new Date())}
      trailing={
        <RowAmount color={color} detail={movementLevel(movement)}>
          {movementAmount(movement, row.seesCosts)}
        </RowAmount>
      }
    />
  );
});
