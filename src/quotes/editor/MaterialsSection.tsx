import Button from '@mui/material/Button';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { EditableRow } from '#/kit/views/EditableRow';
import { lineAmount } from '#/model/lineItem';
import { asksApprover, goodsLineRemark, showsBlindLossCheck } from '#/model/quoteApproval';
import { quoteLineUnitCost } from '#/model/quoteFigures';
import { isSalesRepresentative } from '#/model/user';
import { costBesidePrice } from '#/model/vat';
import { lineText } from '#/quotes/editor/lineTexts';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import { editLineItem } from '#/quotes/lines/editLineItem';
import { QuoteMarginNotice } from '#/quotes/lines/QuoteMarginNotice';
import IconAdd from '~icons/ic/round-add';
import styles from './sections.module.css';

export function MaterialsSection({ editor, showsCosts }: { editor: QuoteEditor; showsCosts: boolean }) {
  const { form, change, edit, costs, vatChoice, device, earlierQuotes } = editor;
  const lines = form.malzemeler;
  const checksLosses = showsBlindLossCheck(edit);

  async function editLine(place?: number) {
    const line = place === undefined ? undefined : lines[place];
    const edited = await editLineItem({
      line,
      device,
      isQuote: true,
      vatChoice,
      quotes: earlierQuotes.current,
    });
    if (edited) change({ malzemeler: withEntry(lines, place, edited) });
  }

  return (
    <section className={styles.section}>
      <SectionHeading
        title="Kalemler"
        trailing={
          <Button className={styles.add} startIcon={<IconAdd />} onClick={() => editLine()}>
            Kalem
          </Button>
        }
      />
      {lines.length === 0 && (
        <p className={styles.hint}>
          {isSalesRepresentative(edit.business)
            ? 'Ürün ekle (ürün listenden seçebilirsin).'
            : 'Malzeme ya da parça ekle (stoktan seçebilirsin).'}
        </p>
      )}
      <ul className={styles.rows}>
        {lines.map((line, place) => {
          const remark = goodsLineRemark(line, edit);
          const cost = showsCosts
            ? costBesidePrice(quoteLineUnitCost(line, costs), vatChoice, edit.business)
            : 0;
          return (
            <EditableRow
              key={place}
              title={line.ad}
              subtitle={lineText(line, cost, remark)}
              warns={remark !== null && asksApprover(edit)}
              notice={
                checksLosses &&
                line.stokId && (
                  <QuoteMarginNotice lines={[line]} amount={lineAmount(line)} lossText="Bu kalem zararına" />
                )
              }
              amount={formatLira(lineAmount(line))}
              removeLabel="Kalemi çıkar"
              onEdit={() => editLine(place)}
              onRemove={() => change({ malzemeler: withoutEntry(lines, place) })}
            />
          );
        })}
      </ul>
    </section>
  );
}
