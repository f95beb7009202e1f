import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { AppointmentCard } from '#/customers/appointments/AppointmentCard';
import { openVisitsOf, visitKindFor } from '#/customers/card/customerVisits';
import { useLive } from '#/data/useLive';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { CustomerRecord } from '#/model/customer';
import styles from './CustomerSections.module.css';

/** What still lies ahead with this customer. */
export function AppointmentsSection({ customer, now }: { customer: CustomerRecord; now: Date }) {
  const all = useLive(useAppState().openAppointments);
  const kind = visitKindFor(customer, useCurrentUser(), useBusiness());
  const planned = useMemo(() => openVisitsOf(all ?? [], customer.id, now), [all, customer.id, now]);
  if (planned.length === 0) return null;
  return (
    <section className={styles.appointments}>
      <SectionHeading title={kind === 'gorusme' ? 'Görüşmeler' : 'Randevular'} />
      {planned.map((one) => (
        <AppointmentCard key={one.id} appointment={one} showsDate />
      ))}
    </section>
  );
}
