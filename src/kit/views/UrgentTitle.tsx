import { StatusNote } from '#/kit/views/StatusNote';
import styles from './UrgentTitle.module.css';

interface UrgentTitleProps {
  children: string;
  urgent: boolean;
  maxLines?: number;
}

/** A row's title in the row's own type; "Acil" stays beside it however long the name is. */
export function UrgentTitle({ children, urgent, maxLines = 1 }: UrgentTitleProps) {
  const text = (
    <span className={styles.text} style={{ WebkitLineClamp: maxLines }}>
      {children}
    </span>
  );
  if (!urgent) return text;
  return (
    <span className={styles.row}>
      {text}
      <StatusNote tone="hata">Acil</StatusNote>
    </span>
  );
}
