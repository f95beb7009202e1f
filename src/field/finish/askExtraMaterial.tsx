/*
 * Collects a wish for extra material in a sheet and resolves with it once it has a name and a
 * positive quantity. While a name is typed, one matching stock choice is offered; tapping it ties
 * the wish to that stock card. Editing the name or the unit afterwards cuts the tie, so that a
 * stock id goes out only together with the card's own name and unit.
 */
import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import {
  type ExtraMaterial,
  extraMaterialPreview,
  extraMaterialReasons,
  matchStockChoice,
  type StockChoice,
  stockChoiceAvailability,
} from '#/field/finish/extraMaterial';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { parseMoneyText } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import IconBox from '~icons/ic/outline-inventory-2';
import IconCheck from '~icons/ic/round-check';
import IconSend from '~icons/ic/round-send';
import styles from './askExtraMaterial.module.css';

/** Undefined when the sheet was left. */
export const askExtraMaterial = (choices: readonly StockChoice[]): Promise<ExtraMaterial | undefined> =>
  openDialog(ExtraMaterialSheet, { choices });

/**
 * Units that can always be picked. A stock card with another unit gets it appended to the options
 * below, or the current value would be missing among them.
 */
const units = ['adet', 'metre', 'kg', 'litre', 'paket'];

interface ExtraMaterialSheetProps {
  choices: readonly StockChoice[];
  close: (wanted?: ExtraMaterial) => void;
}

function ExtraMaterialSheet({ choices, close }: ExtraMaterialSheetProps) {
  const [name, setName] = useState('');
  const [quantityText, setQuantityText] = useState('1');
  const [unit, setUnit] = useState('adet');
  const [reason, setReason] = useState<string>('Yetmedi');
  const [chosen, choose] = useState<StockChoice>();
  // A tapped choice wins over the search. A suggestion alone never gives the wish a stock id,
  // because only "chosen" is read for that.
  const suggested = chosen ?? matchStockChoice(name, choices);
  // Text that can't be read as a number counts as 0 and so can't be sent.
  const quantity = parseMoneyText(quantityText) ?? 0;
  // An emptied field isn't marked as an error yet, though it blocks sending; "0" does both.
  const isWrong = quantityText.trim() !== '' && quantity <= 0;
  const canSend = name.trim() !== '' && quantity > 0;
  const wanted = { name, quantity, unit, reason, stockId: chosen?.line.stokId ?? null };

  // Compares exactly: a single changed letter makes it a different material, and the stock id
  // goes.
  function writeName(typed: string) {
    setName(typed);
    if (typed !== chosen?.line.ad) choose(undefined);
  }

  /** The shelf counts in its own unit: two packages aren't two kilos of it. */
  function chooseUnit(next: string) {
    // With a card kept in "metre", picking "paket" sets the id back to null. The name stays, so
    // the card may be suggested again, and tapping it returns the unit to "metre".
    setUnit(next);
    if (next !== chosen?.line.birim) choose(undefined);
  }

  // Uses the plain setters on purpose: writeName and chooseUnit compare with the choice of the
  // last render and would clear the one just taken. A card without a unit leaves the selected one,
  // and the typed quantity stays in either case.
  function take(choice: StockChoice) {
    choose(choice);
    setName(choice.line.ad);
    if (choice.line.birim) setUnit(choice.line.birim);
  }

  // The submit handler checks canSend itself and doesn't rely on the disabled button alone.
  return (
    <SheetFrame
      title="Ek malzeme iste"
      onSubmit={() => canSend && close(wanted)}
      actions={
        <div className={styles.send}>
          <Button type="submit" variant="contained" fullWidth startIcon={<IconSend />} disabled={!canSend}>
            Depoya gönder
          </Button>
          {canSend && <p className={styles.preview}>Depo şöyle görür: "{extraMaterialPreview(wanted)}".</p>}
        </div>
      }
    >
      <UnsavedChangesGuard isDirty={() => name.trim() !== ''} />
      <DialogColumn>
        <TextField
          label="Malzeme"
          autoFocus
          autoComplete="off"
          value={name}
          onChange={({ target }) => writeName(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        {suggested && (
          <ListRow
            leading={chosen ? <IconCheck className={styles.icon} /> : <IconBox className={styles.icon} />}
            title={`Stoktan: ${suggested.line.ad}`}
            detail={stockChoiceAvailability(suggested)}
            onTap={() => take(suggested)}
          />
        )}
        <TextField
          label="Miktar"
          autoComplete="off"
          value={quantityText}
          onFocus={({ target }) => target.select()}
          error={isWrong}
          helperText={isWrong && 'Sayıyla yaz'}
          onChange={({ target }) => setQuantityText(target.value)}
          slotProps={{
            htmlInput: { inputMode: 'decimal' },
            input: { endAdornment: <InputAdornment position="end">{unit}</InputAdornment> },
          }}
        />
        <SingleChoice
          label="Birim"
          options={units.includes(unit) ? units : [...units, unit]}
          value={unit}
          onChosen={chooseUnit}
        />
        <SingleChoice label="Neden" options={extraMaterialReasons} value={reason} onChosen={setReason} />
      </DialogColumn>
    </SheetFrame>
  );
}
