import type { DataRepository } from '#/data/repository';
import { store } from '#/data/store';
import { commitWrites } from '#/data/writeBatch';
import { serverTime } from '#/model/writes';
import { readPreference, writePreference } from '#/platform/preferences';

const keyOf = (jobId: string) => `servisFormuGonderildi_${jobId}`;

/** Whether a job's form went to its customer from this phone, which knows before the record does. */
export const wasServiceFormSharedOnDevice = (jobId: string): Promise<boolean> =>
  readPreference(keyOf(jobId), false).catch(() => false);

/** The customer has the form, whatever becomes of the mark: nobody is bothered when it can't be written. */
export function markServiceFormSent(repository: DataRepository, jobId: string): void {
  commitWrites(store, [
    { path: repository.path('isler', jobId), update: { formGonderildi: serverTime } },
  ]).catch((error) => console.error('Form gönderildi işareti: ', error));
  writePreference(keyOf(jobId), true).catch(() => {});
}
