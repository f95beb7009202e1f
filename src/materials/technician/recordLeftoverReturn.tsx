/*
 * Runs a return from start to finish: refuse if nothing is held, ask for quantities and reason,
 * cap them at what is held, find the job, then store one request. The custody itself isn't touched
 * here. The sheet only collects texts; returnedLines and leftoverReturnFields turn them into the
 * stored request, so `held` must stay the same record throughout.
 */
import Button from '@mui/material/Button';
import { useState } from 'react';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { Note } from '#/kit/views/Note';
import { areReadable, CountedLines } from '#/materials/CountedLines';
import {
  brokenReason,
  cancelledJobOfReturn,
  leftoverReturnFields,
  type ReturnReason,
  returnedLines,
  returnPrefill,
  returnReasons,
} from '#/materials/technician/leftoverReturn';
import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCustodyRecord } from '#/model/stockCustody';
import IconReturn from '~icons/ic/round-assignment-return';

interface CancelledJob {
  job: AppointmentRecord;
  /** What was handed over for it. */
  lines: readonly MaterialLine[];
}

/**
 * Sends material from a vehicle back to the depot. It leaves the vehicle once the depot has counted it. `cancelled` is the
 * job that he returns it for, if he said so; else it may be for one of `others`.
 */
export async function recordLeftoverReturn(
  repository: DataRepository,
  held: StockCustodyRecord | null,
  cancelled?: CancelledJob,
  others: readonly CancelledJob[] = [],
): Promise<void> {
  // Covers both a missing custody and an empty one, so the sheet never opens without lines.
  if (!held || held.lines.length === 0) return showSnackMessage('Zimmetinde iade edilecek malzeme yok.');
  const answer = await openDialog(ReturnSheet, { lines: held.lines, cancelled });
  if (!answer) return;
  // Texts match held lines by position. More than is held is cut down to it, and blank or zero
  // lines drop out: with 3 held, "5" returns 3.
  const lines = returnedLines(held.lines, answer.typed);
  // Has to come after the reading, since a submitted sheet can still hold nothing but blanks or
  // zeros.
  if (lines.length === 0) return showSnackMessage('İade edilecek miktarı yaz.');

  // A job named by the caller wins, whatever the quantities. Otherwise the first cancelled job
  // whose leftovers must be part of the return is taken: with 5 held and 2 of them left by a job,
  // returning 3 names no job, but returning 4 does. The empty object lets `job` be undefined when
  // neither applies.
  const { job } = cancelled ?? cancelledJobOfReturn(lines, held.lines, others) ?? {};
  // The holder and the person are kept apart, because material in a team vehicle is booked on the
  // vehicle while a technician sends it back.
  const fields = leftoverReturnFields(
    { holderId: held.id, lines, reason: answer.reason, job },
    { uid: repository.person.id, name: repository.actorName },
    new Date(),
  );
  // The new id makes this a request of its own, so several returns from one custody don't
  // overwrite each other. The write isn't awaited; the message follows at once.
  trackPendingWrite([{ path: repository.path('malzemeTalepleri', newId()), set: fields }], 'İade');
  showSnackMessage('İade depoya gitti; depo teslim alınca aracından düşer.');
}

interface ReturnSheetProps {
  lines: readonly MaterialLine[];
  cancelled: CancelledJob | undefined;
  close: (answer?: { typed: string[]; reason: ReturnReason }) => void;
}

function ReturnSheet({ lines, cancelled, close }: ReturnSheetProps) {
  // Only a starting value: the reason can be changed, and choosing another one doesn't detach the
  // job passed as `cancelled`.
  const [reason, setReason] = useState<ReturnReason>(cancelled ? 'İş iptal oldu' : 'Artan malzeme');
  // Computed once, so the array keeps its identity for the unsaved-changes check. Without a
  // cancelled job all quantities start blank; with one, each is the smaller of what the job left
  // and what is held.
  const [prefilled] = useState(() => returnPrefill(lines, cancelled?.lines ?? []));
  const [typed, setTyped] = useState(prefilled);
  return (
    <SheetFrame
      title="Depoya iade"
      onSubmit={() => areReadable(lines, typed) && close({ typed, reason })}
      actions={
        <Button type="submit" variant="contained" fullWidth startIcon={<IconReturn />}>
          Depoya iade et
        </Button>
      }
    >
      <UnsavedChangesGuard isDirty={() => typed !== prefilled} />
      <DialogColumn>
        {cancelled && <b>{cancelled.job.musteriAd}</b>}
        <SingleChoice label="Sebep" options={returnReasons} value={reason} onChosen={setReason} />
        <CountedLines
          lines={lines}
          label="İade"
          detailOf={(line) => `Üzerinde: ${formatQuantityAndUnit(line.miktar, line.birim)}`}
          typed={typed}
          onTyped={setTyped}
        />
        <Note>
          {reason === brokenReason
            ? 'Bozuk malzeme stoğa geri eklenmez.'
            : 'Depo teslim alınca stoğa geri eklenir, aracından düşer.'}
        </Note>
      </DialogColumn>
    </SheetFrame>
  );
}
