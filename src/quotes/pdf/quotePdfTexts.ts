import { formatDateDdMmYyyy, formatTimeHm } from '#/kit/text/dates';
import { type CustomerRecord, customerDisplayName, customerNameForDocuments } from '#/model/customer';
import { type CustomerApproval, isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { isOwnersLabel, printedAuthor } from '#/model/rights';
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

/** Nobody's signature stands under what somebody else wrote: a new version stays with its seller, whoever makes it. */
export function mayPrintMakerSignature(quote: QuoteRecord, business: UserRecord): boolean {
  const maker = quote.yapan.trim();
  if (business.isletme) {
    const { hazirlayanUid: uid, revizyon } = quote;
    if (revizyon === 0) return uid !== '';
    // The owner may have another name by now, but his mark is nobody else's.
    return uid === business.id ? isOwnersLabel(maker) : business.ekip[uid]?.ad.trim() === maker;
  }
  const businessName = businessDisplayName(business).trim();
  return maker === '' || maker === businessName || maker === business.yetkiliAdi.trim();
}

export const linkSignatureCaption = ({ imza, tarih }: CustomerApproval) =>
  `Bağlantıdan ${imza ? 'imzalandı' : 'onaylandı'} · ${formatDateDdMmYyyy(tarih)} ${formatTimeHm(tarih)}`;

export function quoteCustomerName(quote: QuoteRecord, customer: CustomerRecord | undefined): string {
  const name = customerNameForDocuments(customer?.ad ?? quote.musteriAd, customer?.isletme ?? false);
  return name || (customer ? customerDisplayName(customer) : quote.musteriAd);
}
