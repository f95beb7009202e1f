import type { Icon } from '#/kit/views/icon';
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
    <button type="button" className={styles.row} onClick={onTap}>
      <Picture className={styles.icon} aria-hidden />
      <span className={styles.texts}>
        {label}
        {detail && <small>{detail}</small>}
      </span>
    </button>
  );
}
