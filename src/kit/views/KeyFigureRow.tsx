import { FitText } from '#/kit/views/FitText';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import styles from './KeyFigureRow.module.css';

export interface KeyFigure {
  icon?: Icon;
  /** Undefined while it loads. */
  value: string | number | undefined;
  label: string;
  onTap?: () => void;
}

/** Figures on a dark header, side by side in tiles of one size. */
export function KeyFigureRow({ figures }: { figures: KeyFigure[] }) {
  return (
    <div className={styles.row}>
      {figures.map((figure) => (
        <KeyFigureTile key={figure.label} {...figure} />
      ))}
    </div>
  );
}

function KeyFigureTile({ icon, value, label, onTap }: KeyFigure) {
  const content = (
    <>
      {icon && (
        <span className={styles.icon}>
          <IconBadge
            icon={icon}
            background="color-mix(in srgb, var(--brand) 18%, transparent)"
            foreground="var(--gold)"
          />
        </span>
      )}
      <span className={styles.texts}>
        <span className={styles.value}>
          <FitText>{value}</FitText>
        </span>
        <span className={styles.label}>{label}</span>
      </span>
    </>
  );
  if (!onTap) return <div className={styles.tile}>{content}</div>;
  return (
    <button type="button" className={styles.tile} onClick={onTap}>
      {content}
    </button>
  );
}
