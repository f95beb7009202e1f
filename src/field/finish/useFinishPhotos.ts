/*
 * Keeps the photos of a job that is being finished and tells the page how far each has come. A new
 * photo goes into the form, the draft and the upload queue; when the queue can't take it, it is
 * uploaded directly while the page is open. On opening, the draft's photos are put through the
 * same path again. The list itself belongs to the caller and is changed only through `change`.
 */
import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { uploadPhotoBytes } from '#/data/fileStore';
import { DirectUploads } from '#/data/photos/DirectUploads';
import { rememberPhotoBytes } from '#/data/photos/photoCaches';
import { finishingPhotoPath, newPhotoId } from '#/data/photos/photoPaths';
import { photoQueue } from '#/data/photos/photoQueue';
import { deletePhoto, enqueuePhoto, loadPhotoBytes } from '#/data/photos/photos';
import { mostJobPhotos, takeJobPhoto } from '#/data/photos/takeJobPhoto';
import type { FinishDraft } from '#/field/finish/finishDraft';
import type { FinishPhoto } from '#/field/finish/finishForm';
import type { PhotoState } from '#/field/finish/finishState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';
import { useSharedValue } from '#/kit/sharedValue';
import type { JobPhoto } from '#/model/jobPhoto';

type Change = (photos: (before: readonly FinishPhoto[]) => readonly FinishPhoto[]) => void;

const jobPhotoOf = ({ id, yol, tarih }: FinishPhoto): JobPhoto => ({
  id,
  yol,
  tur: 'sonra',
  tarih: new Date(tarih),
});

/**
 * Photos of the finished work. They wait on the phone with all else that was entered, and go once the job is finished.
 */
export function useFinishPhotos(
  appointmentId: string,
  photos: readonly FinishPhoto[],
  change: Change,
  draft: FinishDraft,
) {
  const { businessId } = useAppState().repository;
  const { isOpen } = usePage();
  // Made once by the initializer and kept over all renders; a new one for each render would lose
  // the uploads it is waiting for.
  const [direct] = useState(() => new DirectUploads(uploadPhotoBytes));
  const waiting = useSharedValue(direct.waiting);
  // Starts with every photo of the draft, so that they show as loading until `restore` has dealt
  // with them.
  const [beingKept, setBeingKept] = useState<readonly string[]>(() => photos.map(({ id }) => id));
  // The value isn't needed, only the new render when the queue changes: `stateOf` asks the queue
  // directly.
  useSharedValue(photoQueue.tasks);

  async function bringToSafety(photo: FinishPhoto, bytes: Uint8Array<ArrayBuffer>) {
    rememberPhotoBytes(photo.yol, bytes);
    const isQueued = await enqueuePhoto(photo.yol, bytes, { unattached: true });
    // The queue couldn't keep the photo, so it lives in memory only and is sent from here. Once
    // the page is closed nobody could see or retry it.
    if (!isQueued && isOpen()) direct.add(jobPhotoOf(photo), bytes);
  }

  async function restore(photo: FinishPhoto) {
    // The draft's own copy comes first; the other source is asked only when the draft has none.
    const bytes = (await draft.readPhoto(photo)) ?? (await loadPhotoBytes(photo.yol));
    if (bytes) await bringToSafety(photo, bytes);
    else {
      // Without bytes the entry could never be uploaded, so it leaves the form and he is told to
      // take the photo again.
      change((before) => before.filter(({ id }) => id !== photo.id));
      showSnackMessage('Çektiğin bir fotoğraf telefonda bulunamadı; yeniden çek.');
    }
    setBeingKept((before) => before.filter((id) => id !== photo.id));
  }

  // After a restart the queue has forgotten them: it keeps no photos of unsaved jobs.
  useEffect(() => {
    direct.open();
    // Meant for the photos there were on opening. `photos` isn't a dependency, since each added
    // photo would otherwise restore all of them again.
    for (const photo of photos) void restore(photo);
    return () => direct.close();
  }, [direct]);

  function stateOf({ id, yol }: FinishPhoto): PhotoState {
    // The order matters: a photo still being kept is in no queue yet and would fall through to
    // 'yuklendi' at the end. That last state is concluded from the photo being in none of the
    // other places.
    if (beingKept.includes(id)) return 'yukleniyor';
    const upload = waiting.find(({ photo }) => photo.yol === yol);
    if (upload) return upload.failed ? 'hata' : 'yukleniyor';
    return photoQueue.findQueuedUpload(yol) ? 'kuyrukta' : 'yuklendi';
  }

  async function addJobPhoto() {
    if (photos.length >= mostJobPhotos) return showSnackMessage(`En çok ${mostJobPhotos} fotoğraf eklenir.`);
    const bytes = await takeJobPhoto();
    if (!bytes) return;
    // The camera may outlast the page; the photo isn't added to a form that is gone.
    if (!isOpen()) return showSnackMessage('Son fotoğraf alınamadı; yeniden çek.');
    const id = newPhotoId();
    const photo = { id, yol: finishingPhotoPath(businessId, appointmentId, id), tarih: Date.now() };
    // On the page at once, so that nobody finishes the job while a slow phone still keeps its last photo.
    setBeingKept((before) => [...before, id]);
    change((before) => [...before, photo]);
    // Both must be done before the photo stops showing as loading: the draft's copy survives a
    // restart, the other brings it on its way.
    await Promise.all([draft.keepPhoto(photo, bytes), bringToSafety(photo, bytes)]);
    setBeingKept((before) => before.filter((kept) => kept !== id));
  }

  async function remove(photo: FinishPhoto) {
    change((before) => before.filter(({ id }) => id !== photo.id));
    // Taken out of the direct uploads before the stored copies are deleted.
    direct.remove(jobPhotoOf(photo));
    await Promise.all([draft.dropPhoto(photo), deletePhoto(photo.yol)]);
  }

  return {
    states: photos.map(stateOf),
    addJobPhoto,
    remove,
    retry: (photo: FinishPhoto) => direct.retry(jobPhotoOf(photo)),
  };
}
