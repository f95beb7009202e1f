import { appointmentKindOptions, kindLabel } from '#/jobs/editor/editorRights';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import styles from './sections.module.css';

export function KindChoice({ editor: { form, rights, changePlan } }: { editor: AppointmentEditor }) {
  const kinds = appointmentKindOptions(rights, form.tur);
  if (rights.isRepresentative || kinds.length < 2) return null;
  return (
    <section className={styles.section}>
      <SectionHeading title="Randevu türü" />
      <ChoiceChipGroup
        label="Randevu türü"
        options={kinds.map(kindLabel)}
        selected={new Set([kindLabel(form.tur)])}
        keepOneSelected
        onChanged={([chosen]) => changePlan({ tur: kinds.find((kind) => kindLabel(kind) === chosen)! })}
      />
    </section>
  );
}
