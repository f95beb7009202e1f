import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { VehicleRow } from '#/materials/vehicles/vehicleRows';
import styles from './VehicleListCard.module.css';

interface VehicleListCardProps {
  icon: Icon;
  vehicle: VehicleRow;
  onTap: () => void;
}

export function VehicleListCard({ icon, vehicle, onTap }: VehicleListCardProps) {
  const { title, detail, missing } = vehicle;
  return (
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={<IconBadge icon={icon} />}
        title={title}
        detail={<span className={styles.detail}>{detail}</span>}
        trailing={
          <>
            {missing > 0 && <StatusNote tone="uyari">{missing} eksik</StatusNote>}
            {rowArrow}
          </>
        }
        onTap={onTap}
      />
    </div>
  );
}
