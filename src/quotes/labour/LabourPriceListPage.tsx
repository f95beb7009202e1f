import { newId } from '#/data/query';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { LabourPriceRows } from '#/quotes/labour/LabourPriceRows';
import { labourRowsOf } from '#/quotes/labour/labourPriceRow';
import { useLabourPriceList } from '#/quotes/labour/useLabourPriceList';
import IconCheck from '~icons/ic/round-check';

export function LabourPriceListPage() {
  const list = useLabourPriceList();
  if (list.state !== 'open') {
    return (
      <>
        <TopBar title={title} />
        {list.state === 'loading' ? (
          <LoadingView />
        ) : (
          <ReadErrorView title="İşçilik listesi açılamadı" onRetry={list.load} />
        )}
      </>
    );
  }

  const { rows, fromTariff, problem } = list;
  const priced = labourRowsOf(rows).filter((row) => row.fiyat >= 1).length;
  return (
    <UnsavedChangesGuard isDirty={list.isDirty}>
      <TopBar title={title} />
      <PageWidthBox>
        <LabourPriceRows rows={rows} fromTariff={fromTariff} newId={newId} edit={list.edit} />
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        primaryIcon={IconCheck}
        onPrimary={list.save}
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
