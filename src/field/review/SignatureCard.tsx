import { useAppState } from '#/account/appState';
import { openAppointmentServiceForm } from '#/field/formpdf/openAppointmentServiceForm';
import { ActionButton } from '#/kit/controls/ActionButton';
import { SignatureThumbnail } from '#/kit/signature/SignatureThumbnail';
import type { AppointmentRecord } from '#/model/appointment';
import IconForm from '~icons/ic/outline-description';
import IconDraw from '~icons/ic/outline-draw';
import styles from './SignatureCard.module.css';

/** Whether the customer signed for the work, and the form that he gets of it. */
export function SignatureCard({ appointment }: { appointment: AppointmentRecord }) {
  const { repository } = useAppState();
  const { musteriImza, musteriImzaAd } = appointment;
  return (
    <div className={styles.card}>
      {musteriImza ? (
        <SignatureThumbnail image={musteriImza} />
      ) : (
        <IconDraw className={styles.icon} aria-hidden />
      )}
      <span className={styles.text}>
        {musteriImza ? `Müşteri imzaladı: ${musteriImzaAd}` : 'Müşteri imzası yok'}
      </span>
      <ActionButton
        startIcon={<IconForm />}
        onClick={() => openAppointmentServiceForm(repository, appointment)}
      >
        Servis formu
      </ActionButton>
    </div>
  );
}
