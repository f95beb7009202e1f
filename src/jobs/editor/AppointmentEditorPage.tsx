import { useQuery } from '#/account/useQuery';
import { watchWorkSentBack } from '#/data/appointmentQueries';
import { controlState } from '#/field/review/controlState';
import { AssigneeSection } from '#/jobs/editor/AssigneeSection';
import { bottomStatus } from '#/jobs/editor/bottomStatus';
import { technicianReadsNote } from '#/jobs/editor/editorRights';
import { KindChoice } from '#/jobs/editor/KindChoice';
import { MaterialListSection } from '#/jobs/editor/MaterialListSection';
import { MessageSection } from '#/jobs/editor/MessageSection';
import { TimeSection } from '#/jobs/editor/TimeSection';
import { type AppointmentEditor, useAppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { useSaveAppointment } from '#/jobs/editor/useSaveAppointment';
import { WorkDetailsSection } from '#/jobs/editor/WorkDetailsSection';
import { WorkSection } from '#/jobs/editor/WorkSection';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { useBusy } from '#/kit/controls/useBusy';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { NoteInView } from '#/kit/views/NoteInView';
import { stillMissing } from '#/model/appointmentState';
import { customerDisplayName } from '#/model/customer';
import IconChat from '~icons/ic/outline-chat';
import IconNote from '~icons/ic/outline-sticky-note-2';
import IconWarning from '~icons/ic/outline-warning-amber';
import styles from './AppointmentEditorPage.module.css';

/** Filled in while the customer is on the phone: day and hour stand first, and are proposed. */
export function AppointmentEditorPage(props: AppointmentEditorProps) {
  const editor = useAppointmentEditor(props);
  const save = useSaveAppointment(editor);
  const [isSaving, runOnce] = useBusy();
  const { form, rights, isNew, canSendMessage } = editor;
  const isMeeting = rights.isRepresentative || form.tur === 'gorusme';

  return (
    <UnsavedChangesGuard isDirty={editor.isDirty}>
      <TopBar title={titleOf(isMeeting, isNew)} />
      <PageWidthBox>
        <div className={styles.form} inert={isSaving}>
          <PageSubject>{customerDisplayName(props.customer)}</PageSubject>
          <KindChoice editor={editor} />
          <VisitNote editor={editor} />
          {editor.customersWords && (
            <NoteInView title="Teklifi onaylarken yazdı" note={editor.customersWords} icon={IconChat} />
          )}
          <CustomerNote editor={editor} />
          {isNew && rights.isTeam && !isMeeting && !props.quote && <WorkSentBack editor={editor} />}
          <TimeSection editor={editor} />
          <WorkSection editor={editor} />
          <AssigneeSection editor={editor} />
          {form.tur === 'is' && !rights.isRepresentative && <WorkDetailsSection editor={editor} />}
          <MaterialListSection editor={editor} />
          <MessageSection editor={editor} />
        </div>
      </PageWidthBox>
      <BottomActionBar
        maxWidth={880}
        {...bottomStatus(editor)}
        primaryLabel={canSendMessage ? 'Kaydet ve onayı gönder' : 'Kaydet'}
        onPrimary={() => runOnce(() => save(canSendMessage))}
        secondaryLabel={canSendMessage ? 'Yalnız kaydet' : undefined}
        onSecondary={() => runOnce(() => save(false))}
      />
    </UnsavedChangesGuard>
  );
}

/** The survey's words, in view while the work is planned. */
function VisitNote({ editor: { opened, surveyNote } }: { editor: AppointmentEditor }) {
  const note = opened.sourceVisit ? opened.sourceVisit.kesifNotu : surveyNote;
  const title = opened.sourceVisit ? 'Keşif notu' : 'Satışçının keşif notu';
  return note && <NoteInView title={title} note={note} />;
}

/** When he is at home, or where the keys are: it decides the hour. */
function CustomerNote({ editor: { opened, rights, form } }: { editor: AppointmentEditor }) {
  const note = opened.customer.not.trim();
  const title = technicianReadsNote(rights, form.tur) ? 'Müşteri notu (usta da görür)' : 'Müşteri notu';
  return note && <NoteInView title={title} note={note} icon={IconNote} />;
}

/** Who calls because his work isn't complete needs no second visit: a technician has it on his list. */
function WorkSentBack({ editor: { opened, business } }: { editor: AppointmentEditor }) {
  const { value } = useQuery(watchWorkSentBack, opened.customer.id);
  return value?.map((one) => (
    <NoteInView
      key={one.id}
      title={controlState(one, business).text}
      note={[
        joinNonBlankWithDot([formatDayMonth(one.zaman), one.aciklama, one.atananAd]),
        ...stillMissing(one),
      ].join('\n')}
      icon={IconWarning}
    />
  ));
}

function titleOf(isMeeting: boolean, isNew: boolean): string {
  if (isMeeting) return isNew ? 'Görüşme ekle' : 'Görüşmeyi düzenle';
  return isNew ? 'Randevu ver' : 'Randevuyu düzenle';
}
