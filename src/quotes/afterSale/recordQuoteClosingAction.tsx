import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { pickDate } from '#/kit/dialogs/pickDate';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { momentAt } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { amountFieldText, enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { isRetailSale, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { usualVat } from '#/model/quoteBalance';
import { daysToInvoiceDeadline } from '#/model/quoteLists';
import { vatChoiceOf } from '#/model/user';
import {
  closingOf,
  invoiceDeadlineHint,
  invoiceKinds,
  otherInvoiceMeanwhile,
  type QuoteClosing,
  quoteClosingFields,
} from '#/quotes/afterSale/quoteClosing';
import IconCalendar from '~icons/ic/outline-calendar-month';
import styles from './recordQuoteClosingAction.module.css';

/** "Kapanış": what came on top of the quote, and the invoice. */
export async function recordQuoteClosingAction(
  repository: DataRepository,
  quote: QuoteRecord,
): Promise<void> {
  const closing = await openDialog(ClosingDialog, { quote });
  if (!closing) return;
  const entry = { opened: closingOf(quote), closing };
  const latest = await asItStands(
    quoteAsOfNow(repository, quote.id),
    (sale) => saleIsOver(sale) ?? otherInvoiceMeanwhile(sale, entry),
  );
  if (!latest) return;
  const update = quoteClosingFields(latest, entry, repository.actorName, new Date());
  if (Object.keys(update).length > 0) {
    trackPendingWrite([{ path: repository.path('teklifler', quote.id), update }], 'Kapanış');
  }
  showSnackMessage('Kapanış kaydedildi.');
}

const saleIsOver = ({ durum }: QuoteRecord) => (durum === 'kabul' ? null : 'Bu satış bu arada iptal edildi.');

interface ClosingDialogProps {
  quote: QuoteRecord;
  close: (closing?: QuoteClosing) => void;
}

function ClosingDialog({ quote, close }: ClosingDialogProps) {
  const [difference, setDifference] = useState(amountFieldText(quote.farkTutar));
  const [note, setNote] = useState(quote.farkNotu);
  const [invoiceNumber, setInvoiceNumber] = useState(quote.faturaNo);
  const [invoiceKind, setInvoiceKind] = useState(quote.faturaTuru || invoiceKinds[0]);
  const now = useNow();
  const [chosenDate, setInvoiceDate] = useState(quote.faturaTarihi);
  const invoiceDate = chosenDate ?? now;
  const [vat, setVat] = useState(amountFieldText(quote.faturaNo.trim() ? quote.faturaKdv : usualVat(quote)));
  // What was added once can be taken off again, whatever the firm has chosen since.
  const addsVat = vatChoiceOf(quote, useBusiness()) === 'haric' || quote.faturaKdv > 0;
  const save = () =>
    close({
      difference: enteredAmount(difference),
      note,
      invoiceNumber,
      invoiceKind,
      invoiceDate: chosenDate,
      invoiceVat: addsVat ? enteredAmount(vat) : 0,
    });

  async function pickInvoiceDate() {
    const chosen = await pickDate({ first: momentAt(2020, 1), initial: invoiceDate, last: now });
    if (chosen) setInvoiceDate(chosen);
  }

  return (
    <FormDialog title="Kapanış" width={470} onSubmit={save} submitLabel="Kaydet" onCancel={() => close()}>
      <DialogColumn>
        <p className={styles.quote}>
          Teklif {formatLira(quoteNetTotal(quote))} · hazırlayan {quote.yapan || '-'}
        </p>
        {/* Over the counter nothing more than the goods is sold. */}
        {!isRetailSale(quote) && (
          <>
            <MoneyField
              label="Satışçıya yazılacak fark"
              fullWidth
              value={difference}
              onChange={setDifference}
              helperText={roundingHint(difference) ? undefined : 'Yapılan iş tekliften fazla çıktıysa'}
            />
            <TextField
              label="Neden (ör. fazladan malzeme, ek işçilik)"
              fullWidth
              value={note}
              onChange={({ target }) => setNote(target.value)}
              slotProps={{ htmlInput: { autoCapitalize: 'sentences' }, inputLabel: { shrink: true } }}
            />
          </>
        )}
        <TextField
          label="Fatura no (kesildiyse)"
          fullWidth
          autoComplete="off"
          value={invoiceNumber}
          onChange={({ target }) => setInvoiceNumber(target.value)}
          helperText={invoiceDeadlineHint(daysToInvoiceDeadline(quote, now))}
        />
        {invoiceNumber.trim() && (
          <Button
            className={styles.day}
            color="inherit"
            startIcon={<IconCalendar />}
            onClick={pickInvoiceDate}
          >
            Fatura tarihi {formatDateLong(invoiceDate)}
          </Button>
        )}
        {addsVat && invoiceNumber.trim() && (
          <MoneyField
            label="Faturadaki KDV"
            fullWidth
            value={vat}
            onChange={setVat}
            helperText={
              roundingHint(vat) ? undefined : 'Müşterinin borcuna eklenir; "Borç yaz" ile eklediysen boşalt.'
            }
          />
        )}
        <SingleChoice
          label="Fatura türü"
          options={invoiceKinds}
          value={invoiceKind}
          onChosen={setInvoiceKind}
        />
      </DialogColumn>
    </FormDialog>
  );
}
