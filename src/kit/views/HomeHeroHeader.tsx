import type { ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import { HeaderAccessory } from '#/kit/pages/homeAdditions';
import { usePage } from '#/kit/pages/usePage';
import { formatDayMonthWeekday } from '#/kit/text/dates';
import { toUpperTr } from '#/kit/text/turkish';
import { HeroContainer } from '#/kit/views/HeroContainer';
import { type KeyFigure, KeyFigureRow } from '#/kit/views/KeyFigureRow';
import { LogoBadge } from '#/kit/views/LogoBadge';
import styles from './HomeHeroHeader.module.css';

interface HomeHeroHeaderProps {
  /** The business, shown where no side panel names it. */
  name: string;
  logo: string | null;
  title: string;
  subtitle: string;
  keyFigures?: KeyFigure[];
  /** A control for the whole page, such as its period. */
  trailing?: ReactNode;
  maxWidth: number;
  now?: Date;
}

/** The top of every role's home: today, a greeting, the figures that count. Opened from elsewhere it has the arrow. */
export function HomeHeroHeader(header: HomeHeroHeaderProps) {
  const { keyFigures = [], now = new Date() } = header;
  const { canLeave } = usePage();
  return (
    <HeroContainer className={styles.band} maxWidth={header.maxWidth}>
      <div className={styles.top}>
        {canLeave && <BackButton className={styles.back} />}
        <span className={styles.business}>
          <LogoBadge name={header.name} logo={header.logo} size={40} />
        </span>
        <div className={styles.lines}>
          <div className={styles.name}>{header.name}</div>
          <div className={styles.date}>{toUpperTr(formatDayMonthWeekday(now))}</div>
        </div>
        <HeaderAccessory />
      </div>
      <div className={styles.main}>
        <div className={styles.greeting}>
          <h1 className={styles.title}>{header.title}</h1>
          <p className={styles.subtitle}>{header.subtitle}</p>
        </div>
        {header.trailing}
      </div>
      {keyFigures.length > 0 && (
        <div className={styles.figures}>
          <KeyFigureRow figures={keyFigures} />
        </div>
      )}
    </HeroContainer>
  );
}
