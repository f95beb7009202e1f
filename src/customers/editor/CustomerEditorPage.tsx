import InputAdornment from '@mui/material/InputAdornment';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { useBusiness } from '#/account/appState';
import { CustomerSalespersonSection } from '#/customers/editor/CustomerSalespersonSection';
import { countProblems, customerSources } from '#/customers/editor/customerForm';
import { useCustomerEditor } from '#/customers/editor/useCustomerEditor';
import type { CustomerEditorProps } from '#/customers/pages';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconAction } from '#/kit/controls/IconAction';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { canPickContact } from '#/platform/contacts';
import IconContacts from '~icons/ic/outline-contacts';
import IconPaste from '~icons/ic/outline-content-paste';
import IconDelete from '~icons/ic/outline-delete';
import styles from './CustomerEditorPage.module.css';

export function CustomerEditorPage(props: CustomerEditorProps) {
  const { afterCall = false } = props;
  const editor = useCustomerEditor(props);
  const { stored, form, change, problems, remove, pickFromContacts } = editor;
  const isTeam = useBusiness().isletme;
  const problemCount = countProblems(problems);

  const field = (name: 'firstName' | 'surname' | 'companyTitle' | 'tel' | 'adres' | 'not') =>
    ({
      fullWidth: true,
      autoComplete: 'off',
      value: form[name],
      onChange: ({ target }) => change({ [name]: target.value }),
      ...(name !== 'adres' &&
        name !== 'not' && { error: Boolean(problems[name]), helperText: problems[name] }),
    }) satisfies TextFieldProps;
  const startsWithName = !stored && !afterCall;

  return (
    <UnsavedChangesGuard isDirty={() => editor.isDirty}>
      <TopBar
        title={stored ? 'Müşteriyi düzenle' : 'Yeni müşteri'}
        actions={remove && <IconAction label="Müşteriyi sil" icon={IconDelete} onClick={remove} />}
      />
      <PageWidthBox>
        <PageForm>
          {!stored && <Note>{guidanceFor(form.isletme, afterCall)}</Note>}
          <SectionHeading title="Müşteri" />
          <SingleChoice label="Müşteri" options={kinds} value={form.isletme} onChosen={editor.chooseKind} />
          {form.isletme && (
            <Note>Şirkete satışta tüketici kuralları (cayma hakkı, evde satış) uygulanmaz.</Note>
          )}
          {canPickContact() && (
            <ActionButton
              variant="outlined"
              className={styles.contact}
              startIcon={<IconContacts />}
              onClick={pickFromContacts}
            >
              Rehberden kişi seç
            </ActionButton>
          )}
          {form.isletme ? (
            <TextField
              key="company"
              label="Firma unvanı"
              placeholder="Örn. Tepeköy Isıtma Ltd. Şti."
              autoFocus={startsWithName}
              {...field('companyTitle')}
              helperText={problems.companyTitle ?? 'Faturadaki gibi yaz; olduğu gibi kalır.'}
              slotProps={{ htmlInput: { autoCapitalize: 'none' } }}
            />
          ) : (
            <div className={styles.name}>
              <TextField
                label="Adı"
                placeholder="Örn. Tilkan"
                autoFocus={startsWithName}
                slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
                {...field('firstName')}
              />
              <TextField
                label="Soyadı"
                placeholder="Örn. Oyrakçı"
                slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
                {...field('surname')}
              />
            </div>
          )}
          <TextField
            label="Telefon"
            type="tel"
            placeholder="05__ ___ __ __"
            {...field('tel')}
            slotProps={{
              input: {
                endAdornment: (
                  <InputAdornment position="end" className={styles.end}>
                    {canPickContact() && (
                      <IconAction label="Rehberden seç" icon={IconContacts} onClick={pickFromContacts} />
                    )}
                    <IconAction label="Panodan yapıştır" icon={IconPaste} onClick={editor.pastePhone} />
                  </InputAdornment>
                ),
              },
            }}
          />
          <TextField
            label="Adres"
            multiline
            maxRows={4}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
            {...field('adres')}
          />
          <TextField
            label="Not"
            placeholder="Şikâyet, ne istedi, kapı kodu..."
            multiline
            maxRows={6}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
            {...field('not')}
            helperText={isTeam && 'Ona giden usta da görür.'}
          />
          <SectionHeading title="Nereden geldi?" />
          <SingleChoice
            label="Nereden geldi?"
            options={customerSources}
            value={form.kaynak}
            canBeEmptied
            onChosen={(kaynak) => change({ kaynak: kaynak ?? '' })}
          />
          <CustomerSalespersonSection
            uid={form.satisciUid}
            former={stored?.satisciUid ?? ''}
            onChosen={(satisciUid) => change({ satisciUid })}
          />
        </PageForm>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        onPrimary={editor.save}
        warningText={problemCount > 0 ? `${problemCount} eksik` : undefined}
        statusText={problemCount > 0 ? 'Kırmızıyla işaretli alanı düzelt.' : undefined}
      />
    </UnsavedChangesGuard>
  );
}

const kinds = [
  { key: false, label: 'Tüketici' },
  { key: true, label: 'İşletme (şirket)' },
];

function guidanceFor(isCompany: boolean, afterCall: boolean): string {
  if (afterCall) {
    return 'Görüşme bitti. Müşterinin adını ve soyadını yaz; numarayı son aramalardan kopyalayıp yapıştırabilirsin.';
  }
  return isCompany
    ? 'Şirketin unvanını faturadaki gibi yaz; mesajlarda ve teklifte olduğu gibi geçer.'
    : 'Müşterinin adını ve soyadını yaz; mesajlarda ve teklifte "Sayın Ad SOYAD" diye hitap edilir. Kat, daire gibi bilgiyi adrese yaz.';
}
