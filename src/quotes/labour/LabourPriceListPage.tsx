import { useCallback, useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { loadLabourListsForEditor } from '#/data/loadLabourLists';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { labourListDocuments, validateLabourRows } from '#/model/labourList';
import { LabourPriceRows } from '#/quotes/labour/LabourPriceRows';
import {
  type LabourPriceRow,
  labourListSignature,
  labourRowsOf,
  rowsOfLists,
} from '#/quotes/labour/labourPriceRow';
import IconCheck from '~icons/ic/round-check';

interface EditedList {
  rows: LabourPriceRow[];
  /** What the store holds; "" while it has no list. */
  saved: string;
  fromTariff: boolean;
}

export function LabourPriceListPage() {
  const { repository, labourPrices, labourEarnings } = useAppState();
  const [list, setList] = useState<EditedList | 'loading' | 'failed'>('loading');
  const [problem, setProblem] = useState<string | null>(null);

  const load = useCallback(async () => {
    setList('loading');
    try {
      const held = { prices: labourPrices.value, earnings: labourEarnings.value };
      const lists = await loadLabourListsForEditor(repository, held);
      const rows = rowsOfLists(lists);
      setList({
        rows,
        saved: lists.fromTariff ? '' : labourListSignature(rows),
        fromTariff: lists.fromTariff,
      });
    } catch {
      setList('failed');
    }
  }, [repository, labourPrices, labourEarnings]);
  useEffect(() => void load(), [load]);

  const edit = useCallback((change: (rows: readonly LabourPriceRow[]) => LabourPriceRow[]) => {
    setList((before) => (typeof before === 'string' ? before : { ...before, rows: change(before.rows) }));
    setProblem(null);
  }, []);

  if (typeof list === 'string') {
    return (
      <>
        <TopBar title={title} />
        {list === 'loading' ? (
          <LoadingView />
        ) : (
          <ReadErrorView title="İşçilik listesi açılamadı" onRetry={load} />
        )}
      </>
    );
  }

  const { rows, saved, fromTariff } = list;
  const priced = labourRowsOf(rows).filter((row) => row.fiyat >= 1).length;

  function saveLabourPriceList() {
    const found = validateLabourRows(labourRowsOf(rows));
    setProblem(found);
    if (found) return;
    const { fiyatlar, hakedis } = labourListDocuments(labourRowsOf(rows), repository.actorName);
    trackPendingWrite(
      [
        { path: repository.path('iscilik', 'fiyatlar'), set: fiyatlar },
        { path: repository.path('iscilik', 'hakedis'), set: hakedis },
      ],
      title,
    );
    setList({ rows, saved: labourListSignature(rows), fromTariff: false });
    showSnackMessage('İşçilik listesi kaydedildi.');
  }

  return (
    <UnsavedChangesGuard isDirty={() => labourListSignature(rows) !== saved}>
      <TopBar title={title} />
      <PageWidthBox>
        <LabourPriceRows rows={rows} fromTariff={fromTariff} newId={newId} edit={edit} />
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        primaryIcon={IconCheck}
        onPrimary={saveLabourPriceList}
        warningText={problem ? 'Düzelt' : undefined}
        statusText={
          problem ??
          (priced > 0 ? `${priced} kalem teklifte seçilir.` : 'Fiyatı yazılan kalem teklifte seçilir.')
        }
      />
    </UnsavedChangesGuard>
  );
}

const title = 'İşçilik listesi';
