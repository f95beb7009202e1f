import { workingStaff } from '#/account/team/teamMembers';
import { nobody } from '#/jobs/editor/appointmentForm';
import { findScheduleConflict } from '#/jobs/editor/appointmentTimes';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { WarningLine } from '#/jobs/editor/WarningLine';
import { technicianLearns } from '#/jobs/technicianLearns';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { distinctTexts } from '#/kit/text/distinctTexts';
import { comparePlain } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import type { Assignee } from '#/model/appointmentSteps';
import { currentActorName, salesStaffChoices, workingTechnicians } from '#/model/rights';
import { technicianWhoLeft } from '#/model/technicianWhoLeft';
import IconWarning from '~icons/ic/outline-warning-amber';
import styles from './sections.module.css';

export function AssigneeSection({ editor }: { editor: AppointmentEditor }) {
  const { form, rights, business } = editor;
  if (form.tur === 'gorusme') {
    if (rights.choosesSalesperson) return <SalespersonChoice editor={editor} />;
    const hasNobody = rights.isTeam && salesStaffChoices(business).length === 0;
    return hasNobody ? <Note>Satış ekibinde kimse yok; kaydedince görüşmeye sen gidersin.</Note> : null;
  }
  return rights.choosesTechnician ? <TechnicianChoice editor={editor} /> : null;
}

interface Option extends Assignee {
  label: string;
  isBusy?: boolean;
}

function TechnicianChoice({ editor }: { editor: AppointmentEditor }) {
  const { form, rights, opened, changePlan } = editor;
  const options = withDistinctLabels(rights.isTeam ? technicianOptions(editor) : staffOptions(editor));
  const chosen = options.find((one) => one.uid === form.assignee.uid) ?? options.at(-1)!;
  const whoLeft = rights.isTeam && !form.assignee.uid ? technicianWhoLeft(opened.appointment, editor) : null;
  return (
    <section className={styles.section}>
      <SectionHeading title={rights.isTeam ? 'Kim yapacak? · Teknik servis (usta)' : 'Kim yapacak?'} />
      <Note>
        {rights.isTeam ? `İşi yapacak ustayı seç; ${technicianLearns().beforeSaving}` : 'İşi kim yapacak?'}
      </Note>
      {whoLeft && (
        <WarningLine icon={IconWarning}>
          {whoLeft} artık ekipte değil; yeni usta seç. Seçmezsen iş "Sonra atanacak" olarak kalır.
        </WarningLine>
      )}
      <SingleChoice
        label="Kim yapacak?"
        options={options.map(({ uid, label, isBusy }) => ({ key: uid, label, muted: isBusy }))}
        value={chosen.uid}
        onChosen={(uid) => {
          const { name } = options.find((one) => one.uid === uid)!;
          changePlan({ assignee: { uid, name } });
        }}
      />
    </section>
  );
}

/** Two people may have one name; each is chosen by himself. */
function withDistinctLabels(options: Option[]): Option[] {
  const labels = distinctTexts(options.map(({ label }) => label));
  return options.map((option, index) => ({ ...option, label: labels[index]! }));
}

/** "Hasan Çelik · 2 iş · çakışır" */
function technicianOptions({ business, visitsOfDay, slot, opened }: AppointmentEditor): Option[] {
  const others = visitsOfDay.filter((one) => one.id !== opened.appointment?.id);
  const technicians = workingTechnicians(business).map(({ uid, ad }) => {
    const { count, clash } = findScheduleConflict(others, uid, slot);
    const load = count > 0 ? `${count} iş` : 'iş yok';
    return {
      uid,
      name: ad,
      label: joinNonBlankWithDot([ad, load, clash ? 'çakışır' : '']),
      isBusy: clash !== undefined,
    };
  });
  return [...technicians, { ...nobody, label: 'Sonra atanacak' }];
}

function staffOptions({ person, business }: AppointmentEditor): Option[] {
  return [
    { uid: business.id, name: currentActorName(person, business), label: 'Kendim' },
    ...workingStaff(business).map(({ uid, ad }) => ({ uid, name: ad, label: ad })),
    { ...nobody, label: 'Ekip (herkes görür)' },
  ];
}

function SalespersonChoice({ editor: { business, form, changePlan } }: { editor: AppointmentEditor }) {
  const staff = salesStaffChoices(business).sort((a, b) => comparePlain(a.label, b.label));
  return (
    <section className={styles.section}>
      <SectionHeading title="Kim gidecek? · Satış" />
      <Note>Görüşme seçilen satışçının takvimine düşer. Müşteri başka satışçıdaysa bu satışçıya geçer.</Note>
      <SingleChoice
        label="Kim gidecek?"
        options={staff}
        value={form.salespersonUid}
        onChosen={(salespersonUid) => changePlan({ salespersonUid })}
      />
    </section>
  );
}
