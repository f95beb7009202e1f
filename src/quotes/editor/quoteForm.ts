import { daysBetween } from '#/kit/text/calendar';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import type { CustomerRecord } from '#/model/customer';
import type { LabourLine } from '#/model/labourLine';
import type { LineItem } from '#/model/lineItem';
import { type QuoteRecord, quoteValidDays } from '#/model/quote';
import type { QuoteDraft } from '#/model/quoteFigures';

/** What the editor's fields hold; amounts as they were typed. */
export interface QuoteForm {
  musteriAd: string;
  aciklama: string;
  cihazId: string | null;
  malzemeler: LineItem[];
  iscilikKalemleri: LabourLine[];
  /** The single amount of accounts without a team. */
  iscilik: string;
  indirim: string;
  /** Days until the customer is asked for an answer; null when nobody asks. */
  followUpDays: number | null;
  gecerlilikGun: number;
  isyeriDisi: boolean;
  not: string;
}

export function newQuoteForm({ ad }: Pick<CustomerRecord, 'ad'>): QuoteForm {
  return {
    musteriAd: ad,
    aciklama: '',
    cihazId: null,
    malzemeler: [],
    iscilikKalemleri: [],
    iscilik: '',
    indirim: '',
    followUpDays: 3,
    gecerlilikGun: 15,
    isyeriDisi: false,
    not: '',
  };
}

export function formOfQuote(
  quote: QuoteRecord,
  customer: Pick<CustomerRecord, 'ad'>,
  isRevision: boolean,
): QuoteForm {
  const { aciklama, cihazId, malzemeler, isyeriDisi, not } = quote;
  return {
    musteriAd: customer.ad,
    aciklama,
    cihazId,
    malzemeler,
    iscilikKalemleri: labourLinesOf(quote),
    iscilik: amountFieldText(quote.iscilik),
    indirim: amountFieldText(quote.indirim),
    followUpDays: isRevision ? 3 : followUpDaysOf(quote),
    gecerlilikGun: isRevision ? quoteValidDays(quote) : quote.gecerlilikGun,
    isyeriDisi,
    not,
  };
}

/** Older quotes hold their labour as one amount. */
function labourLinesOf({ iscilikKalemleri, iscilik }: QuoteRecord): LabourLine[] {
  if (iscilikKalemleri.length > 0 || iscilik <= 0) return iscilikKalemleri;
  return [{ kalemId: '', ad: 'İşçilik', birim: 'iş', adet: 1, birimFiyat: iscilik }];
}

export const followUpDaysOf = ({ tarih, kararTarihi }: Pick<QuoteRecord, 'tarih' | 'kararTarihi'>) =>
  kararTarihi && daysBetween(kararTarihi, tarih);

/** The name alone is no reason to hold anybody back: it belongs to the customer. */
export function isSameQuoteForm(a: QuoteForm, b: QuoteForm): boolean {
  const said = ({ musteriAd, ...rest }: QuoteForm) => JSON.stringify(rest);
  return a === b || said(a) === said(b);
}

export const draftOf = ({ malzemeler, iscilikKalemleri, iscilik, indirim }: QuoteForm): QuoteDraft => ({
  malzemeler,
  iscilikKalemleri,
  iscilik: enteredAmount(iscilik),
  indirim: enteredAmount(indirim),
});
