import type { AppointmentRecord } from '#/model/appointment';

export function AppointmentDetails({ appointment }: { appointment: AppointmentRecord }) {
  return <h1>{appointment.musteriAd}</h1>;
}
