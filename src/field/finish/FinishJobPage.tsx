import { useEffect, useMemo, useRef, useState } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { watchAppointment } from '#/data/appointmentQueries';
import { useWatch } from '#/data/useWatch';
import { finishDraftOf } from '#/field/finish/finishDraft';
import type { FinishForm } from '#/field/finish/finishForm';
import { JobFinishScreen } from '#/field/finish/JobFinishScreen';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import type { AppointmentRecord } from '#/model/appointment';
import IconEventBusy from '~icons/ic/outline-event-busy';

/** "İşi bitir": the technician closes a job on site, with all that he had typed when the phone died. */
export function FinishJobPage({ appointmentId }: { appointmentId: string }) {
  const { repository } = useAppState();
  const { id: uid } = useCurrentUser();
  const { value: found } = useWatch(
    () => watchAppointment(repository, appointmentId),
    [repository, appointmentId],
  );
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
        <JobFinishScreen job={job.current} typed={typed} draft={draft} />
      ) : found === null ? (
        <EmptyState icon={IconEventBusy} message="Bu iş artık listende yok." />
      ) : (
        <LoadingView />
      )}
    </>
  );
}
