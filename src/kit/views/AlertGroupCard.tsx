import type { ReactNode } from 'react';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import { dotsAtLineEnd } from '#/kit/text/phrases';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import styles from './AlertGroupCard.module.css';

interface AlertGroupCardProps {
  icon: Icon;
  tone: StatusTone;
  title: string;
  description?: string;
  /** What can be done about it, usually buttons. */
  children: ReactNode;
}

export function AlertGroupCard({ icon, tone, title, description, children }: AlertGroupCardProps) {
  const { color, background } = toneColors(tone);
  return (
    <div className={styles.room}>
      <div className={styles.block}>
        <div className={styles.head}>
          <IconBadge icon={icon} background={background} foreground={color} />
          <div className={styles.texts}>
            <div className={styles.title}>{dotsAtLineEnd(title)}</div>
            {description && <div className={styles.description}>{description}</div>}
          </div>
        </div>
        <div className={styles.items}>{children}</div>
      </div>
    </div>
  );
}
