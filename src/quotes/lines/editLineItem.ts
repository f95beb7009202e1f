import { openDialog } from '#/kit/pages/pageStack';
import type { CustomerDeviceRecord } from '#/model/device';
import type { LineItem } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import type { UserRecord } from '#/model/user';
import { LineItemSheet } from '#/quotes/lines/LineItemSheet';

export interface LineQuestion {
  /** The line to change; without one a new line is written. */
  line?: LineItem | undefined;
  /** Its trade gives the example. */
  device?: CustomerDeviceRecord | undefined;
  /** On a quote the cost, the profit and earlier prices are shown; a job only uses the goods. */
  isQuote: boolean;
  /** Whether prices hold VAT, where an offer has its own choice. */
  vatChoice?: UserRecord['fiyatKdv'];
  /** For the prices that were asked before. */
  quotes?: readonly QuoteRecord[];
}

/** Asks for goods, from the stock or typed by hand. */
export const editLineItem = (question: LineQuestion): Promise<LineItem | undefined> =>
  openDialog(LineItemSheet, question);
