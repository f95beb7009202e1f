import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { typedQuantity } from '#/kit/text/typedQuantity';
import { Note } from '#/kit/views/Note';
import { lineUnitChoices } from '#/model/lineItem';
import type { StockLineRecord } from '#/model/purchaseInvoice';
import {
  type InvoiceLineForm,
  invoiceLineForm,
  lineFromForm,
  typePrice,
  typeQuantity,
  typeTotal,
} from '#/purchasing/invoices/invoiceLineForm';
import { vatChoices } from '#/stock/vatChoices';
import styles from './InvoiceLineDialog.module.css';

interface InvoiceLineDialogProps {
  /** Without one, a line is added. */
  line?: StockLineRecord;
  close: (line?: StockLineRecord) => void;
}

export function InvoiceLineDialog({ line, close }: InvoiceLineDialogProps) {
  const [form, setForm] = useState(() => invoiceLineForm(line));
  const [isNameless, setIsNameless] = useState(false);
  const edit = (typed: Partial<InvoiceLineForm>) => setForm((before) => ({ ...before, ...typed }));
  // The wholesaler's own unit stays a choice.
  const units = lineUnitChoices.includes(form.unit) ? lineUnitChoices : [form.unit, ...lineUnitChoices];

  const isUnreadable = typedQuantity(form.quantity) === undefined;

  function confirmInvoiceLineDialog() {
    if (isUnreadable) return;
    if (form.name.trim()) close(lineFromForm(form, line));
    else setIsNameless(true);
  }

  return (
    <FormDialog
      title={line ? 'Kalemi düzelt' : 'Kalem ekle'}
      submitLabel="Tamam"
      onSubmit={confirmInvoiceLineDialog}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField
          label="Ürün adı"
          autoFocus={!line}
          autoComplete="off"
          value={form.name}
          error={isNameless}
          helperText={isNameless && 'Ürün adını yaz.'}
          onChange={({ target }) => {
            setIsNameless(false);
            edit({ name: target.value });
          }}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <div className={styles.pair}>
          <TextField
            label="Miktar"
            autoComplete="off"
            value={form.quantity}
            error={isUnreadable}
            helperText={isUnreadable && 'Sayıyla yaz.'}
            onChange={({ target }) => setForm((before) => typeQuantity(before, target.value))}
            slotProps={{ htmlInput: { inputMode: 'decimal' } }}
          />
          <TextField
            select
            label="Birim"
            value={form.unit}
            onChange={({ target }) => edit({ unit: target.value })}
          >
            {units.map((unit) => (
              <MenuItem key={unit} value={unit}>
                {unit}
              </MenuItem>
            ))}
          </TextField>
        </div>
        <div className={styles.pair}>
          <MoneyField
            label="Birim fiyat"
            value={form.price}
            keepsKurus
            onChange={(typed) => setForm((before) => typePrice(before, typed))}
          />
          <MoneyField
            label="Satır tutarı"
            value={form.total}
            onChange={(typed) => setForm((before) => typeTotal(before, typed))}
            slotProps={{ htmlInput: { inputMode: 'numeric' } }}
          />
        </div>
        <Note>KDV hariç. Kuruşlu fiyatta faturadaki satır tutarını yaz; birim fiyat ondan hesaplanır.</Note>
        <SingleChoice label="KDV" options={vatChoices} value={form.vat} onChosen={(vat) => edit({ vat })} />
      </DialogColumn>
    </FormDialog>
  );
}
