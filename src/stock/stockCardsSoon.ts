import { filter, firstValueFrom, type Observable } from 'rxjs';
import { within } from '#/data/cloudFailure';
import type { StockCardRecord } from '#/model/stockCard';

/** A phone that has just been opened may not have them yet. None after some seconds: nobody is held up by them. */
export const stockCardsSoon = (
  cards: Observable<readonly StockCardRecord[] | undefined>,
): Promise<readonly StockCardRecord[]> =>
  within(8, firstValueFrom(cards.pipe(filter((known) => known !== undefined)))).catch(() => []);
