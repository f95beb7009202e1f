/*
 * Renders the part of the invoice form that says who sent the invoice, its number and its day. It
 * keeps no state of its own: it reads the editor's draft, derives the supplier, the orders and the
 * warnings from it on each render, and sends changes back through the editor. The chosen supplier
 * decides the rest: a recorded one brings up the orders to link, none brings up a field for a new
 * name. Warnings about another seller or an earlier invoice are only shown here; they block
 * nothing in this form.
 */
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays, momentAt } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { purchaseStateLabel } from '#/model/purchase';
import { duplicateInvoiceMessage } from '#/purchasing/invoices/earlierInvoice';
import {
  chooseSupplier,
  findDuplicateInvoiceInEditor,
  linkToOrder,
  nameInFile,
  otherSellerText,
  supplierOfDraft,
} from '#/purchasing/invoices/invoiceDraft';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import IconCalendar from '~icons/ic/outline-calendar-month';
import styles from './InvoiceEditorPage.module.css';

/**
 * Both are menu values that stand for "none chosen". The draft holds an empty string for that, so
 * the handlers translate on the way out and the value props on the way in.
 */
const newOne = 'yeni';
const noOrder = 'yok';

/** Who sent the invoice, and its number and day. */
export function InvoiceSenderFields({ editor }: { editor: PurchaseInvoiceEditor }) {
  // Choosing a supplier or an order works out a change from a whole draft, so those handlers take
  // latest() and not the draft of this render, which may be older by then. The plain text fields
  // send just their own key.
  const { draft, context, latest, change } = editor;
  // Undefined for an empty id and also for one that isn't in the list; the menu then shows the
  // entry for a new supplier.
  const supplier = context.suppliers.find(({ id }) => id === draft.supplierId);
  const orders = supplier ? context.orders.filter((one) => one.tedarikciId === supplier.id) : [];
  // A typed name may still belong to somebody recorded. Then this has an id, and the helper text
  // says whose account gets the invoice.
  const known = supplier ? undefined : supplierOfDraft(draft, context);
  const otherSeller = otherSellerText(draft, context);
  // The warning about another seller names him already, so the hint under the menu gives way to
  // it.
  const fileName = otherSeller ? '' : nameInFile(draft, context);
  const duplicate = findDuplicateInvoiceInEditor(draft, context);

  async function pickInvoiceDate() {
    const chosen = await pickDate({
      first: momentAt(2020, 1),
      initial: draft.date,
      last: addDays(new Date(), 30),
    });
    // Without a chosen day the draft keeps the date it has.
    if (chosen) change({ date: chosen });
  }

  return (
    <>
      <TextField
        select
        label="Faturayı kesen"
        value={supplier?.id ?? newOne}
        helperText={fileName && `Dosyada: ${fileName}`}
        onChange={({ target }) =>
          change(chooseSupplier(latest(), target.value === newOne ? '' : target.value))
        }
      >
        {context.suppliers.map(({ id, ad }) => (
          <MenuItem key={id} value={id}>
            <span className={styles.cut}>{ad}</span>
          </MenuItem>
        ))}
        <MenuItem value={newOne}>+ Yeni toptancı</MenuItem>
      </TextField>
      {otherSeller && (
        <p className={styles.warning} role="alert">
          {otherSeller}
        </p>
      )}
      {orders.length > 0 && (
        <TextField
          select
          label="Siparişe bağla (isteğe bağlı)"
          helperText="Bağlanırsa mal sipariş üzerinden gelir; depoya ikinci mal kabul düşmez."
          value={orders.some(({ id }) => id === draft.orderId) ? draft.orderId : noOrder}
          onChange={({ target }) =>
            change(linkToOrder(latest(), target.value === noOrder ? '' : target.value))
          }
        >
          <MenuItem value={noOrder}>Bağlama</MenuItem>
          {orders.map((order) => (
            <MenuItem key={order.id} value={order.id}>
              {`${order.siparisNo} · ${purchaseStateLabel(order)}`}
            </MenuItem>
          ))}
        </TextField>
      )}
      {!supplier && (
        <TextField
          label="Yeni toptancının adı"
          autoComplete="off"
          value={draft.newSupplier}
          helperText={
            known?.id
              ? `${known.ad} kayıtlı; fatura onun carisine yazılır.`
              : draft.taxNumber && `Vergi no: ${draft.taxNumber}`
          }
          onChange={({ target }) => change({ newSupplier: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
      )}
      <div className={styles.pair}>
        <TextField
          label="Fatura no"
          autoComplete="off"
          value={draft.number}
          onChange={({ target }) => change({ number: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'characters', maxLength: 60 } }}
        />
        <Button
          aria-label={`Fatura tarihi: ${formatDateLong(draft.date)}`}
          startIcon={<IconCalendar />}
          onClick={pickInvoiceDate}
        >
          {formatDateLong(draft.date)}
        </Button>
      </div>
      {duplicate && (
        <p className={styles.warning} role="alert">
          {duplicateInvoiceMessage(duplicate)}
        </p>
      )}
    </>
  );
}
