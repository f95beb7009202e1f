import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useQuery } from '#/account/useQuery';
import { watchChecklists } from '#/data/contractQueries';
import { promisedTime } from '#/jobs/editor/appointmentFromEditor';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { WarningLine } from '#/jobs/editor/WarningLine';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatDayMonthTime, formatTimeOfDay } from '#/kit/text/dates';
import { Note } from '#/kit/views/Note';
import { priorities } from '#/model/appointment';
import IconWarning from '~icons/ic/outline-warning-amber';
import styles from './sections.module.css';

/** By their hours. */
const promises = [
  { key: 0, label: 'Söz yok' },
  { key: 2, label: '2 saat' },
  { key: 4, label: '4 saat' },
  { key: 8, label: '8 saat' },
  { key: 24, label: '24 saat' },
];

export function WorkDetailsSection({ editor }: { editor: AppointmentEditor }) {
  const { form, change, changePlan, opened, start, now } = editor;
  const stored = form.promisedHours === null ? opened.appointment?.sozZamani : null;
  const promisedHours = form.promisedHours ?? (stored ? null : 0);
  const promised = opened.appointment?.baslama
    ? null
    : promisedTime(form.promisedHours, opened.appointment, now);
  return (
    <>
      <section className={styles.section}>
        <SectionHeading title="Öncelik" />
        <SingleChoice
          label="Öncelik"
          options={priorities}
          value={form.oncelik}
          onChosen={(oncelik) => changePlan({ oncelik })}
        />
        <Note>
          {stored
            ? `Müşteriye söz: ${formatDayMonthTime(stored)}. Değiştirmek için seç:`
            : 'Müşteriye söz verilen varış süresi (şimdiden):'}
        </Note>
        <div className={styles.promises}>
          <SingleChoice
            label="Söz verilen varış süresi"
            options={promises}
            value={promisedHours}
            canBeEmptied
            onChosen={(chosen) => change({ promisedHours: chosen ?? null })}
          />
        </div>
        {promised && promised < start && (
          <WarningLine icon={IconWarning}>
            Söz {formatTimeOfDay(promised, now)}, randevu {formatTimeOfDay(start, now)}: süre randevudan önce
            dolar.
          </WarningLine>
        )}
      </section>
      <ChecklistChoice editor={editor} />
    </>
  );
}

function ChecklistChoice({ editor: { form, change } }: { editor: AppointmentEditor }) {
  const { value: templates = [] } = useQuery(watchChecklists);
  const { checklist } = form;
  if (templates.length === 0 && !checklist) return null;
  // The copy on the visit outlives its template.
  const isGone = checklist && !templates.some((one) => one.id === checklist.id);
  const offered = isGone ? [...templates, checklist] : templates;
  return (
    <TextField
      select
      label="Kontrol listesi (isteğe bağlı)"
      helperText="Usta işi bitirirken doldurur; servis formuna basılır."
      value={checklist?.id ?? ''}
      onChange={({ target }) => change({ checklist: offered.find((one) => one.id === target.value) ?? null })}
      slotProps={{ select: { displayEmpty: true }, inputLabel: { shrink: true } }}
    >
      <MenuItem value="">Yok</MenuItem>
      {offered.map(({ id, ad }) => (
        <MenuItem key={id} value={id}>
          {ad}
        </MenuItem>
      ))}
    </TextField>
  );
}
