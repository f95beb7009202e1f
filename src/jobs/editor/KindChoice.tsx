import { appointmentKindOptions, kindLabel } from '#/jobs/editor/editorRights';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import styles from './sections.module.css';

export function KindChoice({ editor: { form, rights, changePlan } }: { editor: AppointmentEditor }) {
  const kinds = appointmentKindOptions(rights, form.tur);
  if (rights.isRepresentative || kinds.length < 2) return null;
  return (
    <section className={styles.section}>
      <SectionHeading title="Randevu türü" />
      <SingleChoice
        label="Randevu türü"
        options={kinds.map((key) => ({ key, label: kindLabel(key) }))}
        value={form.tur}
        onChosen={(tur) => changePlan({ tur })}
      />
    </section>
  );
}
