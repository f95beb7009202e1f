import Button from '@mui/material/Button';
import { useMemo } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { addJob } from '#/customers/card/addJob';
import { CustomerJobRow } from '#/customers/card/CustomerJobRow';
import { FirstThree } from '#/customers/card/FirstThree';
import { LoadErrorRow } from '#/customers/card/LoadErrorRow';
import type { Watched } from '#/data/useWatch';
import { showJobActions } from '#/jobs/actions/showJobActions';
import { appointmentPage, debtEntryPage } from '#/jobs/pages';
import { ActionButton } from '#/kit/controls/ActionButton';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import { type DoneWork, workHistory } from '#/model/jobOfVisit';
import IconBuild from '~icons/ic/outline-build';
import IconNote from '~icons/ic/outline-note-add';
import IconAdd from '~icons/ic/round-add';

interface JobsSectionProps {
  customer: CustomerRecord;
  jobs: Watched<JobRecord[]>;
  /** Those that were made; undefined until they are known. */
  visits: readonly AppointmentRecord[] | undefined;
  /** Without a line the phone has only those that it happened to keep. Undefined until that is known. */
  isComplete: boolean | undefined;
  now: Date;
  /** Where the balance with its buttons isn't shown yet. */
  offersDebt: boolean;
}

export function JobsSection(section: JobsSectionProps) {
  const { customer, jobs, visits, isComplete, now, offersDebt } = section;
  const { repository } = useAppState();
  const page = usePage();
  const { usesCashDesk, canSell } = useRights();
  const add = canSell && (
    <ActionButton startIcon={<IconAdd />} onClick={() => addJob(repository, page, customer, visits)}>
      İş ekle
    </ActionButton>
  );
  const addDebt = offersDebt && usesCashDesk && (
    <Button startIcon={<IconNote />} onClick={() => pushScreen(debtEntryPage, { customer })}>
      Borç yaz
    </Button>
  );
  const history = useMemo(() => jobs.value && workHistory(jobs.value, visits ?? []), [jobs.value, visits]);
  const open = (job: DoneWork) =>
    job.visit
      ? pushScreen(appointmentPage, { appointmentId: job.visit.id })
      : showJobActions(repository, job);
  if (history?.length) {
    return (
      <div>
        <FirstThree title="Son işler" items={history} trailing={add}>
          {(job) => <CustomerJobRow key={job.id} job={job} now={now} onTap={() => open(job)} />}
        </FirstThree>
        {isComplete === false && <Note>Diğer işler internet gelince görünür.</Note>}
        {addDebt}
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
      {isKnown && addDebt}
      {!isKnown && !jobs.error && <LoadingView />}
      {!jobs.value && Boolean(jobs.error) && (
        <LoadErrorRow message="İşler okunamadı. İnterneti kontrol edip yeniden dene." onRetry={jobs.retry} />
      )}
    </section>
  );
}
