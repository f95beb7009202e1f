import Button from '@mui/material/Button';
import { SearchField } from '#/kit/controls/SearchField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import type { LabourPriceItem } from '#/model/labourList';
import { labourItemsMatching, labourPriceText } from '#/quotes/labour/labourChoice';
import IconEdit from '~icons/ic/outline-edit';
import styles from './labourSheet.module.css';

interface LabourListStepProps {
  items: readonly LabourPriceItem[];
  query: string;
  onQueryChanged: (query: string) => void;
  onChosen: (item: LabourPriceItem) => void;
  onWriteByHand: () => void;
}

export function LabourListStep({
  items,
  query,
  onQueryChanged,
  onChosen,
  onWriteByHand,
}: LabourListStepProps) {
  const found = labourItemsMatching(items, query);
  return (
    <SheetFrame
      title="İşçilik listesi"
      actions={
        <Button startIcon={<IconEdit />} onClick={onWriteByHand}>
          Listede yok, elle yaz
        </Button>
      }
    >
      <div className={styles.step}>
        <div className={styles.search}>
          <SearchField
            label="Listede ara"
            placeholder="Listede ara"
            value={query}
            onChanged={onQueryChanged}
          />
        </div>
        {found.length === 0 && <p className={styles.note}>Listede eşleşen işçilik yok.</p>}
        <ul className={styles.list}>
          {found.map((item) => (
            <li key={item.id}>
              <ListRow
                title={item.ad}
                trailing={<RowAmount>{labourPriceText(item)}</RowAmount>}
                onTap={() => onChosen(item)}
              />
            </li>
          ))}
        </ul>
      </div>
    </SheetFrame>
  );
}
