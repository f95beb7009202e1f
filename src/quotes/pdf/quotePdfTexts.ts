import { formatDateDdMmYyyy, formatTimeHm } from '#/kit/text/dates';
import { type CustomerRecord, customerDisplayName, customerNameForDocuments } from '#/model/customer';
import { isSellersOwnVersion } from '#/model/isSellersOwnVersion';
import { type CustomerApproval, isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { printedAuthor } from '#/model/rights';
import { businessDisplayName, type UserRecord } from '#/model/user';

export const quoteDocumentTitle = (quote: Pick<QuoteRecord, 'tur'>) =>
  isRetailSale(quote) ? 'Satış belgesi' : 'Fiyat teklifi';

export const quotePdfFileName = (quote: QuoteRecord) =>
  `${isRetailSale(quote) ? 'satis' : 'teklif'}-${quoteNumberLabel(quote)}.pdf`;

const quoteMakerName = ({ yapan }: QuoteRecord, business: UserRecord) =>
  printedAuthor(yapan, business) || businessDisplayName(business);

/** Over the two signatures: the customer's and the maker's. */
export function quoteSignatureLabels(quote: QuoteRecord, business: UserRecord): [string, string] {
  const maker = quoteMakerName(quote, business);
  return isRetailSale(quote)
    ? ['Teslim alan', `Satışı yapan · ${maker}`]
    : ['Onaylayan (müşteri)', `Teklifi veren · ${maker}`];
}

export function mayPrintMakerSignature(quote: QuoteRecord, business: UserRecord): boolean {
  if (business.isletme) return isSellersOwnVersion(quote, business);
  const maker = quote.yapan.trim();
  const businessName = businessDisplayName(business).trim();
  return maker === '' || maker === businessName || maker === business.yetkiliAdi.trim();
}

export const linkSignatureCaption = ({ imza, tarih }: CustomerApproval) =>
  `Bağlantıdan ${imza ? 'imzalandı' : 'onaylandı'} · ${formatDateDdMmYyyy(tarih)} ${formatTimeHm(tarih)}`;

export function quoteCustomerName(quote: QuoteRecord, customer: CustomerRecord | undefined): string {
  const name = customerNameForDocuments(customer?.ad ?? quote.musteriAd, customer?.isletme ?? false);
  return name || (customer ? customerDisplayName(customer) : quote.musteriAd);
}
