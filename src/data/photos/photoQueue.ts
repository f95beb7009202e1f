import { deleteStorageObjectQuietly, photoExistsInStorage, uploadPhotoBytes } from '#/data/fileStore';
import { onPhotoLost } from '#/data/photos/lostPhotoNotice';
import { PhotoUploadQueue } from '#/data/photos/PhotoUploadQueue';
import { signedInUid } from '#/data/signedInUid';
import { photoQueueFolder } from '#/platform/files';

/** The one queue of this phone. */
export const photoQueue = new PhotoUploadQueue({
  folder: photoQueueFolder,
  signedInUid: signedInUid.get,
  uploadPhotoBytes,
  photoExistsInStorage,
  deleteStorageObjectQuietly,
  onPhotoLost,
});
