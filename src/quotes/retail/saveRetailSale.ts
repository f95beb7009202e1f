import { filter, firstValueFrom } from 'rxjs';
import { recordRetailSalePayment } from '#/cash/payment/recordQuoteOutcome';
import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { watchQuote } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { saveLastNumber } from '#/data/saveLastNumber';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';
import type { CustomerRecord } from '#/model/customer';
import type { LineItem } from '#/model/lineItem';
import { isDiscountCleared, type QuoteRecord, quoteChanges, quoteToMap } from '#/model/quote';
import { newQuoteNumber } from '#/quotes/newQuoteNumber';
import { quotePage } from '#/quotes/pages';
import {
  newRetailSale,
  rebuildEditedSale,
  retailSaleProblem,
  saleApproval,
} from '#/quotes/retail/retailSale';

interface RetailSaleForm {
  customer: CustomerRecord;
  lines: readonly LineItem[];
  /** The recorded sale that is changed. One that was made already is changed by the server alone. */
  sale?: QuoteRecord;
  page: PageHandle<void>;
}

/** "Satışı kaydet": gives what is still missing, or closes the form once the sale has been looked at. */
export async function saveRetailSale(
  repository: DataRepository,
  { customer, lines, sale, page }: RetailSaleForm,
): Promise<string | null> {
  const problem = retailSaleProblem(lines, sale?.indirim ?? 0);
  if (problem) return problem;
  const written = sale
    ? changeSale(repository, sale, lines)
    : await addSale(repository, customer, lines, page);
  if (!written) return null;
  const judged = await whenJudged(repository, written);
  if (!page.isOpen()) return null;
  if (!isDiscountCleared(judged)) {
    page.close();
    showSnackMessage(refusalText(judged));
    return null;
  }
  const isPaid = await recordRetailSalePayment(repository, judged);
  if (!page.isOpen()) return null;
  // Another page may have been opened over the form meanwhile: that one stays.
  page.close();
  if (!sale) void pushScreen(quotePage, { quoteId: judged.id });
  if (!isPaid) showSnackMessage('Satış kaydedildi, ödeme alınmadı. "Satış oldu" deyince alınır.');
  return null;
}

async function addSale(
  repository: DataRepository,
  customer: CustomerRecord,
  lines: readonly LineItem[],
  page: PageHandle<void>,
): Promise<QuoteRecord | undefined> {
  const { person, business } = repository;
  const no = await newQuoteNumber(repository);
  if (!page.isOpen()) return undefined;
  const sale = newRetailSale({ person, business, customer, lines, id: newId(), no, now: new Date() });
  trackPendingWrite([{ path: repository.path('teklifler', sale.id), set: quoteToMap(sale) }], 'Teklif');
  if (!business.isletme && no > business.sonTeklifNo) saveLastNumber(repository, { sonTeklifNo: no });
  return sale;
}

function changeSale(repository: DataRepository, sale: QuoteRecord, lines: readonly LineItem[]): QuoteRecord {
  const now = new Date();
  const changed = rebuildEditedSale(sale, lines, repository, now);
  const update = { ...quoteChanges(sale, changed), ...saleApproval(repository, now) };
  trackPendingWrite([{ path: repository.path('teklifler', sale.id), update }], 'Teklif');
  return changed;
}

/** A new sale at list prices is cleared by the server within moments; for the others somebody has to decide. */
async function whenJudged(repository: DataRepository, sale: QuoteRecord): Promise<QuoteRecord> {
  if (sale.onay !== 'bekliyor' || sale.onaylayanUid) return sale;
  const judged = watchQuote(repository, sale.id).pipe(
    filter((one): one is QuoteRecord => one !== null && one.onay !== 'bekliyor'),
  );
  return within(10, firstValueFrom(judged)).catch(() => sale);
}

function refusalText({ onay, onayNotu }: QuoteRecord): string {
  if (onay === 'reddedildi') return `Satış onaylanmadı${onayNotu ? `: ${onayNotu}` : '.'}`;
  return 'Satış onaya gitti. Onaylanınca Teklifler\'den açıp "Satış oldu" de; ödeme alınır, depoya düşer.';
}
