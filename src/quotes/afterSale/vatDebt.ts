import { jobAsOfNow } from '#/data/jobQueries';
import type { DataRepository } from '#/data/repository';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { type JobRecord, job, jobBalanceDue } from '#/model/job';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { type UserRecord, vatChoiceOf } from '#/model/user';

const vatDebtId = (sale: QuoteRecord) => `kdv_${sale.id}`;

/**
 * The VAT of a sale whose prices hold none, ready for the debt form: with an invoice the customer owes it. At the usual
 * rate; rates and withholding differ, so whoever has the invoice before him decides.
 */
export function vatDebtWithInvoice(
  sale: QuoteRecord,
  invoiceNumber: unknown,
  business: UserRecord,
  now: Date,
): JobRecord | undefined {
  const isFirstInvoice = Boolean(invoiceNumber) && !sale.faturaNo.trim();
  if (!isFirstInvoice || vatChoiceOf(sale, business) !== 'haric') return undefined;
  return {
    ...job.read(vatDebtId(sale), {}, now),
    musteriId: sale.musteriId,
    not: `KDV · ${quoteNumberLabel(sale)}`,
    iscilik: roundAwayFromZero(quoteNetTotal(sale) * 0.2),
    cari: true,
  };
}

/** It stands on an invoice, so it doesn't go with its sale. */
export async function openVatDebtNote(repository: DataRepository, sale: QuoteRecord): Promise<string> {
  const debt = sale.durum === 'kabul' ? await jobAsOfNow(repository, vatDebtId(sale)) : null;
  return debt && jobBalanceDue(debt) > 0 ? 'KDV borcu kalır; onu ayrıca iptal et.' : '';
}
