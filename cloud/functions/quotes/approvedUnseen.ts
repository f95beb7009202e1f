import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import type { Change } from '#cloud/functions/change';

/**
 * An approval carries the total that the approver had before him. When the lines come to another one, somebody has
 * changed them meanwhile, or his phone has told the access rules a larger sum than his limit allows.
 */
export const isApprovedUnseen = ({ before, after }: Change<QuoteRecord>, approvedTotal: unknown): boolean =>
  after.onay === 'onaylandi' &&
  before?.onay !== 'onaylandi' &&
  typeof approvedTotal === 'number' &&
  approvedTotal !== quoteNetTotal(after);
