import TextField from '@mui/material/TextField';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { deviceChoices } from '#/model/device';
import styles from './JobForm.module.css';

const noDevice = { key: null, label: 'Genel' };
const sentences = { htmlInput: { autoCapitalize: 'sentences' } };

/** What was done, mostly by tapping, and on which device. */
export function JobWork({ editor: { form, change, workKinds, devices, device } }: { editor: JobEditor }) {
  return (
    <>
      {devices.length > 0 && (
        <section className={styles.section}>
          <SectionHeading title="Cihaz" />
          <SingleChoice
            label="Cihaz"
            options={[noDevice, ...deviceChoices(devices)]}
            value={device?.id ?? null}
            onChosen={(cihazId) => change({ cihazId })}
          />
        </section>
      )}
      <section className={styles.section}>
        <SectionHeading title="Yapılan iş" />
        <ChoiceChipGroup
          label="Yapılan iş"
          options={workKinds}
          selected={new Set(form.kinds)}
          onChanged={(chosen) => change({ kinds: workKinds.filter((kind) => chosen.has(kind)) })}
        />
        <TextField
          label="Başka iş (isteğe bağlı)"
          placeholder="Virgülle ayırabilirsin"
          multiline
          maxRows={2}
          value={form.otherWork}
          onChange={({ target }) => change({ otherWork: target.value })}
          slotProps={sentences}
        />
      </section>
      <TextField
        label="Arıza / müşterinin şikâyeti (isteğe bağlı)"
        placeholder="Servis formunda yazar"
        multiline
        minRows={2}
        maxRows={8}
        value={form.ariza}
        onChange={({ target }) => change({ ariza: target.value })}
        slotProps={sentences}
      />
      <TextField
        label="Not"
        placeholder="Tespit, yapılan işlem, takılan parça..."
        multiline
        minRows={4}
        maxRows={12}
        helperText="Müşteri de okur."
        value={form.not}
        onChange={({ target }) => change({ not: target.value })}
        slotProps={sentences}
      />
    </>
  );
}
