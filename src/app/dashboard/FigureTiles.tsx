import type { DashboardFigure } from '#/app/dashboard/figures';
import { toneColors } from '#/kit/statusTone';
import { clamp } from '#/kit/text/clamp';
import { FitText } from '#/kit/views/FitText';
import { IconBadge } from '#/kit/views/IconBadge';
import { LoadStateView } from '#/kit/views/LoadStateView';
import styles from './FigureTiles.module.css';

/** One below the other beside a wide column, else in a grid. */
export function FigureTiles({ figures }: { figures: DashboardFigure[] }) {
  return (
    <div className={styles.tiles}>
      {figures.map((figure) => (
        <FigureTile key={figure.label} {...figure} />
      ))}
    </div>
  );
}

const bars = (
  <span className={styles.bars} role="img" aria-label="Yükleniyor">
    <span />
    <span />
  </span>
);

function FigureTile({ icon, label, period, value, tone, progress }: DashboardFigure) {
  return (
    <section className={styles.tile}>
      <div className={styles.heading}>
        <span className={styles.icon}>
          <IconBadge icon={icon} />
        </span>
        <h3 className={styles.label}>{label}</h3>
        <span className={styles.period}>{period}</span>
      </div>
      <LoadStateView
        state={value}
        loading={bars}
        failed={
          <>
            {bars}
            <b className={styles.failed}>Okunamadı</b>
          </>
        }
      >
        {({ text, caption }) => (
          <>
            <strong className={styles.value}>
              <FitText>{text}</FitText>
            </strong>
            {progress !== undefined && (
              <span className={styles.track}>
                <span className={styles.bar} style={{ width: `${clamp(progress, 0, 1) * 100}%` }} />
              </span>
            )}
            <span className={styles.caption} style={{ color: toneColors(tone).color }}>
              {caption}
            </span>
          </>
        )}
      </LoadStateView>
    </section>
  );
}
