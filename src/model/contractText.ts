import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser, type UserRecord } from '#/model/user';

/** What a business may write into its sales contract, in the order in which it is offered. */
export const contractPlaceholders = [
  '{MÜŞTERİ}',
  '{TARİH}',
  '{TOPLAM}',
  '{FİRMA}',
  '{SATIŞÇI}',
  '{TEKLİF NO}',
] as const;

/** The contract text of the business, filled in for one sale. A misspelt placeholder stays as typed. */
export function fillContractTemplate(
  business: UserRecord,
  quote: QuoteRecord,
  sellerName: string,
  signedAt: Date,
): string {
  const values: Record<(typeof contractPlaceholders)[number], string> = {
    '{MÜŞTERİ}': quote.musteriAd,
    '{TARİH}': formatDateDdMmYyyy(signedAt),
    '{TOPLAM}': formatTl(quoteNetTotal(quote)),
    '{FİRMA}': businessDisplayName(business),
    '{SATIŞÇI}': sellerName,
    '{TEKLİF NO}': quoteNumberLabel(quote),
  };
  // One pass: a customer who is called {TOPLAM} keeps his name.
  return business.sozlesmeMetni.replace(/\{[^{}]*\}/g, (name) => values[name as keyof typeof values] ?? name);
}

/** Who signs for the firm. */
export const contractSellerName = (person: UserRecord, business: UserRecord) =>
  (!isEmployeeUser(person) && business.yetkiliAdi.trim()) || currentActorName(person, business);
