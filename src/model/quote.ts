import { daysBetween } from '#/kit/text/calendar';
import { clamp } from '#/kit/text/clamp';
import type { CancellationInfo } from '#/model/cancellation';
import { labourLine } from '#/model/labourLine';
import { type LineItem, lineItem, linesTotal } from '#/model/lineItem';
import { quoteSignature } from '#/model/quoteSignature';
import {
  date,
  dateOrNow,
  Field,
  isMap,
  listOf,
  mapOf,
  oneOf,
  part,
  type RecordOf,
  record,
  text,
  textOrNull,
  truth,
  typedText,
  whole,
  wholeOr,
} from '#/model/record';
import { refundFields } from '#/model/refund';
import { type Fields, serverTime } from '#/model/writes';

/** What the editor saves. */
const saved = {
  /** "perakende" is a retail sale. */
  tur: oneOf(['perakende'], '').leftOutWhenEmpty,
  /** Sold at the customer's home, with the right to withdraw. */
  isyeriDisi: truth.leftOutWhenEmpty,
  /** The approver's decision; the customer's answer is `durum`. */
  onay: oneOf(['bekliyor', 'onaylandi', 'revize', 'reddedildi', 'sinirAlti'], ''),
  onayNotu: text,
  onaylayan: text,
  onaylayanUid: text,
  onayTarihi: date,
  hazirlayanUid: text,
  /** 0 until the server has given one. */
  no: whole,
  musteriId: text,
  musteriAd: text,
  cihazId: textOrNull,
  cihazBaslik: text,
  tarih: dateOrNow,
  gecerlilikGun: wholeOr(30),
  aciklama: typedText,
  malzemeler: listOf(lineItem),
  /** The labour that counts; the labour lines only describe it. */
  iscilik: whole,
  iscilikKalemleri: listOf(labourLine).leftOutWhenEmpty,
  indirim: whole,
  /** What the business had chosen when it was written, "yok" for neither: `vatChoiceOf` tells what holds. */
  fiyatKdv: oneOf(['dahil', 'haric', 'yok'], '').leftOutWhenEmpty,
  not: typedText,
  durum: oneOf(['taslak', 'gonderildi', 'kabul', 'ret', 'revize', 'iptal'], 'taslak'),
  randevuId: textOrNull,
  yapan: text,
  /** The day on which the customer is asked for an answer. */
  kararTarihi: date,
  odenen: whole,
  gorusmeId: textOrNull,
  sonucTarihi: date,
  revizyon: whole,
  oncekiId: textOrNull,
  sonrakiId: textOrNull,
};

const stageDates = new Field<Record<string, Date>>((stored, now, document) => {
  const dates = Object.entries(mapOf(date).read(stored, now, document));
  return Object.fromEntries(dates.filter((entry): entry is [string, Date] => entry[1] !== null));
});

export interface CustomerApproval {
  imza: string;
  ad: string;
  tarih: Date;
}
const approval = part({ imza: text, ad: text, tarih: date });
/** An approval without a date, or without name and signature, is none. */
const customerApproval = new Field<CustomerApproval | null>((stored, now, document) => {
  if (!isMap(stored)) return null;
  const { imza, ad, tarih } = approval.read(stored, now, document);
  return tarih && (imza || ad.trim()) ? { imza, ad: ad.trim(), tarih } : null;
});

/** What other operations write into the document; a save of the editor leaves it alone. */
const writtenElsewhere = {
  asamalar: stageDates,
  farkTutar: whole,
  farkNotu: text,
  farkYazan: text,
  farkTarihi: date,
  faturaNo: text,
  faturaTuru: text,
  faturaTarihi: date,
  /** The VAT that the invoice adds to the price: `quoteOwed` says what it means for the customer's debt. */
  faturaKdv: whole,
  /** "tamam" once the depot has handed the goods to the customer. */
  teslim: text,
  teslimTarihi: date,
  sozlesme: quoteSignature.orNull,
  musteriOnay: customerApproval,
  /** What he answered through the link instead, until somebody has dealt with it. */
  musteriCevap: oneOf(['ara', 'ret'], '').leftOutWhenEmpty,
  /** When somebody last opened the chat in which he asks the customer for his answer. */
  soruldu: date,
  iptalSebep: text,
  iptalEden: text,
  iptalTarihi: date,
  ...refundFields,
};

export const quote = record({ ...saved, ...writtenElsewhere });
export type QuoteRecord = RecordOf<typeof quote>;
export type QuoteState = QuoteRecord['durum'];
export type QuoteApprovalState = QuoteRecord['onay'];

const savedQuote = record(saved);
type SavedQuote = Omit<RecordOf<typeof savedQuote>, 'id'>;

/** For a new document. The total is stored for sums on the server; the phone works it out anew. */
export const quoteToMap = (one: SavedQuote): Fields => ({
  ...savedQuote.whole(one),
  toplam: quoteNetTotal(one),
});

/** What an edit changes. Lines, labour and discount go together, for their total has to be right. */
export function quoteChanges(before: SavedQuote, after: SavedQuote): Fields {
  const edited = savedQuote.edited(before, after, ['malzemeler', 'iscilik', 'iscilikKalemleri', 'indirim']);
  return { ...edited, ...('indirim' in edited && { toplam: quoteNetTotal(after) }) };
}

/** "T-0042", its second revision "T-0042-R2". */
export function quoteNumberLabel({ no, revizyon }: Pick<QuoteRecord, 'no' | 'revizyon'>): string {
  if (no < 1) return 'Numara bekliyor';
  const revision = revizyon >= 1 ? `-R${revizyon}` : '';
  return `T-${String(no).padStart(4, '0')}${revision}`;
}

/** The customer agreed, and this visit does the work. */
export const plannedQuoteFields = ({ durum }: Pick<QuoteRecord, 'durum'>, visitId: string): Fields => ({
  durum: 'kabul',
  randevuId: visitId,
  ...(durum !== 'kabul' && { sonucTarihi: serverTime }),
});
export const isSaleOfVisit = (one: QuoteRecord, visitId: string | null) =>
  one.durum === 'kabul' && one.randevuId === visitId;

interface Priced {
  malzemeler: readonly LineItem[];
  iscilik: number;
  indirim: number;
}

export const isRetailSale = (one: Pick<QuoteRecord, 'tur'>) => one.tur === 'perakende';

const quoteMaterialsTotal = (one: Pick<Priced, 'malzemeler'>) => linesTotal(one.malzemeler);
export const quoteGrossTotal = (one: Omit<Priced, 'indirim'>) => one.iscilik + quoteMaterialsTotal(one);

const mostMoney = 2 ** 31;
/** What remains to be paid of a sum after a discount. */
export const afterDiscount = (sum: number, discount: number) => clamp(sum - discount, 0, mostMoney);
export const quoteNetTotal = (one: Priced) => afterDiscount(quoteGrossTotal(one), one.indirim);

export const validDaysChoices: readonly number[] = [7, 15, 30];
const dayLength = 24 * 3_600_000;
export const quoteValidUntil = ({ tarih, gecerlilikGun }: Pick<QuoteRecord, 'tarih' | 'gecerlilikGun'>) =>
  new Date(tarih.getTime() + gecerlilikGun * dayLength);

/** How long its price holds once it goes out. A number that the editor doesn't offer comes from prolonging. */
export const quoteValidDays = ({ gecerlilikGun }: Pick<QuoteRecord, 'gecerlilikGun'>) =>
  validDaysChoices.includes(gecerlilikGun) ? gecerlilikGun : 15;
/** Its price holds anew, from now on. */
export const prolongedQuote = (one: QuoteRecord, now: Date): QuoteRecord => ({
  ...one,
  gecerlilikGun: daysBetween(now, one.tarih) + quoteValidDays(one),
});

export const isQuoteDraftOrSent = ({ durum }: Pick<QuoteRecord, 'durum'>) =>
  durum === 'taslak' || durum === 'gonderildi';
/** He has said yes through the link, and isn't sold to yet. */
export const isSignedByCustomer = (one: QuoteRecord) => isQuoteDraftOrSent(one) && one.musteriOnay !== null;
const movedTexts: Partial<Record<QuoteState, string>> = {
  iptal: 'Bu teklif bu arada iptal edildi.',
  revize: 'Bu teklif bu arada revize edildi; yenisinden randevu ver.',
  ret: 'Müşteri bu teklifi bu arada reddetti.',
};
/** Why a quote isn't sold as it was shown. One that had been refused before may still be. */
export const quoteHasMoved = (latest: Pick<QuoteRecord, 'durum'>, shown: Pick<QuoteRecord, 'durum'>) =>
  latest.durum === shown.durum ? null : (movedTexts[latest.durum] ?? null);

/**
 * The page names a day, so the whole of it counts. A customer who has said no may think better of it, but not once the
 * price holds no longer.
 */
export const hasPriceRunOut = (one: QuoteRecord, now: Date) =>
  (isQuoteDraftOrSent(one) || one.durum === 'ret') &&
  !one.musteriOnay &&
  daysBetween(now, quoteValidUntil(one)) > 0;

/** Only a draft can be decided: what was refused, replaced or cancelled waits for nobody. */
export const isAwaitingApproval = ({ durum, onay }: Pick<QuoteRecord, 'durum' | 'onay'>) =>
  durum === 'taslak' && onay === 'bekliyor';
/** A draft that nobody has approved yet: its customer doesn't know it. */
export const isHeldForApproval = ({ durum, onay }: Pick<QuoteRecord, 'durum' | 'onay'>) =>
  durum === 'taslak' && ['bekliyor', 'revize', 'reddedildi'].includes(onay);
export const isDiscountCleared = ({ onay }: Pick<QuoteRecord, 'onay'>) =>
  onay === 'onaylandi' || onay === 'sinirAlti';

/** An approver who cancels leaves his words in the approval's keys. */
export function quoteCancellation(one: QuoteRecord): CancellationInfo | null {
  if (one.durum !== 'iptal') return null;
  return {
    sebep: one.iptalSebep || one.onayNotu,
    eden: one.iptalEden || one.onaylayan,
    tarih: one.iptalTarihi ?? one.onayTarihi,
  };
}
