import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { OpenMeeting } from '#/jobs/meeting/OpenMeeting';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import IconEventBusy from '~icons/ic/outline-event-busy';

export function SalesMeetingPage({ appointmentId }: { appointmentId: string }) {
  const { value: meeting, error, retry } = useQuery(watchAppointment, appointmentId);
  if (meeting) return <OpenMeeting meeting={meeting} />;
  return (
    <>
      <TopBar title="Görüşme" pageWidth="880px" />
      {meeting === null && (
        <EmptyState icon={IconEventBusy} message="Görüşme bulunamadı; silinmiş olabilir." />
      )}
      {meeting === undefined &&
        (error ? <ReadErrorView title="Görüşme açılamadı" onRetry={retry} /> : <LoadingView />)}
    </>
  );
}
