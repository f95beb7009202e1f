/*
 * Asks which wholesaler gets an order and, if wanted, for what day, then hands both to `close` as
 * one `Order`. The choice starts at `usual` when there is one, and a warning stands in the dialog
 * while somebody else is chosen. Cancelling calls `close` without an argument, so the caller tells
 * the two endings apart by whether an order came.
 */
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { pickDate } from '#/kit/dialogs/pickDate';
import { warningStyleIf } from '#/kit/statusTone';
import { addDays } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import type { SupplierRecord } from '#/model/supplier';
import IconCalendar from '~icons/ic/outline-calendar-month';
import styles from './OrderDialog.module.css';

export interface Order {
  supplierId: string;
  /** When the goods are wanted. */
  day: Date | undefined;
}

interface OrderDialogProps {
  suppliers: readonly SupplierRecord[];
  /** From whom these products usually come. */
  usual: SupplierRecord | undefined;
  close: (order?: Order) => void;
}

/** To which wholesaler, and for when. */
export function OrderDialog({ suppliers, usual, close }: OrderDialogProps) {
  // Without a usual wholesaler this starts as '', which keeps the submit button off until one is
  // picked.
  const [supplierId, setSupplierId] = useState(usual?.id ?? '');
  const [day, setDay] = useState<Date>();
  // Where no wholesaler is usual, no choice can be unusual. The check for undefined also lets the
  // warning read `usual.ad`.
  const isUnusual = usual !== undefined && supplierId !== usual.id;

  async function pickExpectedDeliveryDate() {
    const today = new Date();
    // The range runs from today to 120 days ahead and starts two days on: opened on 1 March, it
    // suggests 3 March.
    const picked = await pickDate({ first: today, initial: addDays(today, 2), last: addDays(today, 120) });
    // When nothing is picked, the day chosen before stays.
    if (picked) setDay(picked);
  }

  return (
    <FormDialog
      title="Sipariş ver"
      submitLabel="Siparişi ver"
      canSubmit={supplierId !== ''}
      onSubmit={() => close({ supplierId, day })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField
          select
          label="Toptancı"
          value={supplierId}
          onChange={({ target }) => setSupplierId(target.value)}
          slotProps={{
            inputLabel: { shrink: true },
            select: {
              displayEmpty: true,
              // `displayEmpty` makes this run for '' too. An id that isn't among `suppliers` gets
              // the hint as well.
              renderValue: (id) =>
                suppliers.find((one) => one.id === id)?.ad ?? <i className={styles.hint}>Toptancıyı seç</i>,
            },
          }}
        >
          {suppliers.map(({ id, ad }) => (
            <MenuItem key={id} value={id}>
              {ad}
            </MenuItem>
          ))}
        </TextField>
        {isUnusual && (
          <p className={styles.warning} style={warningStyleIf(true)}>
            Bu ürünlerin toptancısı {usual.ad}; başka toptancıya sipariş veriyorsun.
          </p>
        )}
        <Button
          className={styles.day}
          variant="outlined"
          startIcon={<IconCalendar />}
          onClick={pickExpectedDeliveryDate}
        >
          {day ? `Teslim: ${formatDateDdMmYyyy(day)}` : 'İstenen teslim (isteğe bağlı)'}
        </Button>
      </DialogColumn>
    </FormDialog>
  );
}
