import type { CancellationInfo } from '#/model/cancellation';
import { cancellationMarkFields } from '#/model/cancellation';
import type { Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/** Marks a record of money as cancelled for the same reason as another. Nothing when it is gone or marked already. */
export async function cancelToo(
  path: string,
  { sebep, eden }: CancellationInfo,
  read: Reader,
  more: object = {},
): Promise<Write[]> {
  const found = await read.document(path);
  if (!found || found.iptal === true) return [];
  return [{ path, update: { ...cancellationMarkFields(sebep, eden), ...more } }];
}
