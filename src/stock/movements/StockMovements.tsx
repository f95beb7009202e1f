import Button from '@mui/material/Button';
import { useState } from 'react';
import { useRights } from '#/account/appState';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { PageColumn } from '#/kit/frames/PageColumn';
import { LongList } from '#/kit/views/LongList';
import { Note } from '#/kit/views/Note';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import { MovementRow } from '#/stock/movements/MovementRow';
import { cardCostText } from '#/stock/movements/movementRowTexts';
import { type MovementPlace, movementsIn } from '#/stock/movements/prepareStatementRows';
import { placeLabels, useStatementExport } from '#/stock/movements/useStatementExport';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconTable from '~icons/ic/outline-table-chart';
import styles from './StockCardMovementsPage.module.css';

interface StockMovementsProps {
  card: StockCardRecord;
  /** The last two hundred, newest first. */
  movements: readonly StockMovementRecord[];
}

const places = [
  { key: null, label: 'Hepsi' },
  { key: 'depo', label: placeLabels.depo },
  { key: 'arac', label: placeLabels.arac },
] as const;

export function StockMovements({ card, movements }: StockMovementsProps) {
  const { seesCosts } = useRights();
  const [place, setPlace] = useState<MovementPlace | null>(null);
  const { isBusy, saveSheet, openPdf } = useStatementExport({ card, movements, place });
  const namesPlaces = movements.some(({ konum }) => konum === 'arac');
  const shown = movementsIn(movements, place);
  const cost = seesCosts ? cardCostText(card) : '';
  const nothingToExport = isBusy || shown.length === 0;
  return (
    <PageColumn>
      {cost && <Note>{cost}</Note>}
      {namesPlaces && <SingleChoice label="Yer" options={places} value={place} onChosen={setPlace} />}
      <div className={styles.actions}>
        <Button startIcon={<IconTable />} disabled={nothingToExport} onClick={saveSheet}>
          Excel'e aktar
        </Button>
        <Button startIcon={<IconPdf />} disabled={nothingToExport} onClick={openPdf}>
          PDF
        </Button>
      </div>
      {movements.length >= 200 && <Note>Ekranda son 200 hareket; Excel ve PDF'te son 1.000.</Note>}
      {shown.length > 0 && (
        <AlignedRows>
          <LongList items={shown} rowHeight={72}>
            {(movement) => (
              <MovementRow movement={movement} card={card} seesCosts={seesCosts} namesPlaces={namesPlaces} />
            )}
          </LongList>
        </AlignedRows>
      )}
    </PageColumn>
  );
}
