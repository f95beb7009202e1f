import type { ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import { HeaderAccessory } from '#/kit/pages/homeAdditions';
import { usePage } from '#/kit/pages/usePage';
import { toUpperTr } from '#/kit/text/turkish';
import { HeroContainer } from '#/kit/views/HeroContainer';
import { type KeyFigure, KeyFigureRow } from '#/kit/views/KeyFigureRow';
import styles from './PageHeroHeader.module.css';

export interface PageHeroHeaderProps {
  eyebrow: string;
  title: string;
  subtitle?: string;
  keyFigures?: KeyFigure[];
  actions?: ReactNode;
  /** At the right end of the eyebrow's line, such as a menu or a badge. */
  eyebrowTrailing?: ReactNode;
  /** Shown last, such as the days of a week. */
  bottom?: ReactNode;
  maxWidth: number;
}

/** The dark top of lists, boards and detail pages. Whatever could be gone back from has the arrow. */
export function PageHeroHeader(header: PageHeroHeaderProps) {
  const { keyFigures = [] } = header;
  const { canLeave } = usePage();
  return (
    <HeroContainer className={styles.band} maxWidth={header.maxWidth}>
      <div className={styles.eyebrowLine}>
        <div className={styles.eyebrow}>{toUpperTr(header.eyebrow)}</div>
        {header.eyebrowTrailing}
        <HeaderAccessory />
      </div>
      <div className={styles.main}>
        <div className={styles.texts}>
          <div className={styles.titleLine}>
            {canLeave && <BackButton className={styles.back} />}
            <h1 className={styles.title}>{header.title}</h1>
          </div>
          {header.subtitle && <p className={styles.subtitle}>{header.subtitle}</p>}
        </div>
        {header.actions && <div className={styles.actions}>{header.actions}</div>}
      </div>
      {keyFigures.length > 0 && (
        <div className={styles.below}>
          <KeyFigureRow figures={keyFigures} />
        </div>
      )}
      {header.bottom && <div className={styles.below}>{header.bottom}</div>}
    </HeroContainer>
  );
}
