import { useEffect, useReducer, useState } from 'react';
import { useAppState } from '#/account/appState';
import { followPendingWrite } from '#/data/pendingWrites';
import type { StockCount } from '#/model/stockCount';
import { countLineFields } from '#/model/stockCountWrites';
import { CountEntries } from '#/stock/count/CountEntries';

/** The quantity fields of a count that is being counted. Whoever leaves the page has his last field saved too. */
export function useCountEntries(count: StockCount) {
  const { repository } = useAppState();
  const [, redraw] = useReducer((drawn: number) => drawn + 1, 0);
  const [entries] = useState(
    () =>
      new CountEntries(count, (key, sayilan) =>
        followPendingWrite(
          [{ path: repository.path('sayimlar', count.id), merge: countLineFields(key, { sayilan }) }],
          'Sayım',
        ),
      ),
  );
  entries.follow(count);
  useEffect(() => () => entries.saveTypedCounts(), [entries]);
  return { entries, redraw };
}
