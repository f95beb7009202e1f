import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { collection } from '#/model/collection';
import type { JobRecord } from '#/model/job';
import type { Change } from '#cloud/functions/change';
import type { Step } from '#cloud/functions/log/step';
import type { Reader } from '#cloud/functions/reader';

/**
 * A job or sale is said to be paid, and no money stands behind it. Older ones may lack payments, too: whoever takes the
 * next has done nothing wrong.
 */
export async function unrecordedPayment(
  { before, after }: Change<Pick<JobRecord, 'id' | 'odenen' | 'musteriId'>>,
  paidFor: 'isId' | 'teklifId',
  business: string,
  read: Reader,
): Promise<Step[]> {
  const risen = after.odenen - (before?.odenen ?? 0);
  if (risen <= 0) return [];
  const payments = await read.records(collection, `users/${business}/tahsilatlar`, (all) =>
    all.where(paidFor, '==', after.id),
  );
  const isRecorded = payments.some(({ tutar }) => tutar === risen);
  if (isRecorded || sumOf(payments, ({ tutar }) => tutar) >= after.odenen) return [];
  const yazi = `${formatLira(risen)} alındı sayıldı; ödeme kaydı yok`;
  return [{ olay: 'odeme.kayitsiz', yazi, musteriId: after.musteriId }];
}
