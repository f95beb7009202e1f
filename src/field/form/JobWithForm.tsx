import { TopBar } from '#/kit/frames/TopBar';
import { formatLira } from '#/kit/text/money';
import { EmptyState } from '#/kit/views/EmptyState';
import { type JobRecord, jobTotal, jobWorkSummary } from '#/model/job';
import IconForm from '~icons/ic/outline-description';

export function JobWithForm({ job }: { job: JobRecord; visitId: string | undefined }) {
  return (
    <>
      <TopBar title="Servis formu" />
      <EmptyState icon={IconForm} title={jobWorkSummary(job)} message={formatLira(jobTotal(job))} />
    </>
  );
}
