import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';

export interface SoughtQuoteNumber {
  no: number;
  /** As offers show it: "T-0411", "T-0411-R1". */
  label: string;
  /** Typed with its T, it can't be a part of a phone number. */
  isNamed: boolean;
}

const withLetter = /^t[\s-]*(\d{1,6})(?:[\s-]*r(\d{1,2}))?$/i;
const digitsAlone = /^\d{3,6}$/;

/** "T-7500", "t7500", "t 411", "T-0411-R1" and "7500" mean an offer; undefined for anything else. */
export function soughtQuoteNumber(query: string): SoughtQuoteNumber | undefined {
  const typed = query.trim();
  const named = withLetter.exec(typed);
  const no = Number(named?.[1] ?? digitsAlone.exec(typed)?.[0] ?? 0);
  if (no < 1) return undefined;
  return { no, label: quoteNumberLabel({ no, revizyon: Number(named?.[2] ?? 0) }), isNamed: named !== null };
}

/** The offer itself, or one of its revisions. */
export const hasSoughtNumber = (one: QuoteRecord, { label }: SoughtQuoteNumber) =>
  `${quoteNumberLabel(one)}-`.startsWith(`${label}-`);
