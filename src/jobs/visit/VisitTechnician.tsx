import { useAppState } from '#/account/appState';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { AssigneeCard } from '#/jobs/views/AssigneeCard';
import { showsTechnician, type Visit } from '#/jobs/visit/visitSteps';
import { whoTookGoods } from '#/model/appointment';
import { computeUserRights } from '#/model/rights';
import { technicianWhoLeft } from '#/model/technicianWhoLeft';

/** Who does the work, or who was to do it before he left the team. */
export function VisitTechnician({ visit }: { visit: Visit }) {
  const session = useAppState();
  const { appointment, person, business } = visit;
  if (!showsTechnician(visit)) return null;

  const { atananUid, atananAd, durum, kapanis } = appointment;
  const mayChoose = computeUserRights(person, business).isOffice && durum === 'bekliyor' && !kapanis;
  const onChoose = mayChoose ? () => void pickTechnicianForAppointment(session, appointment) : undefined;
  const goods = whoTookGoods(appointment);
  // Done without one, it waits for nobody.
  if (!atananUid) return durum === 'tamam' ? null : <AssigneeCard hint={goods} onChoose={onChoose} />;
  const whoLeft = technicianWhoLeft(appointment, visit);
  if (whoLeft) {
    const hint = `${whoLeft} artık ekipte değil; yeni usta seç. ${goods}`;
    return <AssigneeCard hint={hint} onChoose={onChoose} />;
  }
  return <AssigneeCard name={atananAd || business.ekip[atananUid]?.ad} hint={goods} onChoose={onChoose} />;
}
