import Button from '@mui/material/Button';
import { useState } from 'react';
import { PaymentDayPicker } from '#/cash/payment/PaymentDayPicker';
import { asItStands } from '#/data/asItStands';
import { jobAsOfNow } from '#/data/jobQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { type JobRecord, jobBalanceDue, jobIsCancelled } from '#/model/job';

/** Asks when the customer will pay the rest of a job. */
export async function editPaymentDay(repository: DataRepository, job: JobRecord): Promise<void> {
  const answer = await openDialog(PaymentDayDialog, { job, now: new Date() });
  if (!answer || !(await asItStands(jobAsOfNow(repository, job.id), jobIsCancelled))) return;
  savePaymentDay(repository, job.id, answer.day);
}

const savePaymentDay = (repository: DataRepository, jobId: string, day: Date | null) =>
  trackPendingWrite([{ path: repository.path('isler', jobId), update: { odemeGunu: day } }], 'Ödeme günü');

interface PaymentDayDialogProps {
  job: JobRecord;
  now: Date;
  /** A null day takes the promise away. */
  close: (answer?: { day: Date | null }) => void;
}

export function PaymentDayDialog({ job, now, close }: PaymentDayDialogProps) {
  const promised = job.odemeGunu;
  const isPast = promised !== null && daysBetween(promised, now) < 0;
  const [day, setDay] = useState(isPast ? null : promised);
  const rest = `Kalan ${formatLira(jobBalanceDue(job))}`;
  return (
    <DialogFrame
      title="Ne zaman ödeyecek?"
      actions={
        <>
          {promised && <Button onClick={() => close({ day: null })}>Günü kaldır</Button>}
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button variant="contained" disabled={day === null} onClick={() => close({ day })}>
            Kaydet
          </Button>
        </>
      }
    >
      <p style={{ margin: '0 0 12px' }}>
        {isPast ? `${rest} · söylediği gün (${formatDayMonth(promised)}) geçti; yeni gün seç.` : rest}
      </p>
      <PaymentDayPicker value={day} onChanged={setDay} />
    </DialogFrame>
  );
}
