import Chip from '@mui/material/Chip';
import { Note } from '#/kit/views/Note';
import type { ServicePriceEntry } from '#/model/user';
import { mostPriceRows, type PriceRow, priceSuggestions } from '#/quotes/prices/priceRows';
import IconAdd from '~icons/ic/round-add';
import styles from './PriceRowSuggestions.module.css';

interface PriceRowSuggestionsProps {
  rows: readonly PriceRow[];
  /** Without an entry a blank row is added. */
  onChosen: (entry?: Partial<ServicePriceEntry>) => void;
}

export function PriceRowSuggestions({ rows, onChosen }: PriceRowSuggestionsProps) {
  if (rows.length >= mostPriceRows) {
    return <Note>Liste en çok {mostPriceRows} satır olur.</Note>;
  }
  return (
    <div className={styles.chips}>
      {priceSuggestions(rows).map((one) => (
        <Chip key={one.ad} icon={<IconAdd />} label={one.ad} onClick={() => onChosen(one)} />
      ))}
      <Chip icon={<IconAdd />} label="Boş satır" onClick={() => onChosen()} />
    </div>
  );
}
