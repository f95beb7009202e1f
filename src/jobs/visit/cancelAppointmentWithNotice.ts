import { cancelAppointment, undoAppointmentCancel } from '#/data/appointmentWrites';
import type { DataRepository } from '#/data/repository';
import { askCancelReason } from '#/jobs/AppointmentCancelDialog';
import { appointmentCancellationMessage } from '#/jobs/visit/visitMessages';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import type { PageHandle } from '#/kit/pages/usePage';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';

/** Cancels a visit. Who can be told is told; else the way back is offered. */
export async function cancelAppointmentWithNotice(
  repository: DataRepository,
  appointment: AppointmentRecord,
  customer: CustomerRecord | undefined,
  page: PageHandle<unknown>,
): Promise<void> {
  const reason = await askCancelReason(appointment);
  if (!reason || !page.isOpen()) return;
  if (!(await cancelAppointment(repository, appointment, reason))) return;
  if (customer && normalizePhoneForWhatsApp(customer.tel)) {
    showSnackMessage('Randevu iptal edildi.', 'Müşteriye haber ver', () =>
      openWhatsAppChat(
        customer.tel,
        appointmentCancellationMessage(customer, repository.business, appointment),
      ),
    );
  } else {
    showSnackMessage('Randevu iptal edildi.', 'Geri al', () =>
      undoAppointmentCancel(repository, appointment),
    );
  }
}
