import Button from '@mui/material/Button';
import { useDepotRequest } from '#/jobs/editor/useDepotRequest';
import { editJobLine } from '#/jobs/jobForm/editJobLine';
import { plannedMaterialText, usedMaterialText } from '#/jobs/jobForm/materialNotes';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { EditableRow } from '#/kit/views/EditableRow';
import { Note } from '#/kit/views/Note';
import { lineAmount } from '#/model/lineItem';
import { lineText } from '#/quotes/editor/lineTexts';
import IconService from '~icons/ic/outline-build';
import IconStock from '~icons/ic/outline-inventory-2';
import IconAdd from '~icons/ic/round-add';
import styles from './JobForm.module.css';

export function JobMaterials({ editor }: { editor: JobEditor }) {
  const { form, changeGoods, device, opened, isNew, isTeam, isSelfDone } = editor;
  const lines = form.malzemeler;
  const { appointment } = opened;
  const used = appointment?.kullanilan;
  // A sale brings its goods itself.
  const asksForPlanned = isTeam && isNew && appointment && !appointment.teklifId;
  const list = useDepotRequest(asksForPlanned ? appointment.malzemeTalepId : null);
  const planned = asksForPlanned ? plannedMaterialText(appointment, lines, list) : '';

  async function editLine(place?: number) {
    const edited = await editJobLine(place === undefined ? undefined : lines[place], device);
    if (edited) changeGoods(withEntry(lines, place, edited), lines);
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
      {used && <Note>{usedMaterialText(used)}</Note>}
      {planned && <Note>{planned}</Note>}
      {!used && !planned && lines.length === 0 && <Note>Kullanılan malzeme yoksa boş bırak.</Note>}
      <ul className={styles.rows}>
        {lines.map((line, place) => (
          <EditableRow
            key={place}
            icon={line.stokId ? IconStock : IconService}
            title={line.ad}
            subtitle={lineText(line)}
            amount={formatLira(lineAmount(line))}
            removeLabel="Kaldır"
            onEdit={() => editLine(place)}
            onRemove={() => changeGoods(withoutEntry(lines, place), lines)}
          />
        ))}
      </ul>
      {isTeam && isNew && !used && lines.some((line) => line.stokId) && (
        <Note>{stockNote(appointment !== undefined, isSelfDone)}</Note>
      )}
    </section>
  );
}

/** How what a team writes here leaves its stock, if it does. */
function stockNote(hasVisit: boolean, isSelfDone: boolean): string {
  if (!hasVisit) return 'Buraya yazılan stoktan düşmez; tezgâhtan verdiğin ürünü "Satış yap"la sat.';
  return isSelfDone
    ? 'Stoktan seçtiğin, "Malzeme talepleri"nde "Teslim ettim" denince stoktan düşer.'
    : 'Buraya yazılan stoktan düşmez; malzeme, depo ustaya teslim edince düşer.';
}
