import { usedMaterialsSection } from '#/field/review/usedMaterialsSection';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './UsedMaterials.module.css';

const sources = { depo: 'Depodan', arac: 'Araçtan', '': '' };

export function UsedMaterials({ appointment }: { appointment: AppointmentRecord }) {
  const section = usedMaterialsSection(appointment);
  if (!section) return null;
  const { title, note, lines } = section;
  return (
    <section>
      <SectionHeading title={title} />
      {lines.length === 0 && <p className={styles.note}>{note}</p>}
      <ul className={styles.lines}>
        {lines.map((line, index) => (
          <li key={`${index} ${line.ad}`}>
            <span>
              {line.ad}
              {line.kaynak && <small>{sources[line.kaynak]}</small>}
            </span>
            <b>{formatQuantityWithUnit(line.birim, line.miktar)}</b>
          </li>
        ))}
      </ul>
    </section>
  );
}
