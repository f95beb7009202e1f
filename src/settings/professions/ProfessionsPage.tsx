import { watchProfessions } from '#/data/businessQueries';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { ActionButton } from '#/kit/controls/ActionButton';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowList } from '#/kit/frames/RowList';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { StatusNote } from '#/kit/views/StatusNote';
import type { ProfessionRecord } from '#/model/profession';
import { serviceCategoryCatalogue } from '#/model/serviceCategories/catalogue';
import { professionEditorPage } from '#/settings/pages';
import { ProfessionSearchField } from '#/settings/professions/ProfessionSearchField';
import { addAllTemplates } from '#/settings/professions/professionWrites';
import IconCategory from '~icons/ic/outline-category';
import IconAdd from '~icons/ic/round-add';
import IconPlaylistAdd from '~icons/ic/round-playlist-add';
import styles from './ProfessionsPage.module.css';

/** The shared professions, as administrators keep them for all businesses. */
export function ProfessionsPage() {
  const { value: professions, error, retry } = useWatch(watchProfessions, []);
  if (!professions) {
    return (
      <>
        <TopBar title="Meslekler" pageWidth="900px" />
        {error ? <ReadErrorView title="Meslekler okunamadı" onRetry={retry} /> : <LoadingView />}
      </>
    );
  }
  return (
    <>
      <TopBar title="Meslekler" />
      <PageWidthBox maxWidth={900}>
        <div className={styles.body}>
          <ProfessionSearchField
            professions={professions}
            selected={new Set()}
            onSelected={() => showSnackMessage('Meslek listede.')}
            placeholder="Şablondan meslek ekle: kombi, güven…"
          />
          <ActionButton className={styles.all} startIcon={<IconPlaylistAdd />} onClick={addAll}>
            Bütün şablonları yükle ({serviceCategoryCatalogue.length})
          </ActionButton>
          {professions.length === 0 && (
            <IconNoticeRow
              icon={IconCategory}
              message="Henüz meslek yok. Yukarıdan adını yazıp şablondan ekle; kullanıcı açarken de seçtiğin meslek otomatik eklenir."
            />
          )}
          <RowList>
            {professions.map((profession) => (
              <li key={profession.id}>
                <ProfessionRow profession={profession} />
              </li>
            ))}
          </RowList>
        </div>
      </PageWidthBox>
      <FloatingAction
        icon={IconAdd}
        label="Yeni meslek"
        onPressed={() => pushScreen(professionEditorPage, {})}
      />
    </>
  );
}

async function addAll() {
  try {
    const count = await addAllTemplates();
    showSnackMessage(count > 0 ? `${count} meslek eklendi.` : 'Hepsi zaten ekli.');
  } catch (error) {
    showSnackMessage(describeServerError(error));
  }
}

function ProfessionRow({ profession }: { profession: ProfessionRecord }) {
  const { ad, turler, markalar, secenekEtiketi, secenekler, bakimAy } = profession;
  const options = secenekEtiketi ? `${secenekEtiketi}: ${secenekler.join(', ')}` : 'seçenek yok';
  return (
    <ListRow
      isShort
      title={ad}
      detail={`${turler.length} cihaz türü · ${markalar.length} marka · ${options}`}
      trailing={<StatusNote tone="bilgi">Bakım: {toLowerCaseTr(formatMonthsPeriod(bakimAy))}</StatusNote>}
      onTap={() => pushScreen(professionEditorPage, { profession })}
    />
  );
}
