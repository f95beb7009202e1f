import { useAppState, useBusiness } from '#/account/appState';
import { CardsSection } from '#/app/today/sales/CardsSection';
import { salesVisits } from '#/app/today/sales/salesDay';
import { AppointmentCard } from '#/customers/appointments/AppointmentCard';
import { useLive } from '#/data/useLive';

/** For who sells beside other work, on a home that is made for that. */
export function TodaysMeetings({ now }: { now: Date }) {
  const appointments = useLive(useAppState().openAppointments);
  const { meetings } = salesVisits(appointments ?? [], useBusiness(), now);
  if (meetings.length === 0) return null;
  return (
    <CardsSection title={`Bugünkü görüşmeler · ${meetings.length}`}>
      {meetings.map((visit) => (
        <AppointmentCard key={visit.id} appointment={visit} />
      ))}
    </CardsSection>
  );
}
