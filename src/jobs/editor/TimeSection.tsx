import {
  clashText,
  dayWord,
  durations,
  findClashingAppointment,
  hourLabel,
  quickDays,
  workingHours,
} from '#/jobs/editor/appointmentTimes';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { WarningLine } from '#/jobs/editor/WarningLine';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { pickDate } from '#/kit/dialogs/pickDate';
import { pickTime } from '#/kit/dialogs/pickTime';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { addDays, atTime, isSameDay } from '#/kit/text/calendar';
import { formatDateLong, formatTimeHm } from '#/kit/text/dates';
import { formatDurationMinutes } from '#/kit/text/durations';
import { Note } from '#/kit/views/Note';
import IconWarning from '~icons/ic/outline-warning-amber';
import IconLate from '~icons/ic/round-history';
import styles from './sections.module.css';

/** Day, hour and duration; what is already taken stays in sight. */
export function TimeSection({ editor }: { editor: AppointmentEditor }) {
  const { form, isChosenTimePast, clash, rights, changePlan } = editor;
  return (
    <>
      <DayChoice editor={editor} />
      <section className={styles.hours}>
        <HourChoice editor={editor} />
        {isChosenTimePast && (
          <WarningLine icon={IconLate}>Seçtiğin gün ya da saat geçti; iş hemen gecikmiş görünür.</WarningLine>
        )}
        {clash && <WarningLine icon={IconWarning}>{clashText(clash, rights.isTeam)}</WarningLine>}
      </section>
      {form.tur !== 'gorusme' && (
        <section className={styles.durations}>
          <SectionHeading title="Tahmini süre" />
          <SingleChoice
            label="Tahmini süre"
            options={durations.map((key) => ({ key, label: formatDurationMinutes(key) }))}
            value={form.sure}
            onChosen={(sure) => changePlan({ sure })}
          />
        </section>
      )}
    </>
  );
}

function DayChoice({ editor }: { editor: AppointmentEditor }) {
  const { form, now, openVisits, changePlan } = editor;
  const days = quickDays(now);
  const chosen = days.findIndex((day) => isSameDay(day, form.day));

  async function pickAppointmentDay(index: number) {
    const day =
      days[index] ??
      (await pickDate({ first: addDays(now, -30), last: addDays(now, 730), initial: form.day }));
    if (day) changePlan({ day });
  }

  return (
    <section className={styles.days}>
      <SectionHeading title="Gün" />
      <SingleChoice
        label="Gün"
        options={[
          ...days.map((day, key) => ({ key, label: dayWord(day, now) })),
          { key: -1, label: chosen < 0 ? formatDateLong(form.day) : 'Başka gün' },
        ]}
        value={chosen}
        onChosen={pickAppointmentDay}
      />
      {openVisits.length > 0 && (
        <Note>
          O gün: {openVisits.map((one) => `${formatTimeHm(one.zaman)} ${one.musteriAd}`).join(', ')}
        </Note>
      )}
    </section>
  );
}

function HourChoice({ editor }: { editor: AppointmentEditor }) {
  const { form, start, slot, now, isNew, openVisits, change } = editor;
  const time = formatTimeHm(start);
  const chosen = workingHours.find((hour) => hourLabel(hour) === time) ?? null;
  const hours = workingHours.map((hour) => {
    const at = atTime(form.day, hour);
    const isTaken = (isNew && at < now) || findClashingAppointment(openVisits, { ...slot, start: at });
    return { key: hour, label: hourLabel(hour), muted: Boolean(isTaken) };
  });

  async function pickAppointmentTime(hour: number | null) {
    const time = hour === null ? await pickTime(form.time) : { hour, minute: 0 };
    if (time) change({ time, timeIsChosen: true });
  }

  return (
    <>
      <SectionHeading title="Saat" />
      <SingleChoice
        label="Saat"
        options={[...hours, { key: null, label: chosen === null ? time : 'Başka saat' }]}
        value={chosen}
        onChosen={pickAppointmentTime}
      />
    </>
  );
}
