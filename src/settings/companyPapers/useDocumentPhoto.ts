import { useEffect, useRef, useState } from 'react';
import { uploadPhotoBytes } from '#/data/fileStore';
import { askPhotoSource } from '#/data/photos/askPhotoSource';
import { companyDocumentPhotoPath, newPhotoId } from '#/data/photos/photoPaths';
import { deletePhoto } from '#/data/photos/photos';
import { takeJobPhoto } from '#/data/photos/takeJobPhoto';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';

interface PhotoOwner {
  businessId: string;
  documentId: string;
  /** The photo that its record names; "" for none. */
  stored: string;
}

/**
 * The photo in a document's editor. It is in the file store as soon as it is taken, so whatever the record doesn't
 * name in the end has to be taken out again.
 */
export function useDocumentPhoto({ businessId, documentId, stored }: PhotoOwner) {
  const { isOpen } = usePage();
  const [path, setPath] = useState(stored);
  const [isUploading, setUploading] = useState(false);
  const uploaded = useRef(new Set<string>());

  useEffect(() => {
    const paths = uploaded.current;
    return () => removeFrom(paths);
  }, []);

  async function take() {
    const source = await askPhotoSource('Fotoğraf çek');
    if (!source || !isOpen()) return;
    // From here on, or "Kaydet" would leave out what the phone still makes smaller.
    setUploading(true);
    try {
      const bytes = await takeJobPhoto({
        source,
        maxSide: 2000,
        quality: 75,
        tooLarge: 'Fotoğraf çok büyük. Başka bir fotoğraf seç.',
      });
      if (!bytes || !isOpen()) return;
      const taken = companyDocumentPhotoPath(businessId, documentId, newPhotoId());
      await uploadPhotoBytes(taken, bytes);
      if (!isOpen()) return void deletePhoto(taken);
      uploaded.current.add(taken);
      setPath(taken);
    } catch (error) {
      console.error('Belge fotoğrafı yüklenemedi: ', error);
      showSnackMessage('Fotoğraf yüklenemedi. İnterneti kontrol edip yeniden dene.');
    } finally {
      setUploading(false);
    }
  }

  /** Call it before the editor closes, and what it gives once the record is saved or refused. */
  function handOver() {
    const all = new Set(uploaded.current).add(stored);
    all.delete('');
    uploaded.current.clear();
    return (isSaved: boolean) => {
      all.delete(isSaved ? path : stored);
      removeFrom(all);
    };
  }

  return { path, isUploading, take, handOver };
}

function removeFrom(paths: Set<string>) {
  for (const path of paths) void deletePhoto(path);
  paths.clear();
}
