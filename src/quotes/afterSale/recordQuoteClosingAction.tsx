import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { debtEntryPage } from '#/jobs/pages';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { amountFieldText, enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import { isRetailSale, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { daysToInvoiceDeadline } from '#/model/quoteLists';
import {
  closingOf,
  invoiceDeadlineHint,
  invoiceKinds,
  type QuoteClosing,
  quoteClosingFields,
} from '#/quotes/afterSale/quoteClosing';
import { vatDebtWithInvoice } from '#/quotes/afterSale/vatDebt';
import styles from './recordQuoteClosingAction.module.css';

/** "Kapanış": what came on top of the quote, and the invoice. */
export async function recordQuoteClosingAction(session: SessionState, quote: QuoteRecord): Promise<void> {
  const { repository } = session;
  const closing = await openDialog(ClosingDialog, { quote });
  const latest = closing && (await asItStands(quoteAsOfNow(repository, quote.id), saleIsOver));
  if (!latest) return;
  const entry = { opened: closingOf(quote), closing };
  const update = quoteClosingFields(latest, entry, repository.actorName, new Date());
  if (Object.keys(update).length > 0) {
    trackPendingWrite([{ path: repository.path('teklifler', quote.id), update }], 'Kapanış');
  }
  showSnackMessage('Kapanış kaydedildi.');
  const prepared = vatDebtWithInvoice(latest, update.faturaNo, repository.business, new Date());
  const customer = prepared && (await customerOf(session, latest.musteriId));
  if (customer) void pushScreen(debtEntryPage, { customer, prepared });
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
  const save = () => close({ difference: enteredAmount(difference), note, invoiceNumber, invoiceKind });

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
          helperText={invoiceDeadlineHint(daysToInvoiceDeadline(quote, new Date()))}
        />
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
