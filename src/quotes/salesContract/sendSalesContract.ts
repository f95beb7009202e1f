import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { reportPdfFailure, sharePdf } from '#/kit/pdf/sendPdf';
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
  session: SessionState,
  { quote, record, isWanted = () => true, failure }: SignedQuote,
): Promise<void> {
  const { business } = session.repository;
  const isCompany = (await customerOf(session, quote.musteriId))?.isletme ?? false;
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
