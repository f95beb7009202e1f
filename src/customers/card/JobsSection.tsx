import { useAppState } from '#/account/appState';
import { CustomerJobRow } from '#/customers/card/CustomerJobRow';
import { FirstThree } from '#/customers/card/FirstThree';
import { LoadErrorRow } from '#/customers/card/LoadErrorRow';
import type { Watched } from '#/data/useWatch';
import { showJobActions } from '#/jobs/actions/showJobActions';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import type { JobRecord } from '#/model/job';
import IconBuild from '~icons/ic/outline-build';

export function JobsSection({ jobs, now }: { jobs: Watched<JobRecord[]>; now: Date }) {
  const { repository } = useAppState();
  if (jobs.value?.length) {
    return (
      <FirstThree title="Son işler" items={jobs.value}>
        {(job) => (
          <CustomerJobRow key={job.id} job={job} now={now} onTap={() => showJobActions(repository, job)} />
        )}
      </FirstThree>
    );
  }
  return (
    <section>
      <SectionHeading title="Son işler" />
      {jobs.value && <IconNoticeRow icon={IconBuild} message="Henüz iş kaydı yok." />}
      {!jobs.value && !jobs.error && <LoadingView />}
      {!jobs.value && Boolean(jobs.error) && (
        <LoadErrorRow message="İşler okunamadı. İnterneti kontrol edip yeniden dene." onRetry={jobs.retry} />
      )}
    </section>
  );
}
