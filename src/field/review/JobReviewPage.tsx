import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { JobReview } from '#/field/review/JobReview';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import IconLate from '~icons/ic/outline-assignment-late';

/** "Son kontrol": what the technician left behind, and what the office says to it. */
export function JobReviewPage({ appointmentId }: { appointmentId: string }) {
  const { value, error, retry } = useQuery(watchAppointment, appointmentId);
  return (
    <>
      <TopBar title="Son kontrol" />
      {value && (
        <PageWidthBox>
          <JobReview appointment={value} />
        </PageWidthBox>
      )}
      {value === null && <EmptyState icon={IconLate} message="İş bulunamadı." />}
      {value === undefined &&
        (error ? <ReadErrorView title="Son kontrol açılamadı" onRetry={retry} /> : <LoadingView />)}
    </>
  );
}
