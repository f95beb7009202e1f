import type { Icon } from '#/kit/views/icon';
import styles from './IconNoticeRow.module.css';

/** One line that explains why something is missing here, or what is being waited for. */
export function IconNoticeRow({ icon: Picture, message }: { icon: Icon; message: string }) {
  return (
    <p className={styles.row}>
      <Picture className={styles.icon} aria-hidden />
      {message}
    </p>
  );
}
