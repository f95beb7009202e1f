import { requestDocumentNumber } from '#/data/dataFunctions';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';

/** The form of a visit that isn't booked as a job yet: it shows the work, not the prices. */
export async function openAppointmentServiceForm(
  repository: DataRepository,
  appointment: AppointmentRecord,
): Promise<void> {
  const { id, formNo } = appointment;
  const number =
    formNo ?? (await requestDocumentNumber(repository, 'form', { collection: 'randevular', id }));
  if (!number) {
    showSnackMessage('Servis formunun numarası bağlanınca verilir; internet gelince formu yeniden aç.');
  }
}
