import { useState } from 'react';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { MoneyField } from '#/kit/controls/MoneyField';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { amountFieldText, enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import { missingCostText, quoteMaterialCost, quoteMissingCostLines } from '#/model/quoteMaterialCost';
import { discountDecision } from '#/quotes/approval/discountDecision';
import { QuoteMarginNotice } from '#/quotes/lines/QuoteMarginNotice';
import { profitColor, profitText } from '#/quotes/profitText';
import { useCostsOfQuote } from '#/quotes/useQuoteCosts';

interface ApproveQuoteDialogProps {
  quote: QuoteRecord;
  /** With the discount that was approved. */
  close: (discount?: number) => void;
}

export function ApproveQuoteDialog({ quote, close }: ApproveQuoteDialogProps) {
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  const costs = useCostsOfQuote(quote.id);
  const cost = quoteMaterialCost(quote, costs);
  const missing = quoteMissingCostLines(quote, costs);
  const [typed, setTyped] = useState(amountFieldText(quote.indirim));
  const discount = enteredAmount(typed);
  const { subtotal, payable, share, problem } = discountDecision(quote, discount, viewer);

  return (
    <FormDialog
      title="Teklif onaylansın mı?"
      submitLabel="Onayla"
      canSubmit={problem === null && costs.areKnown}
      onSubmit={() => close(discount)}
      onCancel={() => close()}
    >
      <DialogColumn>
        <span>Ara toplam {formatLira(subtotal)}</span>
        <MoneyField
          label="İndirim"
          fullWidth
          value={typed}
          onChange={setTyped}
          error={problem !== null}
          helperText={problem ?? (roundingHint(typed) ? undefined : share)}
        />
        <b>Müşteriye gidecek tutar {formatLira(payable)}</b>
        {cost > 0 && (
          <span style={{ color: profitColor(payable, cost, missing) }}>
            Kâr {profitText(payable, cost)}
            {missing > 0 && <br />}
            {missingCostText(missing)}
          </span>
        )}
        {!costs.seesCosts && (
          <QuoteMarginNotice
            quoteId={quote.id}
            amount={payable}
            lossText="Bu indirimle teklif alış fiyatının altına iner."
          />
        )}
      </DialogColumn>
    </FormDialog>
  );
}
