import InputAdornment from '@mui/material/InputAdornment';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { moveCustomerAppointmentsToSalesperson, saveCustomer } from '#/customers/customerWrites';
import {
  type CustomerForm,
  type CustomerFormProblems,
  changesForKind,
  countProblems,
  customerFormProblems,
  customerFromForm,
  customerSources,
  findCustomerWithSamePhone,
  formOfCustomer,
  formOfNewCustomer,
} from '#/customers/editor/customerForm';
import { showDuplicatePhoneDialog } from '#/customers/editor/DuplicatePhoneDialog';
import { deleteCustomerFromEditor } from '#/customers/editor/deleteCustomerFromEditor';
import { SalespersonChoice } from '#/customers/editor/SalespersonChoice';
import { type CustomerEditorProps, customerPage } from '#/customers/pages';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { ActionButton } from '#/kit/controls/ActionButton';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { goToNextField } from '#/kit/controls/goToNextField';
import { IconAction } from '#/kit/controls/IconAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { replaceScreen } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { splitPersonName } from '#/kit/text/names';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { type CustomerRecord, customerDisplayName, findCustomerById } from '#/model/customer';
import { pasteText } from '#/platform/clipboard';
import { canPickContact, pickContact } from '#/platform/contacts';
import { useEdits } from '#/settings/useEdits';
import IconContacts from '~icons/ic/outline-contacts';
import IconPaste from '~icons/ic/outline-content-paste';
import IconDelete from '~icons/ic/outline-delete';
import styles from './CustomerEditorPage.module.css';

export function CustomerEditorPage({
  customer: opened,
  initialText,
  afterCall = false,
  pickMode = false,
}: CustomerEditorProps) {
  const session = useAppState();
  const { repository } = session;
  const editor = usePage<CustomerRecord>();
  // Another phone may be changing him meanwhile.
  const customers = useLive(session.customers) ?? [];
  const stored = opened && (findCustomerById(customers, opened.id) ?? opened);
  const [emptyForm] = useState(() => formOfNewCustomer(initialText));
  const { values: form, isDirty, edit } = useEdits(stored ? formOfCustomer(stored) : emptyForm);
  const [problems, setProblems] = useState<CustomerFormProblems>({});
  const problemCount = countProblems(problems);

  function change(changes: Partial<CustomerForm>) {
    edit(changes);
    const solved = Object.fromEntries(Object.keys(changes).map((key) => [key, undefined]));
    setProblems((before) => ({ ...before, ...solved }));
  }

  function chooseKind(isletme: boolean) {
    if (isletme === form.isletme) return;
    edit(changesForKind(form, isletme));
    setProblems(({ tel }) => ({ tel }));
  }

  async function save() {
    const found = customerFormProblems(form, stored?.tel);
    setProblems(found);
    if (countProblems(found) > 0) return;
    const twin = findCustomerWithSamePhone(customers, form.tel, stored);
    if (twin) {
      const answer = await showDuplicatePhoneDialog({ found: twin, isNew: !stored, pickMode });
      if (!answer || !editor.isOpen()) return;
      if (answer === 'ac') return goTo(twin);
    }
    const id = stored?.id ?? newId();
    const { salesScopeUid } = repository;
    const saved = customerFromForm(form, stored, { id, now: new Date(), salesScopeUid });
    saveCustomer(repository, saved);
    if (stored && stored.satisciUid !== saved.satisciUid) {
      void moveCustomerAppointmentsToSalesperson(repository, id, saved.satisciUid);
    }
    if (pickMode) {
      editor.close(saved);
      showSnackMessage(`${customerDisplayName(saved)} eklendi.`);
    } else if (stored) {
      editor.close();
      showSnackMessage('Müşteri bilgileri kaydedildi.');
    } else goTo(saved);
  }

  function goTo(customer: CustomerRecord) {
    if (pickMode) editor.close(customer);
    else void replaceScreen(customerPage, { customerId: customer.id });
  }

  async function pickFromContacts() {
    try {
      const contact = await pickContact();
      if (!contact) return;
      const { name, phone } = contact;
      const nameFields = form.isletme ? { companyTitle: name.trim() } : splitPersonName(name);
      change({ ...(name.trim() && nameFields), ...(phone && { tel: phone }) });
    } catch (error) {
      console.error('Rehber açılamadı: ', error);
      showSnackMessage('Rehber açılamadı.');
    }
  }

  async function pastePhone() {
    const text = (await pasteText()).trim();
    if (text.replace(/\D/g, '').length >= 7) change({ tel: text });
    else showSnackMessage('Panoda telefon numarası yok. Son aramalardan numarayı kopyala.');
  }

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
    <UnsavedChangesGuard isDirty={() => isDirty}>
      <TopBar
        title={stored ? 'Müşteriyi düzenle' : 'Yeni müşteri'}
        actions={
          stored &&
          !repository.isEmployee && (
            <IconAction
              label="Müşteriyi sil"
              icon={IconDelete}
              onClick={() => deleteCustomerFromEditor(repository, stored, editor)}
            />
          )
        }
      />
      <PageWidthBox>
        <form className={styles.fields} noValidate onKeyDown={goToNextField}>
          {!stored && <Note>{guidanceFor(form.isletme, afterCall)}</Note>}
          <SectionHeading title="Müşteri" />
          <ChoiceChipGroup
            label="Müşteri"
            options={[consumer, company]}
            selected={new Set([form.isletme ? company : consumer])}
            keepOneSelected
            onChanged={(chosen) => chooseKind(chosen.has(company))}
          />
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
                    <IconAction label="Panodan yapıştır" icon={IconPaste} onClick={pastePhone} />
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
          />
          <SectionHeading title="Nereden geldi?" />
          <ChoiceChipGroup
            label="Nereden geldi?"
            options={customerSources}
            selected={new Set([form.kaynak])}
            onChanged={([kaynak = '']) => change({ kaynak })}
          />
          <SalespersonChoice uid={form.satisciUid} onChosen={(satisciUid) => change({ satisciUid })} />
        </form>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        onPrimary={save}
        warningText={problemCount > 0 ? `${problemCount} eksik` : undefined}
        statusText={problemCount > 0 ? 'Kırmızıyla işaretli alanı düzelt.' : undefined}
      />
    </UnsavedChangesGuard>
  );
}

const consumer = 'Tüketici';
const company = 'İşletme (şirket)';

function guidanceFor(isCompany: boolean, afterCall: boolean): string {
  if (afterCall) {
    return 'Görüşme bitti. Müşterinin adını ve soyadını yaz; numarayı son aramalardan kopyalayıp yapıştırabilirsin.';
  }
  return isCompany
    ? 'Şirketin unvanını faturadaki gibi yaz; mesajlarda ve teklifte olduğu gibi geçer.'
    : 'Müşterinin adını ve soyadını yaz; mesajlarda ve teklifte "Sayın Ad SOYAD" diye hitap edilir. Kat, daire gibi bilgiyi adrese yaz.';
}
