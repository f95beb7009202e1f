/*
 * Offers the ways to reach the customer of a job: call him, open directions to his address and,
 * while the technician is on the way, tell him so. It depends on the job alone, apart from the
 * business, which is needed for the message.
 */
import { useAppState } from '#/account/appState';
import { tellCustomerOnTheWay } from '#/field/home/tellCustomerOnTheWay';
import { callPhone, launchExternalUrl } from '#/kit/outside/outside';
import { buildMapsSearchLink } from '#/kit/text/phones';
import { ContactButton, ContactButtons } from '#/kit/views/ContactButtons';
import type { AppointmentRecord } from '#/model/appointment';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDirections from '~icons/ic/outline-directions';

/** The customer's phone and door, one tap away. On the way there he can also be told. */
export function FieldContact({ job }: { job: AppointmentRecord }) {
  const { repository } = useAppState();
  // Trimmed first, so that a phone or address of nothing but spaces counts as missing.
  const phone = job.musteriTel.trim();
  const address = job.musteriAdres.trim();
  // Calling and directions keep their place and are merely disabled without a number or address.
  // The message button appears only while durum is 'yolda' and there is a phone.
  return (
    <ContactButtons>
      <ContactButton icon={IconCall} label="Ara" disabled={!phone} onPressed={() => callPhone(phone)} />
      <ContactButton
        icon={IconDirections}
        label="Yol tarifi"
        disabled={!address}
        onPressed={() => launchExternalUrl(buildMapsSearchLink(address))}
      />
      {job.durum === 'yolda' && phone && (
        <ContactButton
          icon={IconChat}
          label="Haber ver"
          outlined
          onPressed={() => tellCustomerOnTheWay(job, repository.business)}
        />
      )}
    </ContactButtons>
  );
}
