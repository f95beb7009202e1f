import { useAppState } from '#/account/appState';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { AssigneeCard } from '#/jobs/views/AssigneeCard';
import { isTechnicianInTeam, showsTechnician, type Visit } from '#/jobs/visit/visitSteps';
import { computeUserRights } from '#/model/rights';

/** Who does the work, or who was to do it before he left the team. */
export function VisitTechnician({ visit }: { visit: Visit }) {
  const session = useAppState();
  const { appointment, person, business } = visit;
  if (!showsTechnician(visit)) return null;

  const { atananUid, atananAd, durum, kapanis } = appointment;
  const mayChoose = computeUserRights(person, business).isOffice && durum === 'bekliyor' && !kapanis;
  const onChoose = mayChoose ? () => void pickTechnicianForAppointment(session, appointment) : undefined;
  if (!atananUid) return <AssigneeCard onChoose={onChoose} />;
  if (!isTechnicianInTeam(visit)) {
    const hint = `${atananAd || 'Önceki usta'} artık ekipte değil; yeni usta seç.`;
    return <AssigneeCard hint={hint} onChoose={onChoose} />;
  }
  return <AssigneeCard name={atananAd || business.ekip[atananUid]?.ad} onChoose={onChoose} />;
}
