import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { formatDecimalTr, formatQuantityWithUnit, parseQuantityText } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import { brandModelLine, findItemByNameOrCode, stockCardsMatching } from '#/model/stockSearch';
import { askStockCardFields } from '#/stock/askStockCardFields';
import IconStock from '~icons/ic/outline-inventory-2';
import IconCheck from '~icons/ic/round-check';
import styles from './MaterialLineSheet.module.css';

interface MaterialLineQuestion {
  /** The line to change; without one, a new one is asked for. */
  line: MaterialLine | undefined;
  /** A material of the trade. */
  example: string;
}

/** Undefined when it was left. */
export const askMaterialLine = (question: MaterialLineQuestion): Promise<MaterialLine | undefined> =>
  openDialog(MaterialLineSheet, question);

interface MaterialLineSheetProps extends MaterialLineQuestion {
  close: (line?: MaterialLine) => void;
}

function MaterialLineSheet({ line, example, close }: MaterialLineSheetProps) {
  const cards = useLive(useAppState().activeStockCards) ?? [];
  const [name, setName] = useState(line?.ad ?? '');
  const [quantityText, setQuantityText] = useState(formatDecimalTr(line?.miktar ?? 1));
  const [unit, setUnit] = useState(line?.birim || 'adet');
  const [picked, setPicked] = useState(() => cards.find(({ id }) => id === line?.stokId));
  const typed = name.trim();
  const quantity = parseQuantityText(quantityText) ?? 0;
  const canSave = typed !== '' && quantity > 0;
  const found = picked || !typed ? [] : stockCardsMatching(cards, typed).slice(0, 6);

  function writeName(text: string) {
    setName(text);
    if (picked && text.trim() !== picked.ad) setPicked(undefined);
  }

  function pick(card: StockCardRecord) {
    setPicked(card);
    setName(card.ad);
    setUnit(card.birim);
  }

  async function save() {
    if (!canSave) return;
    // A name typed in full means the product of that name.
    const card = picked ?? findItemByNameOrCode(cards, typed);
    const written = newMaterialLine({
      ad: card?.ad ?? typed,
      miktar: quantity,
      birim: unit.trim() || 'adet',
      stokId: null,
    });
    const linked = card ? await askStockCardFields(written, card) : {};
    if (linked) close({ ...written, ...linked });
  }

  return (
    <SheetFrame
      title={line ? 'Malzemeyi düzenle' : 'Malzeme ekle'}
      onSubmit={save}
      actions={
        <Button type="submit" variant="contained" fullWidth startIcon={<IconCheck />} disabled={!canSave}>
          {line ? 'Kaydet' : 'Listeye ekle'}
        </Button>
      }
    >
      <DialogColumn>
        <TextField
          label="Malzeme"
          placeholder={cards.length > 0 ? 'Stokta ara ya da elle yaz' : example && `Örn. ${example}`}
          autoFocus={!line}
          autoComplete="off"
          value={name}
          onChange={({ target }) => writeName(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        {picked && (
          <div className={styles.picked}>
            <IconStock aria-hidden />
            <span>Stoktan · {inStock(picked)}</span>
            <Button onClick={() => setPicked(undefined)}>Stok dışı yap</Button>
          </div>
        )}
        {found.length > 0 && (
          <div className={styles.found}>
            {found.map((card) => (
              <ListRow
                key={card.id}
                title={card.ad}
                detail={joinNonBlankWithDot([brandModelLine(card), inStock(card)])}
                onTap={() => pick(card)}
              />
            ))}
          </div>
        )}
        <div className={styles.amounts}>
          <TextField
            label="Miktar"
            autoComplete="off"
            value={quantityText}
            onFocus={({ target }) => target.select()}
            onChange={({ target }) => setQuantityText(target.value)}
            slotProps={{ htmlInput: { inputMode: 'decimal' } }}
          />
          <TextField
            label="Birim"
            autoComplete="off"
            value={unit}
            disabled={picked !== undefined}
            onChange={({ target }) => setUnit(target.value)}
          />
        </div>
      </DialogColumn>
    </SheetFrame>
  );
}

const inStock = (card: StockCardRecord) =>
  isServiceCard(card) ? 'hizmet' : `stokta ${formatQuantityWithUnit(card.birim, card.miktar)}`;
