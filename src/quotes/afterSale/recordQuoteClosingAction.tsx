import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { MoneyField } from '#/kit/controls/MoneyField';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { amountFieldText, enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { daysToInvoiceDeadline } from '#/model/quoteLists';
import {
  invoiceDeadlineHint,
  invoiceKinds,
  type QuoteClosing,
  quoteClosingFields,
} from '#/quotes/afterSale/quoteClosing';
import styles from './recordQuoteClosingAction.module.css';

/** "Kapanış": what came on top of the quote, and the invoice. */
export async function recordQuoteClosingAction(
  repository: DataRepository,
  quote: QuoteRecord,
): Promise<void> {
  const closing = await openDialog(ClosingDialog, { quote });
  if (!closing) return;
  const fields = quoteClosingFields(quote, closing, repository.actorName, new Date());
  trackPendingWrite([{ path: repository.path('teklifler', quote.id), update: fields }], 'Kapanış');
  showSnackMessage('Kapanış kaydedildi.');
}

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
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <TextField
          label="Fatura no (kesildiyse)"
          fullWidth
          autoComplete="off"
          value={invoiceNumber}
          onChange={({ target }) => setInvoiceNumber(target.value)}
          helperText={invoiceDeadlineHint(daysToInvoiceDeadline(quote, new Date()))}
        />
        <ChoiceChipGroup
          label="Fatura türü"
          options={invoiceKinds}
          selected={new Set([invoiceKind])}
          keepOneSelected
          onChanged={([kind = '']) => setInvoiceKind(kind)}
        />
      </DialogColumn>
    </FormDialog>
  );
}
