import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { soon } from '#/data/soon';
import { useLive } from '#/data/useLive';
import { ActionButton } from '#/kit/controls/ActionButton';
import { MoneyField } from '#/kit/controls/MoneyField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { scanCode } from '#/kit/scanner/scanCode';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundAwayFromZero, smallUnits } from '#/kit/text/numbers';
import { Problem } from '#/kit/views/Problem';
import type { LineItem } from '#/model/lineItem';
import { lineUnitChoices } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import type { StockCardRecord } from '#/model/stockCard';
import { printedBarcode } from '#/model/stockSearch';
import { isSalesRepresentative } from '#/model/user';
import { EarlierLines } from '#/quotes/lines/EarlierLines';
import type { LineQuestion } from '#/quotes/lines/editLineItem';
import { LineCostSection } from '#/quotes/lines/LineCostSection';
import { LineStockList } from '#/quotes/lines/LineStockList';
import {
  formOfLine,
  type LineForm,
  quantityInBaseUnit,
  withName,
  withOfferedLine,
  withSmallUnit,
  withStockCard,
  withUnit,
} from '#/quotes/lines/lineForm';
import { asksForCost, lineItemSheetTexts, stockNote } from '#/quotes/lines/lineItemSheetTexts';
import { useConfirmLine } from '#/quotes/lines/useConfirmLine';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconScanner from '~icons/ic/round-qr-code-scanner';
import styles from './LineItemSheet.module.css';

interface LineItemSheetProps extends LineQuestion {
  close: (line?: LineItem) => void;
}

const noQuotes: readonly QuoteRecord[] = [];

export function LineItemSheet(props: LineItemSheetProps) {
  const person = useCurrentUser();
  const business = useBusiness();
  const { line, device, isQuote, vatChoice = business.fiyatKdv, quotes = noQuotes, close } = props;
  const { activeStockCards } = useAppState();
  const cards = useLive(activeStockCards) ?? [];
  const example = tradeExampleTexts(useTrades(), device).materials.split(', ', 1)[0];
  const texts = lineItemSheetTexts(business);
  const title = line ? texts.change : texts.add;

  const [form, setForm] = useState(() => formOfLine(line, cards));
  const change = (changes: Partial<LineForm>) => setForm((before) => ({ ...before, ...changes }));
  const [isChoosing, setChoosing] = useState(false);
  const [addsToProducts, setAddsToProducts] = useState(true);
  const { confirm, problem, setProblem } = useConfirmLine({ line, isQuote, addsToProducts, close });

  const small = smallUnits.get(form.birim);
  const quantity = quantityInBaseUnit(form) ?? 0;
  const price = enteredAmount(form.birimFiyat);

  function takeCard(card: StockCardRecord) {
    setForm((before) => withStockCard(before, card));
    setChoosing(false);
  }

  async function scanBarcodeIntoLine() {
    const code = await scanCode();
    if (!code) return;
    const printed = printedBarcode(code);
    const card = (await soon(activeStockCards)).find(({ barkod }) => printedBarcode(barkod) === printed);
    if (card) takeCard(card);
    else setProblem("Bu barkod stokta kayıtlı değil. Önce İşletmem > Stok'a ekle.");
  }

  function chooseUnit(unit: string) {
    if (form.stokId && unit !== form.birim) {
      showSnackMessage(`Stoktaki ürünün birimi ${form.birim}; birim değişmez. Farklı birim için elle yaz.`);
    } else setForm((before) => withUnit(before, unit));
  }

  if (isChoosing) {
    return <LineStockList title={title} onChosen={takeCard} onWriteByHand={() => setChoosing(false)} />;
  }
  return (
    <SheetFrame
      title={title}
      onSubmit={() => confirm(form)}
      actions={
        <Button type="submit" variant="contained" fullWidth>
          Tamam
        </Button>
      }
    >
      <DialogColumn>
        <div className={styles.stock}>
          <Button variant="outlined" startIcon={<IconInventory />} onClick={() => setChoosing(true)}>
            {texts.fromStock}
          </Button>
          <ActionButton variant="outlined" startIcon={<IconScanner />} onClick={scanBarcodeIntoLine}>
            Barkod
          </ActionButton>
        </div>
        {form.stokId && (
          <p className={styles.note}>
            {stockNote({
              isQuote,
              person,
              business,
              card: cards.find((one) => one.id === form.stokId),
              price,
            })}
          </p>
        )}
        <TextField
          label={texts.name}
          placeholder={`Örn. ${example}`}
          autoComplete="off"
          value={form.ad}
          onChange={({ target }) => setForm((before) => withName(before, target.value))}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        {!line && !form.stokId && (
          <EarlierLines
            typed={form.ad}
            quotes={quotes}
            cards={cards}
            onChosen={(offered) => setForm((before) => withOfferedLine(before, offered))}
          />
        )}
        <div className={styles.amounts}>
          <TextField
            // A gas just taken from the stock is asked for in grams at once.
            key={form.stokId}
            label="Miktar"
            autoComplete="off"
            autoFocus={form.inSmallUnit && !form.miktar}
            value={form.miktar}
            onFocus={({ target }) => target.select()}
            onChange={({ target }) => change({ miktar: target.value })}
            slotProps={{
              htmlInput: { inputMode: 'decimal' },
              input: {
                endAdornment: (
                  <InputAdornment position="end">
                    {form.inSmallUnit && small ? small.unit : form.birim}
                  </InputAdornment>
                ),
              },
            }}
          />
          <MoneyField
            label={`${form.birim} fiyatı`}
            value={form.birimFiyat}
            onChange={(birimFiyat) => change({ birimFiyat })}
          />
        </div>
        {small && (
          <ToggleButtonGroup
            exclusive
            fullWidth
            value={form.inSmallUnit}
            aria-label="Miktarın birimi"
            onChange={(_, chosen: boolean | null) =>
              chosen !== null && setForm((before) => withSmallUnit(before, chosen))
            }
          >
            <ToggleButton value={false}>{form.birim}</ToggleButton>
            <ToggleButton value={true}>{small.unit}</ToggleButton>
          </ToggleButtonGroup>
        )}
        {quantity > 0 && price > 0 && (
          <p className={styles.amount}>
            {formatQuantityWithUnit(form.birim, quantity)} × {formatLira(price)}/{form.birim} ={' '}
            {formatLira(roundAwayFromZero(quantity * price))}
          </p>
        )}
        {asksForCost(isQuote, business) && (
          <LineCostSection form={form} vatChoice={vatChoice} onChanged={change} quotes={quotes} />
        )}
        {isQuote && isSalesRepresentative(business) && !form.stokId && (
          <OptionRow
            kind="box"
            label="Ürün listeme de ekle"
            detail="Sonraki tekliflerde hazır gelir; fiyat geçmişi tutulur."
            on={addsToProducts}
            disabled={!form.ad.trim()}
            onChanged={setAddsToProducts}
          />
        )}
        <SingleChoice label="Birim" options={lineUnitChoices} value={form.birim} onChosen={chooseUnit} />
        <Problem>{problem}</Problem>
      </DialogColumn>
    </SheetFrame>
  );
}
