import type { SessionState } from '#/account/SessionState';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { soon } from '#/data/soon';
import { askReason } from '#/kit/dialogs/askReason';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { type QuoteRecord, quoteGrossTotal, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { approvalReasonsText } from '#/model/quoteApproval';
import {
  missingCostText,
  type QuoteCosts,
  quoteMaterialCost,
  quoteMissingCostLines,
} from '#/model/quoteMaterialCost';
import { ApproveQuoteDialog } from '#/quotes/approval/ApproveQuoteDialog';
import {
  type ApprovalDecision,
  approvalFields,
  needsApproverDecision,
} from '#/quotes/approval/approvalRules';
import { profitText } from '#/quotes/profitText';

const decidedMeanwhile = 'bu teklife bu arada karar verilmiş ya da teklif değişmiş';

/**
 * Writes what was decided about a waiting quote, once: while the question stood open somebody else may have
 * answered it, or the quote may have changed. True when it was written.
 */
async function writeQuoteApproval(
  repository: DataRepository,
  quote: QuoteRecord,
  decision: Omit<ApprovalDecision, 'by' | 'uid'>,
): Promise<boolean> {
  const latest = await asItStands(
    quoteAsOfNow(repository, quote.id),
    (one) =>
      !needsApproverDecision(one, repository) ||
      ((quoteGrossTotal(one) !== quoteGrossTotal(quote) || one.indirim !== quote.indirim) &&
        'Teklif bu arada değişti; son hâline bakıp yeniden karar ver.'),
    'Bu teklife bu arada karar verilmiş; kararın yazılmadı.',
  );
  if (!latest) return false;
  const by = { by: repository.actorName, uid: repository.person.id };
  const fields = approvalFields(latest, { ...decision, ...by }, new Date());
  trackPendingWrite(
    [{ path: repository.path('teklifler', quote.id), update: fields }],
    'Onay kararı',
    decidedMeanwhile,
  );
  return true;
}

/** "Onayla" on the quote's page: the approver may change the discount. */
export async function approveQuoteWithDiscount(
  repository: DataRepository,
  quote: QuoteRecord,
): Promise<void> {
  const discount = await openDialog(ApproveQuoteDialog, { quote });
  if (discount === undefined) return;
  if (await writeQuoteApproval(repository, quote, { onay: 'onaylandi', discount })) {
    showSnackMessage('Teklif onaylandı; hazırlayana haber gitti.');
  }
}

/** "Onayla" on a list: as the quote stands. */
export async function quickApproveQuote(
  { repository, activeStockCards, labourPrices }: SessionState,
  quote: QuoteRecord,
  costs: QuoteCosts,
): Promise<void> {
  const [stockCards, labourList] = await Promise.all([soon(activeStockCards), soon(labourPrices)]);
  const reasons = approvalReasonsText(quote, { business: repository.business, stockCards, labourList });
  const total = quoteNetTotal(quote);
  const discount = quote.indirim > 0 ? `${formatLira(quote.indirim)} indirimli` : '';
  const cost = quoteMaterialCost(quote, costs);
  const number = quoteNumberLabel(quote);
  const approves = await confirmAction({
    title: 'Teklif onaylansın mı?',
    text: [
      `${number} · ${quote.musteriAd || 'Müşteri'}`,
      joinNonBlankWithDot([`Müşteriye gidecek tutar ${formatLira(total)}`, discount, reasons]),
      cost >= 1 ? `Kâr ${profitText(total, cost)}` : '',
      cost >= 1 ? missingCostText(quoteMissingCostLines(quote, costs)) : '',
      'Onaylayınca hazırlayana haber gider; geri alınamaz.',
    ]
      .filter(isNotBlank)
      .join('\n'),
    yes: 'Onayla',
    destructive: false,
  });
  if (approves && (await writeQuoteApproval(repository, quote, { onay: 'onaylandi' }))) {
    showSnackMessage(`${number} onaylandı; hazırlayana haber gidiyor.`);
  }
}

/** "Geri gönder": the preparer corrects it and asks again. */
export async function sendQuoteBack(repository: DataRepository, quote: QuoteRecord): Promise<void> {
  const preparer = quote.yapan.trim() || 'Hazırlayan';
  const answer = await askReason({
    title: 'Teklif geri gönderilsin mi?',
    text: `${preparer} sebebi görür; düzeltip yeniden onaya gönderir.`,
    yes: 'Geri gönder',
    placeholder: 'Ör. Bu fiyata yapamayız, işçiliği yeniden hesapla.',
  });
  if (answer && (await writeQuoteApproval(repository, quote, { onay: 'reddedildi', note: answer.reason }))) {
    showSnackMessage(`Teklif geri gönderildi; ${preparer} düzeltip yeniden onaya gönderebilir.`);
  }
}
