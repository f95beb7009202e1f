import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { customerPage } from '#/customers/pages';
import { appointmentEditorPage } from '#/jobs/pages';
import { cancelAppointmentWithNotice } from '#/jobs/visit/cancelAppointmentWithNotice';
import type { VisitOnPage } from '#/jobs/visit/useVisit';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import { isAppointmentOpen, isOpenUrgentAppointment } from '#/model/appointmentState';
import { customerDisplayName } from '#/model/customer';
import { computeUserRights } from '#/model/rights';
import styles from './VisitHeader.module.css';

/** Whose visit it is and what for, with what can be changed about it. */
export function VisitHeader({ visit }: { visit: VisitOnPage }) {
  const { appointment, customer, person, business } = visit;
  const { repository } = useAppState();
  const page = usePage();
  const mayChange =
    isAppointmentOpen(appointment) && (!business.isletme || computeUserRights(person, business).isOffice);
  const what = joinNonBlankWithDot([appointment.aciklama, appointment.cihazBaslik]);
  return (
    <div>
      <div className={styles.top}>
        <h2 className={styles.name}>
          {customer ? (
            <button type="button" onClick={() => pushScreen(customerPage, { customerId: customer.id })}>
              {customerDisplayName(customer)}
            </button>
          ) : (
            appointment.musteriAd
          )}
        </h2>
        {isOpenUrgentAppointment(appointment) && <StatusNote tone="hata">Acil</StatusNote>}
        <span className={styles.actions}>
          {mayChange && customer && (
            <Button onClick={() => pushScreen(appointmentEditorPage, { customer, appointment })}>
              Düzenle
            </Button>
          )}
          <MoreActionsMenu
            tooltip="Diğer işlemler"
            actions={
              mayChange
                ? [
                    {
                      label: 'Randevuyu iptal et',
                      detail: 'Sonra "Geri al" ile açılır.',
                      destructive: true,
                      onSelected: () => cancelAppointmentWithNotice(repository, appointment, customer, page),
                    },
                  ]
                : []
            }
          />
        </span>
      </div>
      {what && <p className={styles.what}>{what}</p>}
    </div>
  );
}
