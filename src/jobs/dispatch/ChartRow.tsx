import { useRef } from 'react';
import { useAppState } from '#/account/appState';
import { ChartJobBlock } from '#/jobs/dispatch/ChartJobBlock';
import {
  type ChartScale,
  chartTimeAtOffset,
  type DayChartRow,
  isLessThanStep,
  labelWidth,
  packChartLanes,
} from '#/jobs/dispatch/dayChart';
import { DraggableJobRow, isAssignableAppointment } from '#/jobs/dispatch/drag/DraggableJobRow';
import { type LetGo, useDropPlace } from '#/jobs/dispatch/drag/dropPlaces';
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

export function ChartRow({ row, scale, overlapping, now, nowOffset }: ChartRowProps) {
  const session = useAppState();
  const element = useRef<HTMLElement>(null);
  const label = useRef<HTMLDivElement>(null);
  const hours = useRef<HTMLDivElement>(null);
  const { uid, name, hasLeft } = row;

  function takeDroppedJob(job: AppointmentRecord, { x, way, source }: LetGo): boolean {
    if (element.current!.contains(source) && isLessThanStep(way.x, scale)) return false;
    const offset = x - hours.current!.getBoundingClientRect().left;
    const isOnName = x < label.current!.getBoundingClientRect().right;
    const start = isOnName ? undefined : chartTimeAtOffset(offset, now, scale);
    const jobs = session.openAppointments.value ?? [];
    takePlanStep(session, job, dropJob(job, { uid, name: uid ? name : '' }, start, { jobs, now }));
    return true;
  }
  const isHovered = useDropPlace(element, {
    accepts: (job) => !hasLeft && isAssignableAppointment(job),
    drop: takeDroppedJob,
  });

  const { placed, laneCount } = packChartLanes(row.jobs, scale);
  const height = laneCount === 1 ? 66 : laneHeight;
  const hourWidth = (scale.width - labelWidth) / (scale.end - scale.first);
  const done = row.jobs.filter((one) => one.durum === 'tamam').length;
  return (
    <section
      ref={element}
      className={isHovered ? styles.hovered : styles.row}
      style={{ gridTemplateColumns: `${labelWidth}px minmax(0, 1fr)` }}
      aria-label={name}
    >
      <b className={styles.nameAbove}>{name}</b>
      <div ref={label} className={styles.label}>
        <TechnicianAvatar name={uid ? name : ''} />
        <div className={styles.who}>
          <b>{name}</b>
          <small>
            {row.jobs.length} iş · {done} bitti
          </small>
        </div>
      </div>
      <div
        ref={hours}
        className={styles.hours}
        style={{
          height: laneCount * height + (laneCount - 1) * laneGap + 16,
          backgroundSize: `${hourWidth}px 100%`,
        }}
      >
        {nowOffset !== undefined && <div className={styles.now} style={{ left: nowOffset }} />}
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
      </div>
    </section>
  );
}
