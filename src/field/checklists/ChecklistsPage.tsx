import Button from '@mui/material/Button';
import { useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchChecklists } from '#/data/contractQueries';
import { checklistSizeText } from '#/field/checklists/checklistTexts';
import { startChecklistFromTemplate } from '#/field/checklists/startChecklistFromTemplate';
import { checklistEditorPage, checklistViewPage } from '#/field/pages';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { NavigationCard } from '#/kit/views/NavigationCard';
import type { Checklist } from '#/model/checklist';
import IconChecklist from '~icons/ic/baseline-checklist';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconAdd from '~icons/ic/round-add';
import styles from './ChecklistsPage.module.css';

/** "Kontrol listeleri": what a technician confirms, measures and notes when he finishes a job. */
export function ChecklistsPage() {
  const mayEdit = useRights().mayEditChecklists;
  const lists = useQuery(watchChecklists);

  return (
    <>
      <TopBar title="Kontrol listeleri" />
      {lists.value ? (
        <PageWidthBox>
          <ChecklistCards lists={lists.value} mayEdit={mayEdit} />
        </PageWidthBox>
      ) : lists.error ? (
        <EmptyState
          icon={IconCloudOff}
          title="Kontrol listeleri açılamadı"
          message="İnternet bağlantını kontrol edip yeniden dene."
          action={
            <Button variant="contained" onClick={lists.retry}>
              Yeniden dene
            </Button>
          }
        />
      ) : (
        <LoadingView />
      )}
      {mayEdit && <FloatingAction icon={IconAdd} label="Liste ekle" onPressed={startChecklistFromTemplate} />}
    </>
  );
}

function ChecklistCards({ lists, mayEdit }: { lists: readonly Checklist[]; mayEdit: boolean }) {
  return (
    <div className={styles.body}>
      <p className={styles.note}>
        Randevu verirken işe bağlanan liste; usta işi bitirirken doldurur, zorunlu madde eksikse iş
        bitirilmez. Sonuçlar servis formuna basılır.
        {!mayEdit && ' Listeleri müdür ya da mühendis düzenler.'}
      </p>
      {lists.length === 0 && <NoChecklists mayEdit={mayEdit} />}
      {lists.map((list) => (
        <NavigationCard
          key={list.id}
          icon={IconChecklist}
          title={list.ad}
          subtitle={checklistSizeText(list)}
          onTap={() => pushScreen(mayEdit ? checklistEditorPage : checklistViewPage, { list })}
        />
      ))}
    </div>
  );
}

function NoChecklists({ mayEdit }: { mayEdit: boolean }) {
  return (
    <EmptyState
      icon={IconChecklist}
      title="Henüz liste yok"
      message={
        mayEdit
          ? 'Mesleğine uygun hazır şablondan başla, sonra düzenle.'
          : 'Listeyi müdür ya da mühendis hazırlar; hazırlanınca burada görünür.'
      }
      action={
        mayEdit && (
          <Button variant="contained" startIcon={<IconChecklist />} onClick={startChecklistFromTemplate}>
            Şablondan başla
          </Button>
        )
      }
    />
  );
}
