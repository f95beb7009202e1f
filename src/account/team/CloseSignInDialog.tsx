import Button from '@mui/material/Button';
import { useState } from 'react';
import { assignedLater, handOverSummaryText } from '#/account/team/handOver';
import { OpenJobRow } from '#/account/team/OpenJobRow';
import { PickChip, PickChips } from '#/account/team/PickChip';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import type { Assignee } from '#/model/appointmentSteps';
import styles from './CloseSignInDialog.module.css';

interface CloseSignInQuestion {
  name: string;
  /** Undefined when they couldn't be read. */
  jobs: readonly AppointmentRecord[] | undefined;
  /** Of the business, in his hands. */
  heldCash: number;
  /** He may have material of the depot in his vehicle. */
  isTechnician: boolean;
  colleagues: readonly Assignee[];
  isBusinessAccount: boolean;
  now: Date;
}

/** Who takes the open jobs; undefined when the sign-in stays open. */
export const askCloseSignIn = (question: CloseSignInQuestion): Promise<Assignee | undefined> =>
  openDialog(CloseSignInDialog, question);

interface CloseSignInDialogProps extends CloseSignInQuestion {
  close: (to?: Assignee) => void;
}

const mostRows = 6;

function CloseSignInDialog(dialog: CloseSignInDialogProps) {
  const { name, jobs, heldCash, isTechnician, colleagues, isBusinessAccount, now, close } = dialog;
  const choices = [...colleagues, assignedLater];
  const [to, setTo] = useState(choices[0]!);
  const hasJobs = Boolean(jobs?.length);
  return (
    <DialogFrame
      title={`${name} girişi kapatılsın mı?`}
      width={500}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button variant="contained" onClick={() => close(to)}>
            {hasJobs ? 'İşleri ver, girişi kapat' : 'Girişi kapat'}
          </Button>
        </>
      }
    >
      <p className={styles.text}>
        Hemen çıkış yapar, yeniden giremez. Yaptığı işler ve kayıtlar kalır.
        {isTechnician && isBusinessAccount && (
          <> Aracında malzeme kaldıysa "Araç depoları"ndan depoya geri al.</>
        )}
      </p>
      {heldCash >= 1 && (
        <p className={styles.warning}>
          Üzerinde {formatLira(heldCash)} nakit var. Girişi kapanınca kendisi teslim edemez: Kasa'daki
          satırından teslim al.
        </p>
      )}
      {!jobs && (
        <p className={styles.warning}>
          Açık işleri okunamadı; işleri olduğu gibi kalır. Kapattıktan sonra Günün planı'ndan başkasına ver.
        </p>
      )}
      {jobs && hasJobs && (
        <>
          <section className={styles.section}>
            <SectionHeading title={`${jobs.length} açık işi var`} />
            {jobs.slice(0, mostRows).map((job) => (
              <OpenJobRow key={job.id} job={job} now={now} />
            ))}
            {jobs.length > mostRows && <p className={styles.more}>+{jobs.length - mostRows} iş daha</p>}
          </section>
          <section className={styles.section}>
            <SectionHeading title={isBusinessAccount ? 'Başka çalışana ver' : 'Başka ustaya ver'} />
            <PickChips label="İşleri kim alacak">
              {choices.map((choice) => (
                <PickChip
                  key={choice.uid}
                  label={choice.name || 'Sonra atanacak'}
                  picked={choice.uid === to.uid}
                  onTap={() => setTo(choice)}
                />
              ))}
            </PickChips>
            <p className={styles.summary} aria-live="polite">
              {handOverSummaryText(jobs, to)}
            </p>
          </section>
        </>
      )}
    </DialogFrame>
  );
}
