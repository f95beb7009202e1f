import { useAppState } from '#/account/appState';
import { tellCustomerOnTheWay } from '#/field/home/tellCustomerOnTheWay';
import { callPhone, launchExternalUrl } from '#/kit/outside/outside';
import { buildMapsSearchLink } from '#/kit/text/phones';
import type { AppointmentRecord } from '#/model/appointment';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDirections from '~icons/ic/outline-directions';
import styles from './FieldContact.module.css';

/** The customer's phone and door, one tap away. On the way there he can also be told. */
export function FieldContact({ job }: { job: AppointmentRecord }) {
  const { repository } = useAppState();
  const phone = job.musteriTel.trim();
  const address = job.musteriAdres.trim();
  return (
    <div className={styles.buttons}>
      <button type="button" disabled={!phone} onClick={() => callPhone(phone)}>
        <IconCall aria-hidden />
        Ara
      </button>
      <button
        type="button"
        disabled={!address}
        onClick={() => launchExternalUrl(buildMapsSearchLink(address))}
      >
        <IconDirections aria-hidden />
        Yol tarifi
      </button>
      {job.durum === 'yolda' && phone && (
        <button
          type="button"
          className={styles.tell}
          onClick={() => tellCustomerOnTheWay(job, repository.business)}
        >
          <IconChat aria-hidden />
          Haber ver
        </button>
      )}
    </div>
  );
}
