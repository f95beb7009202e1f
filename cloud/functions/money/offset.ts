import type { CancellationInfo } from '#/model/cancellation';
import type { Write } from '#/model/writes';
import { cancelToo } from '#cloud/functions/money/cancelled';
import type { Reader } from '#cloud/functions/reader';

/**
 * Cash that a member keeps instead of money owed to him: on his account, as handed over, and in the desk as an
 * income and an equal expense. All five records are named by the entry on his account.
 */
export const offsetPaths = (root: string, entryId: string) => ({
  entry: `${root}/personelHareketleri/${entryId}`,
  handover: `${root}/nakitTeslimleri/mahsup_${entryId}`,
  income: `${root}/kasa/teslim_mahsup_${entryId}`,
  expense: `${root}/kasa/mahsup_${entryId}`,
});

/** Whichever of them was cancelled, the others go too: the cash is on the person again. */
export async function cancelOffset(
  root: string,
  entryId: string,
  cancelled: CancellationInfo,
  read: Reader,
): Promise<Write[]> {
  const { entry, handover, income, expense } = offsetPaths(root, entryId);
  // A phone may write any name into an entry of the desk, also that of the pay which its owner got himself.
  if ((await read.document(entry))?.tur !== 'mahsup') return [];
  return [
    ...(await cancelToo(entry, cancelled, read, { etki: 0 })),
    ...(await refuseHandover(handover, cancelled, read)),
    ...(await cancelToo(income, cancelled, read)),
    ...(await cancelToo(expense, cancelled, read)),
  ];
}

export async function refuseHandover(
  path: string,
  { sebep }: CancellationInfo,
  read: Reader,
): Promise<Write[]> {
  const found = await read.document(path);
  if (found?.durum !== 'onaylandi') return [];
  return [{ path, update: { durum: 'reddedildi', redSebebi: sebep } }];
}
