import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { JobActionButtons } from '#/jobs/actions/JobActionButtons';
import { JobRefunds } from '#/jobs/actions/JobRefunds';
import { jobActionRights } from '#/jobs/actions/jobActionRights';
import { jobLineText, jobNotes, jobSheetFacts, lockedJobNotice } from '#/jobs/actions/jobSheetTexts';
import { useJobAsOfNow } from '#/jobs/actions/useJobAsOfNow';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { useNow } from '#/kit/useNow';
import { StatusNote } from '#/kit/views/StatusNote';
import { type CustomerRecord, findCustomerById } from '#/model/customer';
import { type JobRecord, jobWorkSummary } from '#/model/job';
import styles from './JobActionSheet.module.css';

export type JobAction = 'duzenle' | 'pdf' | 'foto' | 'odeme' | 'odemeGunu' | 'sil' | 'iptal';

interface ChosenJobAction {
  action: JobAction;
  /** As they were shown when the person chose. A job outlives its customer's card. */
  job: JobRecord;
  customer: CustomerRecord | undefined;
}

interface JobActionSheetProps {
  job: JobRecord;
  close: (chosen?: ChosenJobAction) => void;
}

/** A job of a customer, and what this person may do with it. */
export function JobActionSheet({ job: opened, close }: JobActionSheetProps) {
  const job = useJobAsOfNow(opened);
  const customer = findCustomerById(useLive(useAppState().customers) ?? [], job.musteriId);
  const now = useNow();
  const rights = jobActionRights(job, useCurrentUser(), useBusiness());
  const notice = lockedJobNotice(job, rights);
  return (
    <SheetFrame title={jobWorkSummary(job)}>
      <p className={styles.facts}>{jobSheetFacts(job)}</p>
      {job.not && !job.cari && <p className={styles.note}>{job.not}</p>}
      {job.malzemeler.length > 0 && (
        <ul className={styles.lines}>
          {job.malzemeler.map((line, index) => (
            <li key={`${index} ${line.ad}`}>{jobLineText(line)}</li>
          ))}
        </ul>
      )}
      <div className={styles.marks}>
        {jobNotes(job, now).map(({ text, tone }) => (
          <StatusNote key={text} tone={tone}>
            {text}
          </StatusNote>
        ))}
      </div>
      {notice && <p className={styles.notice}>{notice}</p>}
      <JobRefunds job={job} />
      <JobActionButtons job={job} rights={rights} onChosen={(action) => close({ action, job, customer })} />
    </SheetFrame>
  );
}
