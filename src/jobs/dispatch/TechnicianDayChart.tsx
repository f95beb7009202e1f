import useMediaQuery from '@mui/material/useMediaQuery';
import { useEffect, useRef } from 'react';
import { ChartLegend } from '#/jobs/dispatch/ChartLegend';
import { ChartRow } from '#/jobs/dispatch/ChartRow';
import type { DailyPlan } from '#/jobs/dispatch/dailyPlan';
import {
  chartHourWindow,
  chartOffsetOfTime,
  chartScale,
  type DayChartRow,
  dayChartRows,
  labelWidth,
} from '#/jobs/dispatch/dayChart';
import { findDayOverlaps, overlappingJobIds } from '#/jobs/dispatch/dayOverlaps';
import { isAssignableAppointment } from '#/jobs/dispatch/drag/DraggableJobRow';
import { Card } from '#/kit/frames/Card';
import { clockOf } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';
import { useWidth } from '#/kit/useWidth';
import IconHand from '~icons/ic/outline-pan-tool-alt';
import styles from './TechnicianDayChart.module.css';

/** What a phone shows of the hours that are over, in pixels. */
const hourBeforeNow = 120;
/** "Şu an 19:52", which stays within the chart at its end. */
const nowWidth = 76;

/** "Ustaların günü": a row for each technician, the hours across. Jobs are dragged to a person and an hour. */
export function TechnicianDayChart({ plan, now }: { plan: DailyPlan; now: Date }) {
  const hasMouse = useMediaQuery('(pointer: fine)', { noSsr: true });
  const box = useRef<HTMLDivElement>(null);
  const offeredWidth = useWidth(box);
  const { today, technicians } = plan;
  const rows = dayChartRows(technicians, today);
  const overlapping = new Set(rows.flatMap(overlapsOf));
  const canGive = plan.unassigned.some(isAssignableAppointment);
  const canDrag = technicians.length > 0 && (canGive || today.some(isAssignableAppointment));

  const window = chartHourWindow(today, now);
  const scale = chartScale(window, offeredWidth);
  const { hour } = clockOf(now);
  const nowOffset = hour >= window.first && hour < window.end ? chartOffsetOfTime(now, scale) : undefined;
  const isDrawn = offeredWidth > 0;
  // Once: afterwards it stays where somebody has pushed it.
  useEffect(() => {
    if (box.current && nowOffset !== undefined)
      box.current.scrollLeft = labelWidth + nowOffset - hourBeforeNow;
  }, [isDrawn]);
  const hours = Array.from({ length: window.end - window.first }, (_, index) => window.first + index);

  return (
    <Card>
      <div className={styles.heading}>
        <h2 className={styles.title}>Ustaların günü</h2>
        <ChartLegend hasOverlaps={overlapping.size > 0} />
      </div>
      {canDrag && (
        <p className={styles.hint}>
          <IconHand className={styles.hand} aria-hidden />
          {hasMouse
            ? 'Başlamamış bir işi (çizelgeden ya da "Atanmamış işler"den) fareyle tutup bir ustanın satırında bir saate bırak; iş o ustaya ve o saate geçer (15 dakikaya yuvarlanır).'
            : 'Başlamamış bir işe basılı tut, bir ustanın satırında bir saate sürükle; iş o ustaya ve o saate geçer.'}
        </p>
      )}
      {today.length === 0 && <p className={styles.hint}>{emptyDayText(technicians.length > 0, canGive)}</p>}
      <div ref={box} className={styles.scroller}>
        {isDrawn && rows.length > 0 && (today.length > 0 || canGive) && (
          <div style={{ width: scale.width }}>
            <div className={styles.hours} style={{ marginLeft: labelWidth }}>
              {hours.map((one) => (
                <span key={one}>{String(one).padStart(2, '0')}</span>
              ))}
            </div>
            {rows.map((row) => (
              <ChartRow
                key={row.uid}
                row={row}
                scale={scale}
                overlapping={overlapping}
                now={now}
                nowOffset={nowOffset}
              />
            ))}
            {nowOffset !== undefined && (
              <div
                className={styles.now}
                style={{ marginLeft: Math.min(labelWidth + nowOffset - 30, scale.width - nowWidth) }}
              >
                Şu an {formatTimeHm(now)}
              </div>
            )}
          </div>
        )}
      </div>
    </Card>
  );
}

/** Work that nobody has can't be in anybody's way. */
const overlapsOf = ({ uid, jobs }: DayChartRow) => (uid ? [...overlappingJobIds(findDayOverlaps(jobs))] : []);

function emptyDayText(hasTechnicians: boolean, canGive: boolean): string {
  if (!hasTechnicians) return 'Ekipte usta yok. Ustalar eklenince günleri burada görünür.';
  return canGive
    ? 'Bugün planlı iş yok. Atanmamış bir işi bir ustanın satırında bir saate bırakırsan iş bugün o saate ve o ustaya geçer.'
    : 'Bugün planlı iş yok.';
}
