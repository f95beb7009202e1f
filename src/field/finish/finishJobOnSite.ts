import { commitCounted } from '#/data/pendingWrites';
import { photoQueue } from '#/data/photos/photoQueue';
import type { DataRepository } from '#/data/repository';
import { completionOf } from '#/field/finish/completionOf';
import { canFinishJob, type Finish } from '#/field/finish/finishState';
import { installedDeviceWrites } from '#/field/finish/jobFinishWrites';
import { saveJobCompletion, unsavedCompletions } from '#/field/finish/saveJobCompletion';
import { allUsedQuestion, deliveredLinesLeftEmpty } from '#/field/finish/usedMaterial';
import { ask } from '#/kit/dialogs/ask';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

interface FinishingPage {
  isOpen(): boolean;
  /** The technician would rather write what he used: empty fields are errors from now on. */
  wantQuantities(): void;
  /** Every field that was left empty gets what was delivered. */
  fillQuantities(): void;
}

/** True once the phone keeps the finished job and sends it, with or without a connection. */
export async function finishJobOnSite(
  repository: DataRepository,
  finish: Finish,
  page: FinishingPage,
): Promise<boolean> {
  if (!canFinishJob(finish) || !(await isUseSettled(finish, page))) return false;
  if (!(await isSignatureSettled(repository, finish)) || !page.isOpen()) return false;

  await photoQueue
    .attachQueuedPhotos(finish.form.photos.map(({ yol }) => yol))
    .catch((error) => console.error('Fotoğraf kayda bağlanamadı: ', error));
  const completion = completionOf(finish, new Date());
  // A device is refused with its job, which tells it and keeps both.
  for (const write of installedDeviceWrites(completion, repository)) commitCounted([write]).catch(() => {});
  await unsavedCompletions.addUnsavedCompletion(repository.person.id, completion);
  saveJobCompletion(repository, completion);
  return true;
}

async function isUseSettled({ delivered }: Finish, page: FinishingPage): Promise<boolean> {
  const empty = deliveredLinesLeftEmpty(delivered);
  if (empty.length === 0) return true;
  const allUsed = await ask({
    title: 'Hepsi kullanıldı mı?',
    text: allUsedQuestion(empty),
    answers: { 'Hayır, miktarı yazacağım': false, 'Evet, hepsi': true },
  });
  if (allUsed) page.fillQuantities();
  else if (allUsed === false && page.isOpen()) {
    page.wantQuantities();
    showSnackMessage('Kullandığın miktarı kırmızı yazılı satırlara yaz.');
  }
  return allUsed === true;
}

const isSignatureSettled = async ({ isBusinessAccount }: DataRepository, { form }: Finish) =>
  !isBusinessAccount ||
  form.signature !== '' ||
  confirmAction({
    title: 'Müşteri imzası yok',
    text: 'Servis formu müşteri imzası olmadan çıkar. Yine de bitirilsin mi?',
    yes: 'İmzasız bitir',
    destructive: false,
  });
