import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { watchJob } from '#/data/jobQueries';
import { OpenJobForm } from '#/jobs/jobForm/OpenJobForm';
import type { JobFormProps } from '#/jobs/pages';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import type { JobRecord } from '#/model/job';
import IconEventBusy from '~icons/ic/outline-event-busy';

export function JobFormPage(props: JobFormProps) {
  if ('job' in props) return <WrittenJob opened={props.job} />;
  if ('appointmentId' in props) return <JobOfVisit appointmentId={props.appointmentId} />;
  const { customer, device, workKinds } = props;
  return <OpenJobForm opened={{ customerId: customer.id, deviceId: device?.id, workKinds }} />;
}

/** The job as others change it meanwhile: what it used and what was paid count from there. */
function WrittenJob({ opened }: { opened: JobRecord }) {
  const { value: job = opened } = useQuery(watchJob, opened.id);
  if (!job) return <NotFound title="İşi düzenle" />;
  return <OpenJobForm opened={{ customerId: job.musteriId, job }} />;
}

function JobOfVisit({ appointmentId }: { appointmentId: string }) {
  const { value, error, retry } = useQuery(watchAppointment, appointmentId);
  if (value) return <OpenJobForm opened={{ customerId: value.musteriId, appointment: value }} />;
  if (value === null) return <NotFound title="İşi bitir" />;
  return (
    <>
      <TopBar title="İşi bitir" />
      {error ? <ReadErrorView title="İş açılamadı" onRetry={retry} /> : <LoadingView />}
    </>
  );
}

const NotFound = ({ title }: { title: string }) => (
  <>
    <TopBar title={title} />
    <EmptyState icon={IconEventBusy} message="İş bulunamadı; silinmiş olabilir." />
  </>
);
