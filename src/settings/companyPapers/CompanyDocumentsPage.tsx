import { useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchCompanyDocuments } from '#/data/businessQueries';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import {
  type CompanyDocumentRecord,
  companyDocumentState,
  companyDocumentStateHeadings,
} from '#/model/companyDocument';
import { CompanyDocumentTile } from '#/settings/companyPapers/CompanyDocumentTile';
import { showCompanyDocumentDetails } from '#/settings/companyPapers/showCompanyDocumentDetails';
import { companyDocumentEditorPage } from '#/settings/pages';
import IconVerified from '~icons/ic/outline-verified';
import IconAdd from '~icons/ic/round-add';
import styles from './CompanyDocumentsPage.module.css';

/** "İşletme belgeleri": certificates and permits, those that expire first on top. Only the owner changes them. */
export function CompanyDocumentsPage() {
  const { isOwner } = useRights();
  const { value: documents, error, retry } = useQuery(watchCompanyDocuments);
  return (
    <>
      <TopBar title="İşletme belgeleri" />
      <PageWidthBox>
        {documents && <Documents documents={documents} isOwner={isOwner} />}
        {!documents &&
          (error ? <NotOpenedView message="Belgeler açılamadı." onRetry={retry} /> : <LoadingView />)}
      </PageWidthBox>
      {isOwner && (
        <FloatingAction
          icon={IconAdd}
          label="Belge ekle"
          onPressed={() => pushScreen(companyDocumentEditorPage, {})}
        />
      )}
    </>
  );
}

interface DocumentsProps {
  documents: readonly CompanyDocumentRecord[];
  isOwner: boolean;
}

function Documents({ documents, isOwner }: DocumentsProps) {
  const today = useNow();

  async function openCompanyDocument(document: CompanyDocumentRecord) {
    const choice = await showCompanyDocumentDetails(document, isOwner);
    if (choice === 'edit') pushScreen(companyDocumentEditorPage, { document });
  }

  return (
    <div className={styles.body}>
      <Note>
        {isOwner
          ? "Bitişe 60, 30, 7 ve 1 gün kala sana hatırlatılır. İstersen PDF'lerin başında no'suyla görünür; ekip, isteyen olunca buradan gösterir."
          : 'Firmanın belgeleri. Müşteri ya da denetim isteyince buradan göster.'}
      </Note>
      {documents.length === 0 && (
        <EmptyState
          icon={IconVerified}
          title="Henüz belge yok"
          message={
            isOwner
              ? 'TSE, MYK, yetki belgesi gibi süreli belgelerini ekle; bitmeden haber verelim.'
              : 'Patron belge ekleyince burada görünür.'
          }
        />
      )}
      {Object.entries(companyDocumentStateHeadings).map(([state, heading]) => {
        const found = documents.filter((one) => companyDocumentState(one, today) === state);
        if (found.length === 0) return null;
        return (
          <section key={state}>
            <SectionHeading title={`${heading} (${found.length})`} />
            {found.map((one) => (
              <CompanyDocumentTile
                key={one.id}
                document={one}
                today={today}
                onTap={() => openCompanyDocument(one)}
              />
            ))}
          </section>
        );
      })}
    </div>
  );
}
