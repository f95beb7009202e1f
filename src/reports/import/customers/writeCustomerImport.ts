import { TimeOut, within } from '#/data/cloudFailure';
import { commitCounted } from '#/data/pendingWrites';
import { sumOf } from '#/kit/text/numbers';
import type { CustomerImportBatch } from '#/reports/import/customers/customerImportBatches';

/** How far an import has come. */
export interface CustomerImportProgress {
  total: number;
  /** Customers handed over: without a connection they wait on the phone. */
  sent: number;
  /** What the server has. */
  customerIds: readonly string[];
  state: 'runs' | 'done' | 'stalled' | 'failed';
}

const secondsWithoutAnswer = 60;

interface SendOptions {
  onProgress: (progress: CustomerImportProgress) => void;
  commit?: typeof commitCounted;
}

/**
 * One batch after the other, each awaited: at any moment it can be told who has arrived. Without an answer for a
 * minute no further batch is started; the one that was handed over arrives when there is a connection, and is told of
 * then.
 */
export async function writeCustomerImport(
  batches: readonly CustomerImportBatch[],
  { onProgress, commit = commitCounted }: SendOptions,
): Promise<void> {
  const total = sumOf(batches, ({ customerIds }) => customerIds.length);
  let progress: CustomerImportProgress = { total, sent: 0, customerIds: [], state: 'runs' };
  const tell = (change: Partial<CustomerImportProgress>) => {
    progress = { ...progress, ...change };
    onProgress(progress);
  };

  for (const { writes, customerIds } of batches) {
    tell({ sent: progress.sent + customerIds.length });
    const arrival = commit(writes).then(() =>
      tell({ customerIds: [...progress.customerIds, ...customerIds] }),
    );
    try {
      await within(secondsWithoutAnswer, arrival);
    } catch (error) {
      tell({ state: error instanceof TimeOut ? 'stalled' : 'failed' });
      return;
    }
  }
  tell({ state: 'done' });
}

/** Who can be taken back. Those who still wait on the phone would arrive after everybody else has gone. */
export function arrivedCustomers({ customerIds, sent, state }: CustomerImportProgress): readonly string[] {
  if (state === 'stalled' && customerIds.length < sent) throw new Error('customers still wait on the phone');
  return customerIds;
}

/** What the person should know of an import that broke off; "" when everybody has arrived. */
export function interruptedImportMessage({
  total,
  sent,
  customerIds,
  state,
}: CustomerImportProgress): string {
  const added = customerIds.length;
  if (state === 'failed') {
    return `Aktarım yarıda kaldı: ${added} müşteri eklendi. İnternet bağlantısını kontrol edip kalanları yeniden aktar (eklenenler "zaten kayıtlı" diye atlanır).`;
  }
  if (state !== 'stalled' || added >= total) return '';
  const waiting = sent - added;
  const rest = total - sent;
  return [
    'Bağlantı koptuğu için aktarım durdu.',
    waiting > 0 && `${waiting} müşteri telefonda bekliyor; bağlantı gelince otomatik gönderilir.`,
    rest > 0 && `Kalan ${rest} müşteriyi sonra yeniden aktar (eklenenler "zaten kayıtlı" diye atlanır).`,
  ]
    .filter(Boolean)
    .join(' ');
}
