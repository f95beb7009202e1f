import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { jobFormPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';

/** What the customer owes for approved work: until somebody writes it or says "nothing", it waits in a list. */
export async function askForAmount(
  repository: DataRepository,
  { id, musteriAd }: Pick<AppointmentRecord, 'id' | 'musteriAd'>,
): Promise<void> {
  const answer = await ask({
    title: 'Müşteri tutarını yaz',
    text: `${musteriAd} işi teslim edildi, müşteriden alınacak tutar yazılmadı. Ücretsizse (ör. garanti) "Tutar yok"u seç. "Sonra" dersen "Tutarı yazılmayan işler"de bekler.`,
    answers: { 'Tutar yok': 'none', Sonra: 'later', 'Tutarı yaz': 'write' },
  });
  if (answer === 'write') await pushScreen(jobFormPage, { appointmentId: id });
  if (answer === 'none') {
    trackPendingWrite(
      [{ path: repository.path('randevular', id), update: { tutar: 'yok' } }],
      'Müşteri tutarı',
    );
  }
}
