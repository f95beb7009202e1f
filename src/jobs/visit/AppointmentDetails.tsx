import { useAppState, useRights } from '#/account/appState';
import { ContractFeeCard } from '#/contracts/upkeep/ContractFeeCard';
import { mayReopenCancelledAppointment, undoAppointmentCancel } from '#/data/appointmentWrites';
import { ProofPhotosSection } from '#/field/review/ProofPhotosSection';
import { CancelledAppointmentNotice } from '#/jobs/views/CancelledAppointmentNotice';
import { useVisit } from '#/jobs/visit/useVisit';
import { VisitContact } from '#/jobs/visit/VisitContact';
import { VisitHeader } from '#/jobs/visit/VisitHeader';
import { VisitSteps } from '#/jobs/visit/VisitSteps';
import { VisitTechnician } from '#/jobs/visit/VisitTechnician';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import type { AppointmentRecord } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';
import styles from './AppointmentDetails.module.css';

export function AppointmentDetails({ appointment }: { appointment: AppointmentRecord }) {
  const { repository } = useAppState();
  const visit = useVisit(appointment);
  const { isOffice } = useRights();
  const contractId = isOffice ? contractIdFromVisitId(appointment.id) : null;
  const mayReopen = mayReopenCancelledAppointment(visit.person, visit.business, appointment);
  return (
    <div className={styles.body}>
      <PageWidthBox>
        <div className={styles.parts}>
          <VisitHeader visit={visit} />
          {visit.customer && <VisitContact customer={visit.customer} visit={visit} />}
          <VisitTechnician visit={visit} />
          {appointment.durum === 'iptal' ? (
            <CancelledAppointmentNotice
              appointment={appointment}
              onUndo={mayReopen ? () => undoAppointmentCancel(repository, appointment) : undefined}
            />
          ) : (
            <VisitSteps visit={visit} />
          )}
          <ProofPhotosSection photos={appointment.kanitFotolari} />
          {contractId && visit.customer && appointment.durum !== 'iptal' && (
            <ContractFeeCard
              contractId={contractId}
              customer={visit.customer}
              visitTime={appointment.zaman}
              isSettled={appointment.durum === 'tamam'}
            />
          )}
        </div>
      </PageWidthBox>
    </div>
  );
}
