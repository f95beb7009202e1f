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
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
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
          <ChoiceChipGroup
            label="Tahmini süre"
            options={durations.map(formatDurationMinutes)}
            selected={new Set([formatDurationMinutes(form.sure)])}
            keepOneSelected
            onChanged={([chosen]) =>
              changePlan({ sure: durations.find((one) => formatDurationMinutes(one) === chosen) ?? 60 })
            }
          />
        </section>
      )}
    </>
  );
}

function DayChoice({ editor }: { editor: AppointmentEditor }) {
  const { form, now, openVisits, changePlan } = editor;
  const days = quickDays(now);
  const isQuick = days.some((day) => isSameDay(day, form.day));
  const other = isQuick ? 'Başka gün' : formatDateLong(form.day);

  async function pickAppointmentDay(label: string) {
    const quick = days.find((day) => dayWord(day, now) === label);
    const day =
      quick ?? (await pickDate({ first: addDays(now, -30), last: addDays(now, 730), initial: form.day }));
    if (day) changePlan({ day });
  }

  return (
    <section className={styles.days}>
      <SectionHeading title="Gün" />
      <ChoiceChipGroup
        label="Gün"
        options={[...days.map((day) => dayWord(day, now)), other]}
        selected={new Set([isQuick ? dayWord(form.day, now) : other])}
        keepOneSelected
        onChanged={([chosen]) => pickAppointmentDay(chosen!)}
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
  const chosen = formatTimeHm(start);
  const hours = workingHours.map(hourLabel);
  const other = hours.includes(chosen) ? 'Başka saat' : chosen;
  const taken = workingHours.filter((hour) => {
    const at = atTime(form.day, hour);
    return (isNew && at < now) || findClashingAppointment(openVisits, { ...slot, start: at });
  });

  async function pickAppointmentTime(label: string) {
    const hour = workingHours.find((one) => hourLabel(one) === label);
    const time = hour === undefined ? await pickTime(form.time) : { hour, minute: 0 };
    if (time) change({ time, timeIsChosen: true });
  }

  return (
    <>
      <SectionHeading title="Saat" />
      <ChoiceChipGroup
        label="Saat"
        options={[...hours, other]}
        selected={new Set([chosen])}
        mutedOptions={new Set(taken.map(hourLabel))}
        keepOneSelected
        onChanged={([label]) => pickAppointmentTime(label!)}
      />
    </>
  );
}
