import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { AppointmentDetails } from '#/jobs/visit/AppointmentDetails';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import IconEventBusy from '~icons/ic/outline-event-busy';

/** One visit with everything around it, as the office and whoever works alone see it. */
export function AppointmentPage({ appointmentId }: { appointmentId: string }) {
  const { value, error, retry } = useQuery(watchAppointment, appointmentId);
  return (
    <>
      <TopBar title="İş" />
      {value && <AppointmentDetails appointment={value} />}
      {value === null && <EmptyState icon={IconEventBusy} message="İş bulunamadı; silinmiş olabilir." />}
      {value === undefined &&
        (error ? <ReadErrorView title="İş açılamadı" onRetry={retry} /> : <LoadingView />)}
    </>
  );
}
