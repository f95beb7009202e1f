import type { SessionState } from '#/account/SessionState';
import { customerAsOfNow } from '#/data/customerQueries';
import { reportPdfFailure, sharePdf } from '#/kit/pdf/sendPdf';
import { findCustomerById } from '#/model/customer';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';
import { buildContractMailText } from '#/quotes/salesContract/contractTexts';

interface SignedQuote {
  quote: QuoteRecord;
  record: QuoteSignatureRecord;
  /** False once the person has gone on: nothing opens over what he does now. */
  isWanted?: () => boolean;
  failure?: string;
}

/** Hands the signed contract to the customer. Never fails itself: it says what went wrong. */
export async function sendSalesContract(
  { customers, repository }: SessionState,
  { quote, record, isWanted = () => true, failure }: SignedQuote,
): Promise<void> {
  const { business } = repository;
  // A new phone has the list only after a while.
  const customer =
    findCustomerById(customers.value ?? [], quote.musteriId) ??
    (await customerAsOfNow(repository, quote.musteriId));
  const isCompany = customer?.isletme ?? false;
  try {
    const { buildSalesContractPdf } = await import('#/quotes/salesContract/buildSalesContractPdf');
    const pdf = await buildSalesContractPdf({ quote, record, business, customerIsCompany: isCompany });
    if (!isWanted()) return;
    const message = buildContractMailText({ quote, business, isCompany }, record.tarih);
    await sharePdf(pdf, `sozlesme-${quoteNumberLabel(quote)}.pdf`, message);
  } catch (error) {
    reportPdfFailure(error, failure);
  }
}

/** It is signed and stored all the same. */
export const signedButNotSent =
  'Sözleşme imzalandı ama gönderilemedi. Teklif ekranından "PDF gönder" ile yeniden dene.';
