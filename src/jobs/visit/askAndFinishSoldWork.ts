import { deviceEditorPage } from '#/customers/pages';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { finishSoldWork } from '#/data/appointmentWrites';
import { asItStands } from '#/data/asItStands';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, visitIsOver } from '#/model/appointmentState';

/** Nothing is written for it: with a job of its own, the customer would owe it beside its sale. */
export async function askAndFinishSoldWork(
  repository: DataRepository,
  appointment: AppointmentRecord,
): Promise<void> {
  const isDone = await confirmAction({
    title: 'Satılan iş bitti mi?',
    text: `${appointment.musteriAd || 'Müşteri'} işi son kontrole geçer; ödeme satışta alınır.`,
    yes: 'Bitti',
    destructive: false,
  });
  if (!isDone) return;
  const latest = await asItStands(
    appointmentAsOfNow(repository, appointment.id),
    (one) => visitIsOver(one) ?? begunMeanwhile(appointment, one),
  );
  if (!latest) return;
  finishSoldWork(repository, latest.id);
  const { musteriId } = latest;
  if (!musteriId) return;
  // A technician is asked on the page on which he finishes.
  showSnackMessage('İş bitti. Yeni cihaz taktın mı?', 'Cihaz ekle', () =>
    pushScreen(deviceEditorPage, { customerId: musteriId }),
  );
}
