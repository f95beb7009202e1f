import { loadPhotoBytes } from '#/data/photos/photos';
import type { FormPhoto } from '#/field/formpdf/buildServiceFormPdf';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { JobPhoto } from '#/model/jobPhoto';

/** Says how many photos can't be had now, as when they are still on somebody else's phone. */
export async function loadFormPhotos(photos: readonly JobPhoto[]): Promise<FormPhoto[]> {
  const loaded = await Promise.all(
    photos.map(async ({ yol, tur }) => ({ tur, bytes: await loadPhotoBytes(yol) })),
  );
  const found = loaded.flatMap(({ tur, bytes }) => (bytes ? [{ tur, bytes }] : []));
  const missing = photos.length - found.length;
  if (missing > 0) showSnackMessage(`${missing} fotoğraf henüz gelmedi; formda yok.`);
  return found;
}
