import { currentUserUid } from '#/data/currentUserUid';
import { deleteStorageObjectQuietly, photoExistsInStorage, uploadPhotoBytes } from '#/data/fileStore';
import { onPhotoLost } from '#/data/photos/lostPhotoNotice';
import { PhotoUploadQueue } from '#/data/photos/PhotoUploadQueue';
import { photoQueueFolder } from '#/platform/files';

/** The one queue of this phone. */
export const photoQueue = new PhotoUploadQueue({
  folder: photoQueueFolder,
  signedInUid: currentUserUid.get,
  uploadPhotoBytes,
  photoExistsInStorage,
  deleteStorageObjectQuietly,
  onPhotoLost,
});
