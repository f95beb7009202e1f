import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import styles from './SheetAction.module.css';

interface SheetActionProps {
  icon: Icon;
  label: string;
  /** What choosing it leads to, under the label. */
  detail?: string | undefined;
  onTap: () => void;
}

/** One of the things that can be chosen in a sheet. */
export function SheetAction({ icon: Picture, label, detail, onTap }: SheetActionProps) {
  return (
    <div className={styles.place}>
      <ListRow
        leading={<Picture className={styles.icon} aria-hidden />}
        title={label}
        detail={detail}
        onTap={onTap}
      />
    </div>
  );
}
