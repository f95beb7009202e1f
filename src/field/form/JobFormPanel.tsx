/*
 * Lays out the controls of a numbered form, all fed by the one `page` object from `useJobForm`.
 * The steps worked out there decide which action is drawn large at the top and which follow below
 * the photo and print buttons. Between the state text and the buttons a note gives the reason a
 * form is held back, or the approval it carries. The panel keeps no state of its own, so it can be
 * moved between layouts without losing anything.
 */
import Button from '@mui/material/Button';
import { useRights } from '#/account/appState';
import { mostJobPhotos } from '#/data/photos/takeJobPhoto';
import { FormStepRow } from '#/field/form/FormStepRow';
import { approvalText, formStateText } from '#/field/form/formPanelTexts';
import type { FormAction } from '#/field/form/formSteps';
import type { JobFormOnPage } from '#/field/form/useJobForm';
import { jobPhotosPage, jobReviewPage } from '#/field/pages';
import { ActionButton } from '#/kit/controls/ActionButton';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { OptionRow } from '#/kit/controls/OptionRow';
import { pushScreen } from '#/kit/pages/pageStack';
import type { Icon } from '#/kit/views/icon';
import { takenOverBy } from '#/model/jobOfVisit';
import IconPhoto from '~icons/ic/outline-add-a-photo';
import IconChat from '~icons/ic/outline-chat';
import IconLockClock from '~icons/ic/outline-lock-clock';
import IconPrint from '~icons/ic/outline-print';
import IconVerified from '~icons/ic/outline-verified';
import IconCheck from '~icons/ic/round-check';
import IconSign from '~icons/ic/round-draw';
import styles from './JobFormPanel.module.css';

/** How far the form is, and what can be done with it; what leads on stands first. */
export function JobFormPanel({ page }: { page: JobFormOnPage }) {
  const { job, formNo, state, sent, canClose, steps } = page;
  const { offered, current } = steps;
  const isSigned = !job.iptal && job.imza !== null;
  // Wider than `isSigned`: a signature the customer gave on the visit counts too. The text is then
  // green while the step row still shows signing as open, since that row looks at the job's own
  // signature.
  const isTakenOver = !job.iptal && takenOverBy(job, state.visit).imza !== null;
  // Empty when `current` is 'bitti'. For someone working alone with an unsigned, closable job,
  // `offered` is imzalat, gonder, kapat and `current` is imzalat: signing goes on top, the other
  // two below in their order.
  const next = offered.filter((action) => action === current);
  const others = offered.filter((action) => action !== current);
  return (
    <div className={styles.panel}>
      {!job.iptal && !state.isTeam && (
        <FormStepRow current={current} signed={isSigned} sent={sent} showClose={canClose} />
      )}
      <p className={isTakenOver ? styles.good : styles.note}>
        {isTakenOver && <IconVerified aria-hidden />}
        {formStateText(job, state.visit, formNo, canClose)}
      </p>
      <SendingNote page={page} />
      {next.map((action) => (
        <FormButton key={action} page={page} action={action} leadsOn />
      ))}
      <div className={styles.row}>
        {!job.iptal && (
          <Button
            variant="outlined"
            startIcon={<IconPhoto />}
            onClick={() => pushScreen(jobPhotosPage, { job })}
          >
            Fotoğraf ({job.fotolar.length}/{mostJobPhotos})
          </Button>
        )}
        <ActionButton variant="outlined" startIcon={<IconPrint />} onClick={page.print}>
          Yazdır
        </ActionButton>
      </div>
      {job.fotolar.length > 0 && (
        <OptionRow
          kind="box"
          label="Fotoğrafları forma ekle"
          on={page.withPhotos}
          onChanged={page.setWithPhotos}
        />
      )}
      {others.map((action) => (
        <FormButton key={action} page={page} action={action} />
      ))}
    </div>
  );
}

/** Why the form can't go yet, or who has approved it. */
function SendingNote({ page }: { page: JobFormOnPage }) {
  const { approvesJobs } = useRights();
  const { job, refusal, state, staffSignature } = page;
  const { isTeam, visit, visitFailed } = state;
  // While the visit is still loading, `sendRefusal` already answers with the text about the check.
  // Holding the note back until the visit is known or has failed keeps a wrong warning from
  // flashing up. A cancelled job needs no visit to be refused, so its note shows at once.
  if (refusal && (job.iptal || visit !== undefined || visitFailed)) {
    return (
      <div className={styles.warning}>
        <IconLockClock aria-hidden />
        <span>{refusal}</span>
        {approvesJobs && !job.iptal && visit && (
          <Button size="small" onClick={() => pushScreen(jobReviewPage, { appointmentId: visit.id })}>
            Son kontrol
          </Button>
        )}
      </div>
    );
  }
  // Whoever works alone has a staff signature too, but nobody approved his work, so the line is
  // kept for teams.
  if (!isTeam || !staffSignature) return null;
  return (
    <p className={styles.good}>
      <IconVerified aria-hidden />
      {approvalText(staffSignature)}
    </p>
  );
}

/**
 * Typed as a full record, so a new step in `FormStep` won't compile until it has a label and an
 * icon here.
 */
const looks: Record<FormAction, { label: string; icon: Icon }> = {
  imzalat: { label: 'Müşteriye imzalat', icon: IconSign },
  gonder: { label: "Formu WhatsApp'tan gönder", icon: IconChat },
  kapat: { label: 'İşi kapat', icon: IconCheck },
};

interface FormButtonProps {
  page: JobFormOnPage;
  action: FormAction;
  leadsOn?: boolean;
}

function FormButton({ page, action, leadsOn = false }: FormButtonProps) {
  const { label, icon: Picture } = looks[action];
  // `sending` is also true when the send was started by signing or by closing the job, so this
  // button shows it without having been pressed.
  const isSending = action === 'gonder' && page.sending;
  // No check of `refusal` is needed in this branch: `formSteps` makes gonder the current step only
  // when `sendRefusal` gives no reason. Below, where gonder may stand among the other actions, the
  // button has to be disabled.
  if (leadsOn && action === 'gonder') {
    return (
      <LabelledAction
        label={label}
        busyLabel="Hazırlanıyor…"
        busy={isSending}
        onPressed={page.actions.gonder}
      />
    );
  }
  return (
    <ActionButton
      fullWidth
      variant={leadsOn ? 'contained' : 'outlined'}
      startIcon={<Picture />}
      loading={isSending}
      loadingPosition="start"
      disabled={action === 'gonder' && page.refusal !== undefined}
      onClick={page.actions[action]}
    >
      {isSending ? 'Hazırlanıyor…' : label}
    </ActionButton>
  );
}
