import { commitCounted } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';

/**
 * The last number that a business without a team has given. Nobody is told what became of it: after a restart a number
 * that a later one has replaced would pass for refused.
 */
export function saveLastNumber(
  { businessId }: DataRepository,
  last: { sonFormNo: number } | { sonTeklifNo: number },
): void {
  commitCounted([{ path: `users/${businessId}`, update: last }]).catch(() => {});
}
