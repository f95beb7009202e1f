import Button from '@mui/material/Button';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { EditableRow } from '#/kit/views/EditableRow';
import { Note } from '#/kit/views/Note';
import { lineAmount } from '#/model/lineItem';
import { lineText } from '#/quotes/editor/lineTexts';
import { editLineItem } from '#/quotes/lines/editLineItem';
import IconService from '~icons/ic/outline-build';
import IconStock from '~icons/ic/outline-inventory-2';
import IconAdd from '~icons/ic/round-add';
import styles from './JobForm.module.css';

export function JobMaterials({ editor: { form, change, device } }: { editor: JobEditor }) {
  const lines = form.malzemeler;

  async function editLine(place?: number) {
    const line = place === undefined ? undefined : lines[place];
    const edited = await editLineItem({ line, device, isQuote: false });
    if (edited) change({ malzemeler: withEntry(lines, place, edited) });
  }

  return (
    <section className={styles.section}>
      <SectionHeading
        title="Malzeme"
        trailing={
          <Button className={styles.add} startIcon={<IconAdd />} onClick={() => editLine()}>
            Malzeme
          </Button>
        }
      />
      {lines.length === 0 && <Note>Kullanılan malzeme yoksa boş bırak.</Note>}
      <ul className={styles.rows}>
        {lines.map((line, place) => (
          <EditableRow
            key={place}
            icon={line.stokId ? IconStock : IconService}
            title={line.ad}
            subtitle={lineText(line, 0)}
            amount={formatLira(lineAmount(line))}
            removeLabel="Kaldır"
            onEdit={() => editLine(place)}
            onRemove={() => change({ malzemeler: withoutEntry(lines, place) })}
          />
        ))}
      </ul>
    </section>
  );
}
