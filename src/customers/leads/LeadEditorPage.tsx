import TextField from '@mui/material/TextField';
import { useRef, useState } from 'react';
import { EMPTY } from 'rxjs';
import { LeadMeeting } from '#/customers/leads/LeadMeeting';
import { LeadNotes } from '#/customers/leads/LeadNotes';
import {
  hasNoteEdits,
  type LeadForm,
  type LeadFormProblems,
  leadForm,
  leadFormProblems,
  leadWrites,
  noNoteEdits,
} from '#/customers/leads/leadForm';
import { ProfessionNameField } from '#/customers/leads/ProfessionNameField';
import { watchLead } from '#/data/adminQueries';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useWatch } from '#/data/useWatch';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconAction } from '#/kit/controls/IconAction';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { useEdits } from '#/kit/controls/useEdits';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { type LeadRecord, leadDisplayName, leadStates } from '#/model/lead';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDelete from '~icons/ic/outline-delete';
import styles from './LeadEditorPage.module.css';

/** Without a lead it begins a new one. */
export function LeadEditorPage({ lead: opened }: { lead?: LeadRecord }) {
  const { close, isOpen } = usePage();
  const [id] = useState(() => opened?.id ?? newId());
  const { value: latest = opened } = useWatch(() => (opened ? watchLead(id) : EMPTY), [id]);
  const stored = latest ?? opened;
  const { values: form, isDirty, edit } = useEdits(leadForm(stored));
  const [notes, setNotes] = useState(noNoteEdits);
  const [problems, setProblems] = useState<LeadFormProblems>({});
  const firstName = useRef<HTMLInputElement>(null);
  const phone = useRef<HTMLInputElement>(null);
  const name = (opened && leadDisplayName(opened)) || 'İsimsiz';

  function type(changes: Partial<LeadForm>) {
    edit(changes);
    const solved = Object.fromEntries(Object.keys(changes).map((key) => [key, undefined]));
    setProblems((before) => ({ ...before, ...solved }));
  }

  async function saveLeadFromForm() {
    const found = leadFormProblems(form);
    setProblems(found);
    if (found.ad) return firstName.current?.focus();
    if (found.tel) return phone.current?.focus();
    if (opened && !(await asItStands(Promise.resolve(latest ?? null)))) return;
    trackPendingWrite(leadWrites({ id, form, notes, stored, now: new Date() }));
    close();
  }

  async function deleteLeadFromEditor() {
    const sure = await confirmAction({
      title: 'Kişi silinsin mi?',
      text: `${name} ve bütün notları silinir. Bu geri alınamaz.`,
    });
    if (!sure || !isOpen()) return;
    trackPendingWrite([{ path: `gorusmeler/${id}`, delete: true }]);
    close();
  }

  const field = (key: 'ad' | 'soyad' | 'tel' | 'istek') => ({
    fullWidth: true,
    autoComplete: 'off',
    value: form[key],
    onChange: ({ target }: { target: { value: string } }) => type({ [key]: target.value }),
  });
  const words = { htmlInput: { autoCapitalize: 'words', enterKeyHint: 'next' } } as const;

  return (
    <UnsavedChangesGuard isDirty={() => isDirty || hasNoteEdits(notes)}>
      <TopBar
        title={opened ? name : 'Yeni kişi'}
        actions={
          <>
            {normalizePhoneForWhatsApp(form.tel) && (
              <>
                <IconAction label="Ara" icon={IconCall} onClick={() => callPhone(form.tel)} />
                <IconAction label="WhatsApp" icon={IconChat} onClick={() => openWhatsAppChat(form.tel)} />
              </>
            )}
            {opened && <IconAction label="Sil" icon={IconDelete} onClick={deleteLeadFromEditor} />}
          </>
        }
      />
      <PageWidthBox>
        <PageForm>
          <div className={styles.name}>
            <TextField
              label="Ad"
              inputRef={firstName}
              slotProps={words}
              {...field('ad')}
              error={Boolean(problems.ad)}
              helperText={problems.ad}
            />
            <TextField label="Soyad" slotProps={words} {...field('soyad')} />
          </div>
          <TextField
            label="Telefon"
            type="tel"
            placeholder="0532 123 45 67"
            inputRef={phone}
            slotProps={{ htmlInput: { enterKeyHint: 'next' } }}
            {...field('tel')}
            error={Boolean(problems.tel)}
            helperText={problems.tel}
          />
          <ProfessionNameField value={form.meslek} onChanged={(meslek) => type({ meslek })} />
          <div>
            <SectionHeading title="Sonuç" />
            <SingleChoice
              label="Sonuç"
              options={leadStates}
              value={form.durum}
              onChosen={(durum) => type({ durum })}
            />
          </div>
          <TextField
            label="İsteği"
            placeholder="Ne istiyor? Örn. teklif ve PDF eki, yıllık paket"
            multiline
            maxRows={6}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
            {...field('istek')}
          />
          <SectionHeading title="Görüşme randevusu" />
          <LeadMeeting form={form} edit={edit} />
          <SectionHeading title="Notlar" />
          <LeadNotes stored={stored?.notlar ?? []} edits={notes} onEdited={setNotes} />
          <ActionButton variant="contained" onClick={saveLeadFromForm}>
            Kaydet
          </ActionButton>
        </PageForm>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}
