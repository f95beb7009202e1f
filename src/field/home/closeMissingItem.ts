import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { visitWasTaken } from '#/data/appointmentWrites';
import { cloudFailure } from '#/data/cloudFailure';
import { registerProofPhotos } from '#/data/dataFunctions';
import { uploadPhotoBytes } from '#/data/fileStore';
import { followPendingWrite } from '#/data/pendingWrites';
import { missingItemPhotoPath } from '#/data/photos/photoPaths';
import { enqueuePhoto } from '#/data/photos/photos';
import { takeJobPhoto } from '#/data/photos/takeJobPhoto';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';
import { missingItemClosedFields } from '#/model/appointmentSteps';
import type { MissingItem } from '#/model/missingItem';

/** "Kapattım" */
export async function closeMissingItemWithoutPhoto(
  repository: DataRepository,
  job: AppointmentRecord,
  item: MissingItem,
): Promise<void> {
  const confirmed = await confirmAction({
    title: 'Eksik kapatılsın mı?',
    text: `"${item.metin}" fotoğrafsız kapanır; kontrol eden yalnız "kapattım" yazısını görür. Fotoğrafla kapatmak için kamera düğmesine bas.`,
    yes: 'Kapattım',
    destructive: false,
  });
  if (confirmed) void closeMissingItem(repository, job, item.id);
}

/** "Fotoğrafla kapat": a photo taken in a cellar waits on the phone, and the item is closed all the same. */
export async function closeMissingItemWithPhoto(
  repository: DataRepository,
  job: AppointmentRecord,
  item: MissingItem,
): Promise<void> {
  const bytes = await takeJobPhoto({ maxSide: 1280 });
  if (!bytes) return;
  const path = missingItemPhotoPath(repository.businessId, job.id, item.id);
  if (!(await enqueuePhoto(path, bytes))) {
    showSnackMessage('Fotoğraf yükleniyor…');
    try {
      await uploadPhotoBytes(path, bytes);
    } catch (error) {
      console.warn('Photo not uploaded:', error);
      return showSnackMessage('Fotoğraf yüklenemedi; internet bağlantını kontrol et.');
    }
  }
  void closeMissingItem(repository, job, item.id, path);
  showSnackMessage('Eksik fotoğrafla kapatıldı.');
}

async function closeMissingItem(
  repository: DataRepository,
  job: AppointmentRecord,
  itemId: string,
  photo = '',
): Promise<void> {
  // The office may have added items since this card was drawn.
  const { eksikler } = (await appointmentAsOfNow(repository, job.id)) ?? job;
  const update = missingItemClosedFields(eksikler, itemId, photo, new Date());
  const failure = await followPendingWrite(
    [{ path: repository.path('randevular', job.id), update }],
    'Eksik',
    visitWasTaken,
  );
  // The job was taken from him meanwhile: what he did there is proved by the photo all the same.
  if (photo && cloudFailure(failure)?.code === 'permission-denied') {
    await registerProofPhotos(job.id, [photo]).catch(() => {});
  }
}
