import type { ReactNode } from 'react';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import type { Icon } from '#/kit/views/icon';
import styles from './ToneBox.module.css';

interface ToneBoxProps {
  tone: StatusTone;
  icon: Icon;
  text: string;
  /** At the right, in the box's own colour. */
  actions?: ReactNode;
  /** Below the text. */
  children?: ReactNode;
}

/** One thing worth knowing about the quote on screen. */
export function ToneBox({ tone, icon: Picture, text, actions, children }: ToneBoxProps) {
  return (
    <div className={styles.box} style={toneColors(tone)}>
      <Picture className={styles.icon} aria-hidden />
      <div className={styles.content}>
        <div className={styles.text}>{text}</div>
        {children}
      </div>
      {actions && <div className={styles.actions}>{actions}</div>}
    </div>
  );
}
