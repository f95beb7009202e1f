import Button from '@mui/material/Button';
import { useAppState, useRights } from '#/account/appState';
import { CustomerJobRow } from '#/customers/card/CustomerJobRow';
import { FirstThree } from '#/customers/card/FirstThree';
import { LoadErrorRow } from '#/customers/card/LoadErrorRow';
import type { Watched } from '#/data/useWatch';
import { showJobActions } from '#/jobs/actions/showJobActions';
import { debtEntryPage, jobFormPage } from '#/jobs/pages';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import type { CustomerRecord } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import IconBuild from '~icons/ic/outline-build';
import IconNote from '~icons/ic/outline-note-add';
import IconAdd from '~icons/ic/round-add';

interface JobsSectionProps {
  customer: CustomerRecord;
  jobs: Watched<JobRecord[]>;
  /** Without a line the phone has only those that it happened to keep. Undefined until that is known. */
  isComplete: boolean | undefined;
  now: Date;
  /** Where the balance with its buttons isn't shown yet. */
  offersDebt: boolean;
}

export function JobsSection({ customer, jobs, isComplete, now, offersDebt }: JobsSectionProps) {
  const { repository } = useAppState();
  const { usesCashDesk, canSell } = useRights();
  const add = canSell && (
    <Button startIcon={<IconAdd />} onClick={() => pushScreen(jobFormPage, { customer })}>
      İş ekle
    </Button>
  );
  if (jobs.value?.length) {
    return (
      <div>
        <FirstThree title="Son işler" items={jobs.value} trailing={add}>
          {(job) => (
            <CustomerJobRow key={job.id} job={job} now={now} onTap={() => showJobActions(repository, job)} />
          )}
        </FirstThree>
        {isComplete === false && <Note>Diğer işler internet gelince görünür.</Note>}
      </div>
    );
  }
  const isKnown = jobs.value && isComplete !== undefined;
  return (
    <section>
      <SectionHeading title="Son işler" trailing={add} />
      {isKnown && (
        <IconNoticeRow
          icon={IconBuild}
          message={isComplete ? 'Henüz iş kaydı yok.' : 'İşler internet gelince görünür.'}
        />
      )}
      {isKnown && offersDebt && usesCashDesk && (
        <Button startIcon={<IconNote />} onClick={() => pushScreen(debtEntryPage, { customer })}>
          Borç yaz
        </Button>
      )}
      {!isKnown && !jobs.error && <LoadingView />}
      {!jobs.value && Boolean(jobs.error) && (
        <LoadErrorRow message="İşler okunamadı. İnterneti kontrol edip yeniden dene." onRetry={jobs.retry} />
      )}
    </section>
  );
}
