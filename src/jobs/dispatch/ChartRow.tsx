import { useRef } from 'react';
import { useAppState } from '#/account/appState';
import { ChartJobBlock } from '#/jobs/dispatch/ChartJobBlock';
import {
  type ChartScale,
  chartTimeAtOffset,
  type DayChartRow,
  labelWidth,
  packChartLanes,
} from '#/jobs/dispatch/dayChart';
import { DraggableJobRow, isAssignableAppointment } from '#/jobs/dispatch/drag/DraggableJobRow';
import { type Point, useDropPlace } from '#/jobs/dispatch/drag/dropPlaces';
import { dropJob } from '#/jobs/dispatch/planSteps';
import { takePlanStep } from '#/jobs/dispatch/takePlanStep';
import { TechnicianAvatar } from '#/jobs/views/TechnicianAvatar';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './ChartRow.module.css';

interface ChartRowProps {
  row: DayChartRow;
  scale: ChartScale;
  overlapping: ReadonlySet<string>;
  now: Date;
  /** Undefined while the chart doesn't show this hour. */
  nowOffset: number | undefined;
}

const laneHeight = 60;
const laneGap = 4;
const avatarWidth = 50;

export function ChartRow({ row, scale, overlapping, now, nowOffset }: ChartRowProps) {
  const session = useAppState();
  const element = useRef<HTMLElement>(null);
  const { uid, name } = row;

  function takeDroppedJob(job: AppointmentRecord, { x }: Point) {
    const offset = x - element.current!.getBoundingClientRect().left - labelWidth;
    const start = offset < 0 ? undefined : chartTimeAtOffset(offset, now, scale);
    const jobs = session.openAppointments.value ?? [];
    takePlanStep(session, job, dropJob(job, { uid, name: uid ? name : '' }, start, { jobs, now }));
  }
  const isHovered = useDropPlace(element, { accepts: isAssignableAppointment, drop: takeDroppedJob });

  const { placed, laneCount } = packChartLanes(row.jobs, scale);
  const height = laneCount === 1 ? 66 : laneHeight;
  const hourWidth = (scale.width - labelWidth) / (scale.end - scale.first);
  const done = row.jobs.filter((one) => one.durum === 'tamam').length;
  return (
    <section ref={element} className={isHovered ? styles.hovered : styles.row} aria-label={name}>
      <div className={styles.avatar} style={{ width: avatarWidth }}>
        <TechnicianAvatar name={uid ? name : ''} />
      </div>
      <div className={styles.who} style={{ width: labelWidth - avatarWidth }}>
        <b>{name}</b>
        <small>
          {row.jobs.length} iş · {done} bitti
        </small>
      </div>
      <div
        className={styles.hours}
        style={{
          height: laneCount * height + (laneCount - 1) * laneGap + 16,
          backgroundSize: `${hourWidth}px 100%`,
        }}
      >
        {placed.map(({ job, lane, left, width }) => (
          <div
            key={job.id}
            className={styles.place}
            style={{ left, width, height, top: 8 + lane * (laneHeight + laneGap) }}
          >
            <DraggableJobRow job={job} now={now}>
              <ChartJobBlock job={job} overlaps={overlapping.has(job.id)} now={now} />
            </DraggableJobRow>
          </div>
        ))}
        {nowOffset !== undefined && <div className={styles.now} style={{ left: nowOffset }} />}
      </div>
    </section>
  );
}
