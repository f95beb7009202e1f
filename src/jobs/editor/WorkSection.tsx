import TextField from '@mui/material/TextField';
import { suggestedWorkKinds } from '#/jobs/editor/editorRights';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { partsBetweenCommas } from '#/kit/text/phrases';
import { deviceChoices } from '#/model/device';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import styles from './sections.module.css';

/** What is to be done, mostly by tapping, and on which device. */
export function WorkSection({ editor }: { editor: AppointmentEditor }) {
  const { form, rights, change, trades, device, devices } = editor;
  const workKinds = suggestedWorkKinds(editor.workKinds, rights, form.tur);
  // Repeats stay: they are taken off one by one.
  const parts = partsBetweenCommas(form.aciklama);

  function chooseKinds(chosen: ReadonlySet<string>) {
    const added = workKinds.find((kind) => chosen.has(kind) && !parts.includes(kind));
    const dropped = parts.findIndex((part) => workKinds.includes(part) && !chosen.has(part));
    const left = parts.filter((_, place) => place !== dropped);
    change({ aciklama: [...left, ...(added ? [added] : [])].join(', ') });
  }

  return (
    <>
      <section className={styles.section}>
        <TextField
          {...(rights.isRepresentative
            ? { label: 'Görüşme konusu', placeholder: 'Örn. ürün tanıtımı, sipariş görüşmesi' }
            : {
                label: 'Ne yapılacak?',
                placeholder: `Örn. ${tradeExampleTexts(trades, device).workTitle}`,
              })}
          multiline
          maxRows={6}
          helperText="Müşteri de okur."
          value={form.aciklama}
          onChange={({ target }) => change({ aciklama: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        {workKinds.length > 0 && (
          <ChoiceChipGroup
            label="İşin türü"
            options={workKinds}
            selected={new Set(parts.filter((part) => workKinds.includes(part)))}
            onChanged={chooseKinds}
          />
        )}
      </section>
      {devices.length > 0 && <DeviceChoice editor={editor} />}
    </>
  );
}

function DeviceChoice({ editor: { devices, device, change } }: { editor: AppointmentEditor }) {
  return (
    <section className={styles.section}>
      <SectionHeading title="Cihaz" />
      <SingleChoice
        label="Cihaz"
        options={deviceChoices(devices)}
        value={device?.id}
        canBeEmptied
        onChosen={(cihazId) => change({ cihazId: cihazId ?? null, deviceWasCleared: !cihazId })}
      />
    </section>
  );
}
