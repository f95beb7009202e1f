/*
 * Shows the form for goods that come in and hands the finished entry to whoever opened it. The
 * typed texts live in one form state, and goodsInForm does the sums: a change of quantity, unit or
 * price refills the paid amount, while a change of the paid amount refills the unit price. Nothing
 * is saved here; closing with an entry means "book this", closing without one means cancelled.
 */
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { hasPackageUnit } from '#/model/stockLevel';
import {
  fillPaidAmount,
  fillUnitPriceFromPaid,
  type GoodsIn,
  type GoodsInEntry,
  type GoodsInForm,
  goodsInEntry,
  goodsInQuantity,
  openGoodsIn,
} from '#/stock/goodsIn/goodsInForm';
import { QuantityField } from '#/stock/QuantityField';
import styles from './GoodsInDialog.module.css';

interface GoodsInDialogProps {
  goods: GoodsIn;
  /** Whether what is paid can be written into the cash book at once. */
  offersExpense: boolean;
  /**
   * Called with an entry on submit and with nothing on cancel, so the caller has to treat
   * undefined as "do nothing".
   */
  close: (entry?: GoodsInEntry) => void;
}

export function GoodsInDialog({ goods, offersExpense, close }: GoodsInDialogProps) {
  const { card, asksPrice, isTeam } = goods;
  // The form is worked out once, on the first render; goods that change later don't reset what was
  // typed.
  const [form, setForm] = useState(() => openGoodsIn(goods, offersExpense));
  const [problem, setProblem] = useState('');
  // Worked out anew on each render in the card's own unit: 3 boxes of 100 give 300. The check on
  // submit and the hint under the field both use it.
  const quantity = goodsInQuantity(form, card);

  // For quantity, unit and unit price. The paid amount is refilled even while its field is hidden,
  // so it is already there when the expense switch is turned on. It replaces a paid amount typed
  // earlier, unless the new sum comes to nothing.
  function enterGoods(changes: Partial<GoodsInForm>) {
    setForm((before) => fillPaidAmount({ ...before, ...changes }, goods));
    setProblem('');
  }

  // Zero keeps the dialog open with the problem at the quantity field; the next change through
  // enterGoods clears it.
  function submitGoodsIn() {
    if (quantity > 0) close(goodsInEntry(form, goods));
    else setProblem('Gelen miktarı yaz.');
  }

  // The paid amount doesn't go through enterGoods: that would compute it again from the unit price
  // and overwrite what is being typed.
  return (
    <FormDialog
      title={`${card.ad} girişi`}
      submitLabel="Ekle"
      onSubmit={submitGoodsIn}
      onCancel={() => close()}
    >
      <DialogColumn>
        <p className={styles.level}>Şu an stokta {formatQuantityWithUnit(card.birim, card.miktar)}.</p>
        {hasPackageUnit(card) && (
          <SingleChoice
            label="Neyle sayıldı"
            options={[
              { key: true, label: card.paketAdi },
              { key: false, label: card.birim },
            ]}
            value={form.inPackages}
            onChosen={(inPackages) => enterGoods({ inPackages })}
          />
        )}
        <QuantityField
          autoFocus
          label="Gelen miktar"
          unit={form.inPackages ? card.paketAdi : card.birim}
          value={form.miktar}
          onChange={(miktar) => enterGoods({ miktar })}
          problem={problem}
          hint={
            form.inPackages && quantity > 0 ? `= ${formatQuantityWithUnit(card.birim, quantity)}` : undefined
          }
        />
        {asksPrice && (
          <AmountField
            label={`Birim alış fiyatı (${card.birim})`}
            value={form.birimFiyat}
            onChange={(birimFiyat) => enterGoods({ birimFiyat })}
            hint={`KDV ${isTeam ? 'hariç' : 'dahil'}; maliyete bu fiyat girer.`}
          />
        )}
        {offersExpense && (
          <OptionRow
            kind="switch"
            label="Kasaya gider yaz"
            detail={'Veresiye aldıysan kapat; borcu "Toptancılar"a yaz ya da faturayı gir.'}
            on={form.writesExpense}
            onChanged={(writesExpense) => setForm((before) => ({ ...before, writesExpense }))}
          />
        )}
        {form.writesExpense && (
          <AmountField
            label="Ödenen tutar"
            value={form.odenen}
            onChange={(odenen) => setForm((before) => fillUnitPriceFromPaid({ ...before, odenen }, goods))}
            hint={isTeam ? `KDV dahil; birim fiyattan %${card.kdv} KDV ayrılır.` : undefined}
          />
        )}
      </DialogColumn>
    </FormDialog>
  );
}
