import Button from '@mui/material/Button';
import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { giveJob, moveAppointmentToToday, moveToTodayTime } from '#/jobs/dispatch/planSteps';
import { takePlanStep } from '#/jobs/dispatch/takePlanStep';
import {
  appointmentPickerSummary,
  type TechnicianCandidate,
  technicianCandidates,
  technicianChoiceLine,
} from '#/jobs/dispatch/technicianCandidates';
import { changeAppointment } from '#/jobs/planWork';
import { technicianLearns } from '#/jobs/technicianLearns';
import { TechnicianAvatar } from '#/jobs/views/TechnicianAvatar';
import { endsItHimself } from '#/jobs/visit/visitSteps';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { dismissActionMessage } from '#/kit/dialogs/showSnackMessage';
import { RowList } from '#/kit/frames/RowList';
import { openDialog } from '#/kit/pages/pageStack';
import { ListRow } from '#/kit/views/ListRow';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, visitIsOver } from '#/model/appointmentState';
import { workingTechnicians } from '#/model/rights';
import { canTakeWork } from '#/model/technicianWhoLeft';
import IconEdit from '~icons/ic/outline-edit-calendar';
import styles from './pickTechnician.module.css';

type Choice = TechnicianCandidate | 'form';

/** "Ustaya ver": who is free for a job? Work left over from an earlier day comes to today with it. */
export async function pickTechnicianForAppointment(
  session: SessionState,
  job: AppointmentRecord,
  { toToday = false } = {},
): Promise<void> {
  const { person, business } = session.repository;
  const now = new Date();
  const start = toToday ? moveToTodayTime(job.zaman, now) : job.zaman;
  // "Geri al" of the job before would lie over the last names.
  dismissActionMessage();
  const choice = await openDialog(TechnicianChoiceSheet, {
    summary: appointmentPickerSummary(job, start, now),
    candidates: technicianCandidates(
      job,
      start,
      workingTechnicians(session.business.value),
      session.openAppointments.value ?? [],
    ),
    start,
    toToday,
    mayEndItHimself: endsItHimself({ appointment: job, person, business }),
  });
  if (!choice) return;
  const hasLeft = ({ uid, name }: TechnicianCandidate) =>
    canTakeWork(session.business.value, uid) ? null : `${name} artık ekipte değil; yeni usta seç.`;
  const givenMeanwhile = ({ atananUid, atananAd }: AppointmentRecord) =>
    atananUid && atananUid !== job.atananUid ? `Bu iş bu arada başkasına verildi: ${atananAd}.` : null;
  const latest = await asItStands(
    appointmentAsOfNow(session.repository, job.id),
    (one) =>
      visitIsOver(one) ??
      (choice === 'form' ? null : (hasLeft(choice) ?? begunMeanwhile(job, one) ?? givenMeanwhile(one))),
  );
  if (!latest) return;
  const jobs = session.openAppointments.value ?? [];
  if (choice === 'form') return changeAppointment(session, latest, toToday ? start : undefined);
  const assignee = { uid: choice.uid, name: choice.name };
  takePlanStep(
    session,
    latest,
    toToday ? moveAppointmentToToday(latest, { jobs, now }, assignee) : giveJob(latest, assignee, jobs),
  );
}

interface TechnicianChoiceSheetProps {
  summary: string;
  candidates: TechnicianCandidate[];
  start: Date;
  toToday: boolean;
  mayEndItHimself: boolean;
  close: (choice?: Choice) => void;
}

function TechnicianChoiceSheet(sheet: TechnicianChoiceSheetProps) {
  const { summary, candidates, start, toToday, mayEndItHimself, close } = sheet;
  return (
    <SheetFrame title="Ustaya ver">
      <div className={styles.content}>
        <Note>{summary}</Note>
        {candidates.length > 0 ? (
          <RowList>
            {candidates.map((candidate) => (
              <li
                key={candidate.uid}
                className={candidate.isCurrent && !toToday ? styles.current : undefined}
              >
                <ListRow
                  leading={<TechnicianAvatar name={candidate.name} />}
                  title={candidate.name || 'Usta'}
                  detail={technicianChoiceLine(candidate, start)}
                  trailing={
                    candidate.clash ? (
                      <StatusNote tone="hata">Çakışır</StatusNote>
                    ) : (
                      <StatusNote tone="tamam">Boş</StatusNote>
                    )
                  }
                  onTap={candidate.isCurrent && !toToday ? undefined : () => close(candidate)}
                />
              </li>
            ))}
          </RowList>
        ) : (
          <Note>
            Ekipte usta yok. Ustalar eklenince buradan iş verilir.
            {mayEndItHimself && ' Kendin yaptıysan randevunun sayfasında "Doğrudan işi bitir"e bas.'}
          </Note>
        )}
        <Note>
          {toToday ? 'Dokun, iş bugüne alınır ve o ustaya geçer; ' : 'Dokun, iş o ustaya geçer; '}
          {technicianLearns().beforeSaving}
        </Note>
        <Button startIcon={<IconEdit />} className={styles.form} onClick={() => close('form')}>
          Formu aç (saat, süre, not)
        </Button>
      </div>
    </SheetFrame>
  );
}
