import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser, type UserRecord, vatChoiceOf } from '#/model/user';

/** What a business may write into its sales contract, in the order in which it is offered. */
export const contractPlaceholders = [
  '{MÜŞTERİ}',
  '{TARİH}',
  '{TOPLAM}',
  '{FİRMA}',
  '{SATIŞÇI}',
  '{TEKLİF NO}',
] as const;

/** A text that speaks of VAT itself knows what its total means: many write "{TOPLAM} + KDV". */
const speaksOfVat = (text: string) => /k\.?d\.?v|katma\s+değer/i.test(text);

/** The contract text of the business, filled in for one sale. A misspelt placeholder stays as typed. */
export function fillContractTemplate(
  business: UserRecord,
  quote: QuoteRecord,
  sellerName: string,
  signedAt: Date,
): string {
  const template = business.sozlesmeMetni;
  const addsVat = vatChoiceOf(quote, business) === 'haric' && !speaksOfVat(template);
  const values: Record<(typeof contractPlaceholders)[number], string> = {
    '{MÜŞTERİ}': quote.musteriAd,
    '{TARİH}': formatDateDdMmYyyy(signedAt),
    '{TOPLAM}': `${formatTl(quoteNetTotal(quote))}${addsVat ? ' + KDV' : ''}`,
    '{FİRMA}': businessDisplayName(business),
    '{SATIŞÇI}': sellerName,
    '{TEKLİF NO}': quoteNumberLabel(quote),
  };
  // One pass: a customer who is called {TOPLAM} keeps his name.
  return template.replace(/\{[^{}]*\}/g, (name) => values[name as keyof typeof values] ?? name);
}

/** Who signs for the firm. */
export const contractSellerName = (person: UserRecord, business: UserRecord) =>
  (!isEmployeeUser(person) && business.yetkiliAdi.trim()) || currentActorName(person, business);
