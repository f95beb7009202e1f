import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useQuery } from '#/account/useQuery';
import { watchChecklists } from '#/data/contractQueries';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatDayMonthTime } from '#/kit/text/dates';
import { Note } from '#/kit/views/Note';
import { priorities } from '#/model/appointment';
import styles from './sections.module.css';

const promises = [
  { hours: 0, label: 'Söz yok' },
  { hours: 2, label: '2 saat' },
  { hours: 4, label: '4 saat' },
  { hours: 8, label: '8 saat' },
  { hours: 24, label: '24 saat' },
];

export function WorkDetailsSection({ editor }: { editor: AppointmentEditor }) {
  const { form, change, opened } = editor;
  const promisedTime = form.promisedHours === null ? opened.appointment?.sozZamani : null;
  const promisedHours = form.promisedHours ?? (promisedTime ? null : 0);
  return (
    <>
      <section className={styles.section}>
        <SectionHeading title="Öncelik" />
        <ChoiceChipGroup
          label="Öncelik"
          options={priorities.map(({ label }) => label)}
          selected={new Set(priorities.filter(({ key }) => key === form.oncelik).map(({ label }) => label))}
          keepOneSelected
          onChanged={([chosen]) => change({ oncelik: priorities.find(({ label }) => label === chosen)!.key })}
        />
        <Note>
          {promisedTime
            ? `Müşteriye söz: ${formatDayMonthTime(promisedTime)}. Değiştirmek için seç:`
            : 'Müşteriye söz verilen varış süresi (şimdiden):'}
        </Note>
        <div className={styles.promises}>
          <ChoiceChipGroup
            label="Söz verilen varış süresi"
            options={promises.map(({ label }) => label)}
            selected={
              new Set(promises.filter(({ hours }) => hours === promisedHours).map(({ label }) => label))
            }
            onChanged={([chosen]) =>
              change({ promisedHours: promises.find(({ label }) => label === chosen)?.hours ?? null })
            }
          />
        </div>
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
