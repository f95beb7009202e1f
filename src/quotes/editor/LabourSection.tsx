import Button from '@mui/material/Button';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { EditableRow } from '#/kit/views/EditableRow';
import { labourLineAmount, labourRowLabel } from '#/model/labourLine';
import { asksApprover, labourLineRemark, labourListHasValidItem } from '#/model/quoteApproval';
import { labourText } from '#/quotes/editor/lineTexts';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import { pickLabourLine } from '#/quotes/labour/pickLabourLine';
import IconAdd from '~icons/ic/round-add';
import styles from './sections.module.css';

/** The labour of a business with a team, from its price list or typed by hand. */
export function LabourSection({ editor: { form, change, edit } }: { editor: QuoteEditor }) {
  const lines = form.iscilikKalemleri;
  const hasList = labourListHasValidItem(edit.labourList);
  const needsApprover = asksApprover(edit);

  async function editLine(place?: number) {
    const line = place === undefined ? undefined : lines[place];
    const edited = await pickLabourLine({ line, needsApprover });
    if (edited) change({ iscilikKalemleri: withEntry(lines, place, edited) });
  }

  return (
    <section className={styles.section}>
      <SectionHeading
        title={labourRowLabel(edit.business)}
        trailing={
          <Button className={styles.add} startIcon={<IconAdd />} onClick={() => editLine()}>
            İşçilik
          </Button>
        }
      />
      {lines.length === 0 && (
        <p className={styles.hint}>
          {hasList
            ? 'İşçiliği listeden seç ya da elle yaz.'
            : 'İşçiliği yaz. İşçilik listesini patron ya da muhasebe kurunca buradan seçilir.'}
        </p>
      )}
      <ul className={styles.rows}>
        {lines.map((line, place) => {
          const remark = labourLineRemark(line, edit);
          return (
            <EditableRow
              key={place}
              title={line.ad}
              subtitle={labourText(line, remark)}
              warns={remark !== null && needsApprover}
              amount={formatLira(labourLineAmount(line))}
              removeLabel="İşçiliği çıkar"
              onEdit={() => editLine(place)}
              onRemove={() => change({ iscilikKalemleri: withoutEntry(lines, place) })}
            />
          );
        })}
      </ul>
    </section>
  );
}
