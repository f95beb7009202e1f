import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { followPendingWrite } from '#/data/pendingWrites';
import { deletePhoto } from '#/data/photos/photos';
import { newId } from '#/data/query';
import { OptionRow } from '#/kit/controls/OptionRow';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { pickDate } from '#/kit/dialogs/pickDate';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import {
  type CompanyDocumentRecord,
  companyDocumentKinds,
  companyDocumentWrite,
} from '#/model/companyDocument';
import { CompanyDocumentPhotoView } from '#/settings/companyPapers/CompanyDocumentPhotoView';
import {
  type CompanyDocumentForm,
  changeDocumentKind,
  companyDocumentForm,
  companyDocumentProblem,
  type DocumentKind,
  documentDateQuestion,
  documentKind,
} from '#/settings/companyPapers/companyDocumentForm';
import { useDocumentPhoto } from '#/settings/companyPapers/useDocumentPhoto';
import IconAddPhoto from '~icons/ic/outline-add-a-photo';
import IconCalendar from '~icons/ic/outline-calendar-today';
import IconEnd from '~icons/ic/outline-event-busy';
import styles from './CompanyDocumentEditorPage.module.css';

export interface CompanyDocumentEditorProps {
  /** Without one, a new document is entered. */
  document?: CompanyDocumentRecord;
}

export function CompanyDocumentEditorPage({ document }: CompanyDocumentEditorProps) {
  const { repository } = useAppState();
  const { businessId } = repository;
  const { close, isOpen } = usePage();
  const [id] = useState(() => document?.id ?? newId());
  const [opened] = useState(() => companyDocumentForm(document));
  const [form, setForm] = useState(opened);
  const [problem, setProblem] = useState<string>();
  const stored = document?.foto ?? '';
  const photo = useDocumentPhoto({ businessId, documentId: id, stored });
  const path = repository.path('isletmeBelgeleri', id);

  function edit(changes: Partial<CompanyDocumentForm>) {
    setForm((before) => ({ ...before, ...changes }));
    setProblem(undefined);
  }

  async function saveCompanyDocument() {
    const found = companyDocumentProblem(form);
    if (found) return setProblem(found);
    const write = companyDocumentWrite(path, { id, ...form, foto: photo.path }, document);
    const tidyPhotos = photo.handOver();
    close();
    showSnackMessage('Belge kaydedildi.');
    tidyPhotos(!(await followPendingWrite([write], 'Belge')));
  }

  async function confirmDeleteCompanyDocument(one: CompanyDocumentRecord) {
    const isSure = await confirmAction({
      title: 'Belge silinsin mi?',
      text: `${one.ad} ve fotoğrafı silinecek; bu geri alınamaz.`,
    });
    if (!isSure || !isOpen()) return;
    close();
    showSnackMessage('Belge silindi.');
    const failure = await followPendingWrite([{ path, delete: true }], 'Belgenin silinmesi');
    if (!failure && one.foto) void deletePhoto(one.foto);
  }

  return (
    <UnsavedChangesGuard
      isDirty={() => photo.path !== stored || JSON.stringify(form) !== JSON.stringify(opened)}
    >
      <TopBar title={document?.ad ?? 'Belge ekle'} />
      <PageWidthBox>
        <PageColumn gap={14}>
          <DocumentFields form={form} edit={edit} />
          <DocumentDates form={form} edit={edit} />
          <OptionRow
            kind="switch"
            label="PDF'lerin başında göster"
            detail="Teklif, servis formu ve teslim belgesinde no'suyla; süresi geçince basılmaz."
            on={form.pdf}
            onChanged={(pdf) => edit({ pdf })}
          />
          <section className={styles.photo}>
            <SectionHeading title="Belgenin fotoğrafı" />
            {photo.path && (
              <CompanyDocumentPhotoView path={photo.path} label="Belgenin fotoğrafı" height={180} />
            )}
            <Button
              variant="outlined"
              startIcon={<IconAddPhoto />}
              loading={photo.isUploading}
              loadingPosition="start"
              onClick={photo.take}
            >
              {photo.path ? 'Fotoğrafı değiştir' : 'Fotoğraf ekle'}
            </Button>
          </section>
          <TextField
            label="Not (isteğe bağlı)"
            multiline
            minRows={2}
            value={form.not}
            onChange={({ target }) => edit({ not: target.value })}
          />
          {document && (
            <Button color="error" onClick={() => confirmDeleteCompanyDocument(document)}>
              Belgeyi sil
            </Button>
          )}
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        onPrimary={photo.isUploading ? undefined : saveCompanyDocument}
        {...(problem && { warningText: problem })}
      />
    </UnsavedChangesGuard>
  );
}

interface FieldsProps {
  form: CompanyDocumentForm;
  edit: (changes: Partial<CompanyDocumentForm>) => void;
}

function DocumentFields({ form, edit }: FieldsProps) {
  return (
    <>
      <TextField
        select
        label="Belge türü"
        value={form.tur}
        onChange={({ target }) => edit(changeDocumentKind(form, target.value as DocumentKind))}
      >
        {companyDocumentKinds.map(({ key, label }) => (
          <MenuItem key={key} value={key}>
            {label}
          </MenuItem>
        ))}
      </TextField>
      <TextField
        label="Belgenin adı"
        autoComplete="off"
        value={form.ad}
        onChange={({ target }) => edit({ ad: target.value })}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
      <div className={styles.pair}>
        <TextField
          label="Belge no"
          autoComplete="off"
          value={form.no}
          onChange={({ target }) => edit({ no: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'none' } }}
        />
        <TextField
          label="Veren kurum"
          autoComplete="off"
          value={form.veren}
          onChange={({ target }) => edit({ veren: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
      </div>
      {(documentKind(form.tur).personal || form.kisi) && (
        <TextField
          label="Kimin adına (kişiye verilen belge)"
          autoComplete="off"
          value={form.kisi}
          onChange={({ target }) => edit({ kisi: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
      )}
    </>
  );
}

function DocumentDates({ form: { alinma, bitis }, edit }: FieldsProps) {
  const { isOpen } = usePage();

  async function pickDocumentDate(key: 'alinma' | 'bitis', value: Date | null) {
    const day = await pickDate(documentDateQuestion(key, value, new Date()));
    if (day && isOpen()) edit({ [key]: day });
  }

  return (
    <div className={styles.dates}>
      <Button
        variant="outlined"
        startIcon={<IconCalendar />}
        onClick={() => pickDocumentDate('alinma', alinma)}
      >
        {alinma ? `Alınış: ${formatDateDdMmYyyy(alinma)}` : 'Alınış tarihi'}
      </Button>
      <Button variant="outlined" startIcon={<IconEnd />} onClick={() => pickDocumentDate('bitis', bitis)}>
        {bitis ? `Bitiş: ${formatDateDdMmYyyy(bitis)}` : 'Bitiş tarihi (süresizse boş)'}
      </Button>
      {bitis && <Button onClick={() => edit({ bitis: null })}>Süresiz</Button>}
    </div>
  );
}
