/*
 * Answers whether to suggest to a lone worker that he save his own signature: account kind first,
 * then the phone's flag, then the signature itself, the one look that is bounded by `within`.
 */
import { firstValueFrom } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { watchSavedSignature } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { readPreference, writePreference } from '#/platform/preferences';

/** Once on each phone, and only to who works alone: forms go out without his signature. */
export async function shouldSuggestOwnSignature(repository: DataRepository): Promise<boolean> {
  if (repository.isBusinessAccount || repository.isEmployee) return false;
  const key = `imzaOnerildi_${repository.businessId}`;
  try {
    if (await readPreference(key, false)) return false;
    const saved = await within(3, firstValueFrom(watchSavedSignature(repository, repository.businessId)));
    if (saved?.png) return false;
    // Set before the answer is given, so a write that throws ends in false.
    await writePreference(key, true);
    return true;
  } catch {
    return false;
  }
}
