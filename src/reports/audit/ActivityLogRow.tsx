/*
 * Draws one log entry with its time, text, names and kind, below the day if a heading is given.
 */
import { memo } from 'react';
import { formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { ActivityLogEntry } from '#/model/activityLogEntry';
import { activityKinds } from '#/reports/audit/activityLog';
import styles from './ActivityLogRow.module.css';

interface ActivityLogRowProps {
  entry: ActivityLogEntry;
  /** The day, over its first entry. */
  heading: string | undefined;
}

/**
 * `memo` spares rows whose entry and heading are the same as before, which works as long as
 * filtering passes on the same entry objects.
 */
export const ActivityLogRow = memo(({ entry, heading }: ActivityLogRowProps) => {
  // A kind without a label in `activityKinds` shows its raw `tur`.
  const { tarih, yazi, musteriAd, yapanAd, tur } = entry;
  return (
    <>
      {heading && <h2 className={styles.day}>{heading}</h2>}
      <ListRow
        leading={<time className={styles.time}>{formatTimeHm(tarih)}</time>}
        title={yazi}
        detail={joinNonBlankWithDot([musteriAd, yapanAd])}
        trailing={tur && <StatusNote tone="sonuk">{activityKinds[tur] ?? tur}</StatusNote>}
      />
    </>
  );
});
