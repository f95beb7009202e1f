import { TopBar } from '#/kit/frames/TopBar';
import { LoadingView } from '#/kit/views/LoadingView';

/** The technician closes a job on site. */
export function FinishJobPage(_: { appointmentId: string }) {
  return (
    <>
      <TopBar title="İşi bitir" />
      <LoadingView />
    </>
  );
}
