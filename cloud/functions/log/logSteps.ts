import { customer, customerDisplayName } from '#/model/customer';
import { authorLabel } from '#/model/rights';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import type { Step } from '#cloud/functions/log/step';
import type { Reader } from '#cloud/functions/reader';
import type { DocumentEvent } from '#cloud/functions/trigger';

/** The lines of the log for what this event did; none in a one-person account, and none for the server's own work. */
export async function logSteps(
  businessId: string,
  { id, by }: DocumentEvent,
  steps: Step[],
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const owner = by && steps.length > 0 ? await read.document(`users/${businessId}`) : undefined;
  if (!owner?.isletme) return [];
  const writer = readUserProfile(
    by,
    by === businessId ? owner : ((await read.document(`users/${by}`)) ?? {}),
  );
  const yapanAd =
    writer.rol === 'admin' ? 'Ortafel yönetimi' : authorLabel(writer, readUserProfile(businessId, owner));
  const writes: Write[] = [];
  for (const [
    index,
    { olay, tur = olay.split('.')[0], yazi, musteriId = '', musteriAd },
  ] of steps.entries()) {
    const known = musteriId && !musteriAd;
    const buyer = known
      ? await read.record(customer, `users/${businessId}/musteriler/${musteriId}`)
      : undefined;
    const entry = {
      isletmeUid: businessId,
      tarih: now,
      yapanUid: by,
      yapanAd,
      tur,
      olay,
      yazi,
      musteriId,
      musteriAd: musteriAd || (buyer ? customerDisplayName(buyer) : ''),
    };
    writes.push({ path: `islemGecmisi/${id}_${index}`, set: entry });
  }
  return writes;
}
