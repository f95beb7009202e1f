import type { ButtonProps } from '@mui/material/Button';
import { JobRefunds } from '#/jobs/actions/JobRefunds';
import type { VisitOnPage } from '#/jobs/visit/useVisit';
import { useVisitActions } from '#/jobs/visit/useVisitActions';
import { type VisitAction, visitSteps } from '#/jobs/visit/visitSteps';
import { ActionButton } from '#/kit/controls/ActionButton';
import { Card } from '#/kit/frames/Card';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { ProgressStep } from '#/kit/views/ProgressStep';
import styles from './VisitSteps.module.css';

const buttons: Record<VisitAction, { label: string; variant: ButtonProps['variant'] }> = {
  setOut: { label: 'Yola çıktım', variant: 'contained' },
  startAtOnce: { label: 'Zaten oradayım', variant: 'outlined' },
  start: { label: 'Vardım, işe başladım', variant: 'contained' },
  finish: { label: 'İşi bitir', variant: 'contained' },
  finishAtOnce: { label: 'Doğrudan işi bitir', variant: 'text' },
  finishSoldWork: { label: 'Doğrudan işi bitir', variant: 'text' },
  writeAmount: { label: 'Müşteri tutarını yaz', variant: 'contained' },
  check: { label: 'Kontrol et', variant: 'contained' },
  lookAtMissing: { label: 'Eksiklere bak', variant: 'contained' },
  lookAtWork: { label: 'Form ve fotoğraflar', variant: 'outlined' },
  takeSalePayment: { label: 'Ödeme al', variant: 'contained' },
  openSale: { label: 'Satışı aç', variant: 'outlined' },
  takePayment: { label: 'Ödeme al', variant: 'contained' },
  takeRest: { label: 'Kalanı al', variant: 'outlined' },
  writeMissingAmount: { label: 'Tutarı yaz', variant: 'contained' },
  makeForm: { label: 'Formu oluştur', variant: 'outlined' },
  openForm: { label: 'Gör / gönder', variant: 'outlined' },
  close: { label: 'İşi kapat', variant: 'contained' },
  reopen: { label: 'Yeniden aç', variant: 'outlined' },
};

/** How far the visit is, and what comes next. */
export function VisitSteps({ visit }: { visit: VisitOnPage }) {
  const act = useVisitActions(visit);
  const steps = visitSteps(visit);
  const done = steps.filter(({ state }) => state === 'tamam').length;
  const percent = roundAwayFromZero((done * 100) / steps.length);
  return (
    <Card>
      <div className={styles.progress}>
        <span>
          {done}/{steps.length} adım tamam
        </span>
        <b>%{percent}</b>
      </div>
      <progress className={styles.bar} value={done} max={steps.length} aria-label="Tamamlanan adımlar" />
      <ol className={styles.steps}>
        {steps.map(({ title, state, detail, actions = [], refundsOf }) => (
          <ProgressStep key={title} title={title} subtitle={detail} state={state}>
            {actions.length > 0 && (
              <div className={styles.actions}>
                {actions.map((action) => (
                  <ActionButton key={action} variant={buttons[action].variant} onClick={act[action]}>
                    {buttons[action].label}
                  </ActionButton>
                ))}
              </div>
            )}
            {refundsOf && <JobRefunds job={refundsOf} />}
          </ProgressStep>
        ))}
      </ol>
    </Card>
  );
}
