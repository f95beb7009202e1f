/*
 * Watches one job by its id and chooses what fills the page: the form once the job is there,
 * otherwise a bare title bar with a message, an error with retry, or a loading view.
 */
import { useQuery } from '#/account/useQuery';
import { watchJob } from '#/data/jobQueries';
import { JobWithForm } from '#/field/form/JobWithForm';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import IconForm from '~icons/ic/outline-description';

/** One job as its service form: signed by the customer, sent to him, and then closed. */
export function JobDetailPage({ jobId, appointmentId }: { jobId: string; appointmentId?: string }) {
  const { value: job, error, retry } = useQuery(watchJob, jobId);
  // A job in hand is shown even if `error` is set. Below, null means there is no such job, and
  // undefined that no answer has come yet.
  if (job) return <JobWithForm job={job} visitId={appointmentId} />;
  return (
    <>
      <TopBar title="Servis formu" pageWidth="1152px" />
      {job === null && <EmptyState icon={IconForm} message="İş bulunamadı; silinmiş olabilir." />}
      {job === undefined &&
        (error ? <ReadErrorView title="İş açılamadı" onRetry={retry} /> : <LoadingView />)}
    </>
  );
}
