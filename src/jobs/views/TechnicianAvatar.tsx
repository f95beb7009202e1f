import { nameInitials } from '#/kit/text/names';
import IconEngineering from '~icons/ic/outline-engineering';
import styles from './cards.module.css';

/** The name itself stands beside it. */
export function TechnicianAvatar({ name }: { name: string }) {
  return (
    <span className={styles.avatar} aria-hidden>
      {name.trim() ? nameInitials(name) : <IconEngineering width={22} height={22} />}
    </span>
  );
}
