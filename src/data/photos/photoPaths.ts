let last = 0;

/** Microseconds since 1970, never the same twice: the phone's clock only knows milliseconds. */
export function microsecondsNow(): number {
  last = Math.max(last + 1, Date.now() * 1000);
  return last;
}

export const newPhotoId = () => microsecondsNow().toString(36);

// A photo's path in the file store is its name everywhere: in records, in the queue and in the caches.
export const jobPhotoPath = (businessId: string, jobId: string, photoId: string) =>
  `users/${businessId}/isler/${jobId}/${photoId}.jpg`;
export const finishingPhotoPath = (businessId: string, appointmentId: string, photoId: string) =>
  jobPhotoPath(businessId, `bitis_${appointmentId}`, photoId);
export const missingItemPhotoPath = (businessId: string, appointmentId: string, itemId: string) =>
  jobPhotoPath(businessId, `eksik_${appointmentId}`, itemId);
export const companyDocumentPhotoPath = (businessId: string, documentId: string, photoId: string) =>
  `users/${businessId}/belgeler/${documentId}_${photoId}.jpg`;

/** The job or appointment that a photo belongs to. */
export const photoFolder = (path: string): string | undefined => path.split('/').at(-2);

/** The technician's proof that he did the work: it has to arrive, whatever happens to its record. */
export const isFinishingPhotoPath = (path: string) => /^(bitis|eksik)_/.test(photoFolder(path) ?? '');
