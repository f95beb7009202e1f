/*
 * Frames a description of an earlier import together with an optional note and a button that takes
 * the import back.
 */
import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { Card } from '#/kit/frames/Card';
import IconUndo from '~icons/ic/round-undo';
import styles from './TakeBackCard.module.css';

interface TakeBackCardProps {
  /** What was imported. */
  children: ReactNode;
  /** What stays, if anything does. */
  note: string | false;
  label: string;
  /**
   * Undefined disables the button. The prop itself isn't optional, so a caller has to say so
   * outright.
   */
  onTakeBack: (() => void) | undefined;
}

export const TakeBackCard = ({ children, note, label, onTakeBack }: TakeBackCardProps) => (
  <Card>
    {children}
    {note && <span className={styles.note}>{note}</span>}
    <Button className={styles.undo} startIcon={<IconUndo />} disabled={!onTakeBack} onClick={onTakeBack}>
      {label}
    </Button>
  </Card>
);
