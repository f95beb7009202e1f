import { useEffect, useMemo, useRef, useState } from 'react';
import { useCurrentUser } from '#/account/appState';
import { finishDraftOf } from '#/field/finish/finishDraft';
import type { FinishForm } from '#/field/finish/finishForm';
import { JobFinishScreen } from '#/field/finish/JobFinishScreen';
import { useOwnJobs } from '#/field/home/useOwnJobs';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import type { AppointmentRecord } from '#/model/appointment';
import IconEventBusy from '~icons/ic/outline-event-busy';

/** "İşi bitir": the technician closes a job on site, with all that he had typed when the phone died. */
export function FinishJobPage({ appointmentId }: { appointmentId: string }) {
  const { id: uid } = useCurrentUser();
  // In his list also one is seen that is taken away and given back: by itself it can't be read in between.
  const { value: jobs } = useOwnJobs();
  const found = jobs?.find(({ id }) => id === appointmentId);
  const isTaken = jobs !== undefined && !found;
  // A job that is taken away meanwhile stays on the page: what was done is still to be told.
  const job = useRef<AppointmentRecord>(undefined);
  job.current = found ?? job.current;
  const draft = useMemo(() => finishDraftOf(uid, appointmentId), [uid, appointmentId]);
  const [typed, setTyped] = useState<FinishForm>();
  useEffect(() => void draft.read().then(setTyped), [draft]);

  return (
    <>
      <TopBar title="İşi bitir" />
      {job.current && typed ? (
        <JobFinishScreen job={job.current} isTaken={isTaken} typed={typed} draft={draft} />
      ) : isTaken ? (
        <EmptyState icon={IconEventBusy} message="Bu iş artık listende yok." />
      ) : (
        <LoadingView />
      )}
    </>
  );
}
