import { isTechnicianInTeam, showsTechnician, type Visit } from '#/field/visit/visitSteps';
import { AssigneeCard } from '#/jobs/views/AssigneeCard';

/** Who does the work, or who did it before he left the team. */
export function VisitTechnician({ visit }: { visit: Visit }) {
  if (!showsTechnician(visit)) return null;
  const { atananUid, atananAd } = visit.appointment;
  if (!atananUid) return <AssigneeCard />;
  if (!isTechnicianInTeam(visit)) {
    return <AssigneeCard hint={`${atananAd || 'Önceki usta'} artık ekipte değil; yeni usta seç.`} />;
  }
  return <AssigneeCard name={atananAd || visit.business.ekip[atananUid]?.ad} />;
}
