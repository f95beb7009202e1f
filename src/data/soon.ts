import { filter, firstValueFrom } from 'rxjs';
import { within } from '#/data/cloudFailure';
import type { SharedList } from '#/data/SharedList';

/**
 * A phone that has just been opened may not have a list yet.
 * As it is after some seconds: an empty one proves nothing before `hasArrived`.
 */
export async function soon<T extends object>(list: SharedList<T>): Promise<T>;
export async function soon<T extends readonly unknown[] | undefined>(
  list: SharedList<T>,
): Promise<NonNullable<T> | never[]>;
export async function soon<T>(list: SharedList<T>) {
  list.isWanted = true;
  await within(8, firstValueFrom(list.pipe(filter(() => list.hasArrived)))).catch(() => {});
  return list.value ?? [];
}
