import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { contractOfVisit } from '#/data/contractQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { jobFormPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { chargesVisits } from '#/model/contract';

/** What the customer owes for approved work: until somebody writes it or says "nothing", it waits in a list. */
export async function askForAmount(
  repository: DataRepository,
  { id, musteriAd }: Pick<AppointmentRecord, 'id' | 'musteriAd'>,
): Promise<void> {
  const contract = await contractOfVisit(repository, id);
  // "Tutar yok" would let it go, though the contract reads as if nothing were left to do.
  const agreed =
    contract && chargesVisits(contract) ? ` Sözleşmede ziyaret ücreti ${formatLira(contract.ucret)}.` : '';
  const writeAmount = () => pushScreen(jobFormPage, { appointmentId: id });
  const answer = await ask({
    title: 'Müşteri tutarını yaz',
    text: `${musteriAd} işi teslim edildi, müşteriden alınacak tutar yazılmadı.${agreed} Ücretsizse (ör. garanti) "Tutar yok"u seç. "Sonra" dersen "Tutarı yazılmayan işler"de bekler.`,
    answers: { 'Tutar yok': 'none', Sonra: 'later', 'Tutarı yaz': 'write' },
  });
  if (answer === 'write') await writeAmount();
  if (answer !== 'none') return;
  const job = await asItStands(appointmentAsOfNow(repository, id), ({ isId }) =>
    isId ? 'Bu işin tutarı bu arada yazıldı.' : null,
  );
  if (!job) return;
  trackPendingWrite(
    [{ path: repository.path('randevular', id), update: { tutar: 'yok' } }],
    'Müşteri tutarı',
  );
  // The row is gone: who only meant "Sonra" would never find it again.
  showSnackMessage(`${musteriAd}: müşteriden tutar alınmıyor.`, 'Tutarı yaz', writeAmount);
}
