/*
 * Edits the least and most quantity that a vehicle should carry for each material. The saved
 * levels become rows of typed text; rows can be changed, removed, or added from the vehicle's
 * contents or the stock cards. Every edit goes through change, which also clears the last problem.
 * On saving, levelsFromRows turns the text back into lines or names a problem, and the differences
 * from the saved levels are written as a merge.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { IconAction } from '#/kit/controls/IconAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { typedQuantity } from '#/kit/text/typedQuantity';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import {
  cardsToAdd,
  levelRowsOf,
  levelsFromRows,
  rowFromCard,
  rowsFromVehicle,
  type VehicleLevelRow,
} from '#/materials/vehicles/levelRows';
import type { StockCustodyRecord } from '#/model/stockCustody';
import { type VehicleLevels, vehicleLevelChanges } from '#/model/vehicleLevels';
import { pickProduct } from '#/stock/pickProduct';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconAdd from '~icons/ic/round-add';
import IconClose from '~icons/ic/round-close';
import styles from './VehicleLevelsScreen.module.css';

export interface VehicleLevelsProps {
  holderId: string;
  /** The vehicle's, or the technician's. */
  name: string;
  custody: StockCustodyRecord | null;
  /**
   * Null when no levels are at hand; the form then starts from whatever levelRowsOf makes of that.
   */
  levels: VehicleLevels | null;
}

export function VehicleLevelsScreen({ holderId, name, custody, levels }: VehicleLevelsProps) {
  const { repository, activeStockCards } = useAppState();
  const { close } = usePage();
  // Computed once, when the screen mounts, and never set again. It is both the starting content
  // and the yardstick for unsaved changes, so levels that arrive later don't overwrite what is
  // being typed.
  const [opened] = useState(() => levelRowsOf(levels));
  const [rows, setRows] = useState(opened);
  const [problem, setProblem] = useState<string>();
  // Worked out anew on each render from the current rows, so the button for adding the vehicle's
  // contents disappears when there is nothing left to add.
  const inVehicle = rowsFromVehicle(custody, rows);

  // Takes a function rather than a finished list, so that an edit builds on the newest rows even
  // if several come before the next render. The old problem is cleared because it may no longer
  // apply.
  function change(next: (before: VehicleLevelRow[]) => VehicleLevelRow[]) {
    setRows(next);
    setProblem(undefined);
  }
  // Replaces the one row with that stokId and keeps the other row objects as they are. The typed
  // text is stored unparsed, so a half-finished number stays in the field.
  const edit = (cardId: string, typed: Partial<VehicleLevelRow>) =>
    change((before) => before.map((row) => (row.stokId === cardId ? { ...row, ...typed } : row)));

  // Cards that haven't loaded count as none, and then the message appears instead of an empty
  // picker.
  async function addFromStock() {
    const cards = cardsToAdd(activeStockCards.value ?? [], rows);
    if (cards.length === 0) return showSnackMessage('Eklenecek stok kartı yok.');
    const card = await pickProduct(cards);
    // Appended to the rows as they are after the picker closes, not to those captured before it
    // opened. Closing it without a choice changes nothing.
    if (card) change((before) => [...before, rowFromCard(card)]);
  }

  // A problem stops the save before any write and leaves the page open. Otherwise the write is
  // handed over and the page closes without waiting for its result.
  function submitVehicleLevels() {
    const result = levelsFromRows(rows);
    if (result.problem !== undefined) return setProblem(result.problem);
    const path = repository.path('aracSeviyeleri', holderId);
    // Built against the levels the screen was given as well as the new lines, so a row that was
    // removed can be told from one that never existed.
    const merge = vehicleLevelChanges(levels, result.lines, repository.actorName);
    trackPendingWrite([{ path, merge }], 'Araç seviyeleri');
    close();
    showSnackMessage('Aracın seviyeleri kaydedildi.');
  }

  // Rows are compared as JSON, so their order and the exact text count: typing 5,0 over 5 is an
  // unsaved change, and typing 5 again undoes it. The remove button picks its row by object
  // identity, which works because the handler is recreated with the rows on each render.
  return (
    <UnsavedChangesGuard isDirty={() => JSON.stringify(rows) !== JSON.stringify(opened)}>
      <TopBar title={`${name} · araç seviyeleri`} />
      <PageWidthBox>
        <PageColumn>
          <Note>
            Araçta en az ne bulunsun? Altına inen kalem yenileme listesine girer ve en çok miktarına
            tamamlanır. Boş bırakılan satır kaydedilmez.
          </Note>
          {rows.length === 0 && (
            <IconNoticeRow
              icon={IconInventory}
              message="Henüz seviye yok. Araçtakileri ya da stoktan ürün ekle."
            />
          )}
          {rows.map((row) => (
            <fieldset key={row.stokId} className={styles.row}>
              <legend>{row.ad}</legend>
              <LevelField
                label="En az"
                row={row}
                typed={row.least}
                onTyped={(least) => edit(row.stokId, { least })}
              />
              <LevelField
                label="En çok"
                row={row}
                typed={row.most}
                onTyped={(most) => edit(row.stokId, { most })}
              />
              <IconAction
                label="Kaldır"
                icon={IconClose}
                onClick={() => change((before) => before.filter((one) => one !== row))}
              />
            </fieldset>
          ))}
          <div className={styles.actions}>
            {inVehicle.length > 0 && (
              <Button
                variant="outlined"
                startIcon={<IconTruck />}
                onClick={() => change((before) => [...before, ...inVehicle])}
              >
                Araçtakileri ekle
              </Button>
            )}
            <Button variant="outlined" startIcon={<IconAdd />} onClick={addFromStock}>
              Stoktan ürün ekle
            </Button>
          </div>
          <Problem>{problem}</Problem>
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Kaydet" onPrimary={submitVehicleLevels} />
    </UnsavedChangesGuard>
  );
}

interface LevelFieldProps {
  label: string;
  row: VehicleLevelRow;
  typed: string;
  onTyped: (typed: string) => void;
}

/**
 * Marks the field as soon as typedQuantity can't read the text, while the full check waits until
 * saving. The unit is added to the visible label when there is one, as in "En az · m". The
 * aria-label puts the material's name first, since the visible labels are the same in every row.
 */
const LevelField = ({ label, row: { ad, birim }, typed, onTyped }: LevelFieldProps) => (
  <TextField
    size="small"
    label={birim ? `${label} · ${birim}` : label}
    value={typed}
    error={typedQuantity(typed) === undefined}
    autoComplete="off"
    onChange={({ target }) => onTyped(target.value)}
    slotProps={{ htmlInput: { inputMode: 'decimal', 'aria-label': `${ad}: ${label}` } }}
  />
);
