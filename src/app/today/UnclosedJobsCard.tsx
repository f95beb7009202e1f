/*
 * Joins unclosed visits with the jobs that still have money open, so that each row can say what is
 * left to collect. The visits come from the caller, the jobs live from the session, and a tap
 * opens the appointment.
 */
import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { useLive } from '#/data/useLive';
import { OverdueCard } from '#/jobs/dispatch/views/OverdueCard';
import { OverdueJobTexts } from '#/jobs/dispatch/views/OverdueJobTexts';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { jobBalanceDue } from '#/model/job';

interface UnclosedJobsCardProps {
  jobs: readonly AppointmentRecord[];
  now: Date;
  /** Without it, all of them stand here. */
  onSeeAll?: () => void;
}

/** Earlier work that still has to be closed, and what is to be collected for it. */
export function UnclosedJobsCard({ jobs, now, onSeeAll }: UnclosedJobsCardProps) {
  const business = useBusiness();
  const person = useCurrentUser();
  const receivable = useLive(useAppState().receivableJobs);
  // Keyed by the visit's id so that a row finds its amount without searching the jobs. Jobs that
  // haven't loaded give an empty map, and the rows simply show no amount.
  const owedByVisit = useMemo(
    () => new Map(receivable?.map((job) => [job.randevuId, jobBalanceDue(job)])),
    [receivable],
  );
  return (
    <OverdueCard
      title="Kapatılmamış işler"
      hint="Önceki günlerden açık kalan işler. Dokun, işi aç ve kapat."
      jobs={jobs}
      onSeeAll={onSeeAll}
    >
      {(job) => {
        // A visit without a job in the map and one with a balance of 0 both get an empty text; a
        // balance of 1500 is shown after "kalan".
        const owed = owedByVisit.get(job.id);
        return (
          <OverdueJobTexts
            job={job}
            now={now}
            hasTeam={business.isletme}
            more={owed ? `kalan ${formatLira(owed)}` : ''}
            onTap={() => openAppointment(job, person, business)}
          />
        );
      }}
    </OverdueCard>
  );
}
