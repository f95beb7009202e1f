import { useCallback, useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { type LabourLists, loadLabourListsForEditor } from '#/data/loadLabourLists';
import { trackPendingWrite } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { labourListDocuments, validateLabourRows } from '#/model/labourList';
import {
  type LabourPriceRow,
  labourListSignature,
  labourRowsOf,
  listsOfRows,
  mergedLabourRows,
  rowsOfLists,
} from '#/quotes/labour/labourPriceRow';

interface EditedList {
  rows: LabourPriceRow[];
  /** What the store held when the rows were read or saved. */
  saved: LabourLists;
  /** The session's lists at that moment: once they are others, somebody has saved. */
  seen: LabourLists;
  fromTariff: boolean;
}

const noList: LabourLists = { prices: [], earnings: {} };

/** The list as it is being written, and how it is stored. */
export function useLabourPriceList() {
  const { repository, labourPrices, labourEarnings } = useAppState();
  const [list, setList] = useState<EditedList | 'loading' | 'failed'>('loading');
  const [problem, setProblem] = useState<string | null>(null);

  const heldLists = useCallback(
    (): LabourLists => ({ prices: labourPrices.value, earnings: labourEarnings.value }),
    [labourPrices, labourEarnings],
  );

  const load = useCallback(async () => {
    setList('loading');
    try {
      const seen = heldLists();
      const { fromTariff, ...lists } = await loadLabourListsForEditor(repository, seen);
      setList({ rows: rowsOfLists(lists), saved: fromTariff ? noList : lists, seen, fromTariff });
    } catch {
      setList('failed');
    }
  }, [repository, heldLists]);
  useEffect(() => void load(), [load]);

  const edit = useCallback((change: (rows: readonly LabourPriceRow[]) => LabourPriceRow[]) => {
    setList((before) => (typeof before === 'string' ? before : { ...before, rows: change(before.rows) }));
    setProblem(null);
  }, []);

  if (typeof list === 'string') return { state: list, load } as const;
  const { rows, saved, seen, fromTariff } = list;

  function save() {
    const held = heldLists();
    const stored = {
      prices: held.prices === seen.prices ? saved.prices : held.prices,
      earnings: held.earnings === seen.earnings ? saved.earnings : held.earnings,
    };
    const merged = mergedLabourRows(rows, rowsOfLists(saved), rowsOfLists(stored));
    // Also what a colleague has added under the same name stands there then.
    const found = validateLabourRows(labourRowsOf(merged));
    setProblem(found);
    if (found) return setList({ rows: merged, saved: stored, seen: held, fromTariff });
    const { fiyatlar, hakedis } = labourListDocuments(labourRowsOf(merged), repository.actorName);
    trackPendingWrite(
      [
        // A merge, though it is the whole list: saved as it once was, it would pass for that saving sent again.
        { path: repository.path('iscilik', 'fiyatlar'), merge: fiyatlar },
        { path: repository.path('iscilik', 'hakedis'), set: hakedis },
      ],
      'İşçilik listesi',
    );
    const lists = listsOfRows(merged);
    setList({ rows: rowsOfLists(lists), saved: lists, seen: held, fromTariff: false });
    showSnackMessage('İşçilik listesi kaydedildi.');
  }

  return {
    state: 'open',
    rows,
    fromTariff,
    problem,
    isDirty: () => labourListSignature(rows) !== labourListSignature(rowsOfLists(saved)),
    edit,
    save,
  } as const;
}
