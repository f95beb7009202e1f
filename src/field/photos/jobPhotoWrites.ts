import { cloudFailure } from '#/data/cloudFailure';
import { followPendingWrite, trackPendingWrite } from '#/data/pendingWrites';
import { isFinishingPhotoPath } from '#/data/photos/photoPaths';
import { deletePhoto } from '#/data/photos/photos';
import { storedPhotoEntries } from '#/data/photos/storedPhotoEntries';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type JobPhoto, jobPhoto } from '#/model/jobPhoto';
import { union, without } from '#/model/writes';

export async function addJobPhotoEntry(
  repository: DataRepository,
  jobId: string,
  photo: JobPhoto,
): Promise<void> {
  const path = repository.path('isler', jobId);
  const failure = await followPendingWrite(
    [{ path, update: { fotolar: union(jobPhoto.write(photo)) } }],
    'Fotoğraf',
  );
  const isRefused = ['permission-denied', 'not-found'].includes(cloudFailure(failure)?.code ?? '');
  // No record names the photo then.
  if (isRefused) await deletePhotoOfJob(photo);
}

/** Proof of finished work stays: the visit that it was taken on goes on showing it. */
export async function deletePhotoOfJob({ yol }: JobPhoto): Promise<void> {
  if (!isFinishingPhotoPath(yol)) await deletePhoto(yol);
}

export async function removeJobPhotoEntry(
  repository: DataRepository,
  jobId: string,
  photo: JobPhoto,
): Promise<void> {
  const path = repository.path('isler', jobId);
  const stored = await readOne(path, (_, { fotolar }) => fotolar, 'phone').catch(() => undefined);
  trackPendingWrite([{ path, update: { fotolar: without(...storedPhotoEntries(stored, photo)) } }]);
}
