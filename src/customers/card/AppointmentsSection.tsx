import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { AppointmentCard } from '#/customers/appointments/AppointmentCard';
import { openVisitsOf, visitKindFor } from '#/customers/card/customerVisits';
import { useLive } from '#/data/useLive';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { CustomerRecord } from '#/model/customer';
import styles from './CustomerSections.module.css';

/** What is still to be done for this customer, also when its day has passed. */
export function AppointmentsSection({ customer, now }: { customer: CustomerRecord; now: Date }) {
  const all = useLive(useAppState().openAppointments);
  const business = useBusiness();
  const kind = visitKindFor(customer, useCurrentUser(), business);
  const planned = useMemo(
    () => openVisitsOf(all ?? [], { customerId: customer.id, business, now }),
    [all, customer.id, business, now],
  );
  if (planned.length === 0) return null;
  return (
    <section>
      <SectionHeading title={kind === 'gorusme' ? 'Görüşmeler' : 'Randevular'} />
      <div className={styles.appointments}>
        {planned.map((one) => (
          <AppointmentCard key={one.id} appointment={one} showsDate isOnCustomersPage />
        ))}
      </div>
    </section>
  );
}
