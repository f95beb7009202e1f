import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { uploadPhotoBytes } from '#/data/fileStore';
import { watchJob } from '#/data/jobQueries';
import { askPhotoSource } from '#/data/photos/askPhotoSource';
import { DirectUploads } from '#/data/photos/DirectUploads';
import { jobPhotoPath, newPhotoId } from '#/data/photos/photoPaths';
import { enqueuePhoto } from '#/data/photos/photos';
import { mostJobPhotos, takeJobPhoto } from '#/data/photos/takeJobPhoto';
import { addJobPhotoEntry, deletePhotoOfJob, removeJobPhotoEntry } from '#/field/photos/jobPhotoWrites';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { useSharedValue } from '#/kit/sharedValue';
import type { JobRecord } from '#/model/job';
import type { JobPhoto } from '#/model/jobPhoto';

/** The photos of a job, and what can be done with them. */
export function useJobPhotos(job: JobRecord) {
  const { repository } = useAppState();
  const live = useQuery(watchJob, job.id);
  const photos = (live.value ?? job).fotolar;

  // A photo that arrives after the page was closed belongs to the job all the same.
  const [direct] = useState(
    () => new DirectUploads(uploadPhotoBytes, (photo) => addJobPhotoEntry(repository, job.id, photo)),
  );
  useEffect(() => {
    direct.open();
    return () => direct.close();
  }, [direct]);
  const uploads = useSharedValue(direct.waiting);
  const count = photos.length + uploads.length;

  async function add(kind: JobPhoto['tur']) {
    if (count >= mostJobPhotos) return showSnackMessage(`Bir işe en çok ${mostJobPhotos} fotoğraf eklenir.`);
    const source = await askPhotoSource();
    if (!source) return;
    const bytes = await takeJobPhoto({ source, tooLarge: 'Fotoğraf çok büyük. Başka bir fotoğraf seç.' });
    if (!bytes) return;

    // Who has gone back meanwhile has taken it all the same: the job is known.
    const id = newPhotoId();
    const yol = jobPhotoPath(repository.businessId, job.id, id);
    const photo: JobPhoto = { id, yol, tur: kind, tarih: new Date() };
    if (await enqueuePhoto(yol, bytes)) void addJobPhotoEntry(repository, job.id, photo);
    else direct.add(photo, bytes);
  }

  async function remove(photo: JobPhoto) {
    const isSure = await confirmAction({
      title: 'Fotoğraf silinsin mi?',
      text: 'Bu fotoğraf işten ve servis formundan kaldırılır.',
    });
    if (!isSure) return;
    await removeJobPhotoEntry(repository, job.id, photo);
    await deletePhotoOfJob(photo);
  }

  return { photos, uploads, count, add, remove, retry: (photo: JobPhoto) => direct.retry(photo) };
}
