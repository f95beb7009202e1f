import { isRetailSale, type QuoteRecord } from '#/model/quote';
import { computeUserRights } from '#/model/rights';
import { type Actor, isEmployeeUser } from '#/model/user';

export const isUnpaidDraft = ({ durum, odenen }: Pick<QuoteRecord, 'durum' | 'odenen'>) =>
  durum === 'taslak' && odenen === 0;

/** How this person may end the quote: a draft is thrown away, everything else stays on record. */
export function quoteEnding(quote: QuoteRecord, { person, business }: Actor): 'sil' | 'iptal' | null {
  if (!isEmployeeUser(person) && isUnpaidDraft(quote) && quote.onay !== 'bekliyor') return 'sil';
  // Who approves quotes also cancels them.
  if (!computeUserRights(person, business).approvesQuotes) return null;
  return quote.durum === 'iptal' || quote.durum === 'revize' ? null : 'iptal';
}

export function quoteEndingTexts(quote: QuoteRecord, ending: 'sil' | 'iptal') {
  const what = isRetailSale(quote) ? 'Satışı' : 'Teklifi';
  if (ending === 'sil')
    return { label: `${what} sil`, detail: 'Müşteriye gitmemiş taslak kalıcı olarak silinir.' };
  const beginning =
    quote.durum === 'taslak' ? 'Müşteriye gitmez, işlem kapanır.' : 'İşlem kapanır, kayıt saklanır.';
  return { label: `${what} iptal et`, detail: `${beginning} Geri alınamaz; sebebi sorulur.` };
}

export const quoteMenuFootnote = ({ durum, onay }: QuoteRecord) =>
  durum === 'taslak' && onay === 'bekliyor'
    ? 'Onay bekleyen teklif silinmez. Silme yalnız onaya gitmemiş taslakta.'
    : undefined;
