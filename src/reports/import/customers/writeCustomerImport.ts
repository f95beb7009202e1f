import { TimeOut, within } from '#/data/cloudFailure';
import { commitCounted } from '#/data/pendingWrites';
import { sumOf } from '#/kit/text/numbers';
import type { CustomerImportBatch } from '#/reports/import/customers/customerImportBatches';

/** How far an import has come. */
export interface CustomerImportProgress {
  total: number;
  /** Customers handed over: without a connection they wait on the phone. */
  sent: number;
  /** Who of the new ones has arrived. */
  customerIds: readonly string[];
  /** How many cards have got what they lacked. */
  completed: number;
  state: 'runs' | 'done' | 'stalled' | 'failed';
}

/** New ones, and cards that get what they lacked: of a batch, or of what has arrived. */
export const customersIn = ({
  customerIds,
  completed,
}: Pick<CustomerImportProgress, 'customerIds' | 'completed'>) => customerIds.length + completed;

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
  const total = sumOf(batches, customersIn);
  let progress: CustomerImportProgress = { total, sent: 0, customerIds: [], completed: 0, state: 'runs' };
  const tell = (change: Partial<CustomerImportProgress>) => {
    progress = { ...progress, ...change };
    onProgress(progress);
  };

  for (const batch of batches) {
    tell({ sent: progress.sent + customersIn(batch) });
    const arrival = commit(batch.writes).then(() =>
      tell({
        customerIds: [...progress.customerIds, ...batch.customerIds],
        completed: progress.completed + batch.completed,
      }),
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
export function arrivedCustomers(progress: CustomerImportProgress): readonly string[] {
  if (progress.state === 'stalled' && customersIn(progress) < progress.sent) {
    throw new Error('customers still wait on the phone');
  }
  return progress.customerIds;
}

/** What the person should know of an import that broke off; "" when everybody has arrived. */
export function interruptedImportMessage(progress: CustomerImportProgress): string {
  const { total, sent, customerIds, state } = progress;
  if (state === 'failed') {
    const added = customerIds.length > 0 ? `: ${customerIds.length} müşteri eklendi` : '';
    return `Aktarım yarıda kaldı${added}. İnternet bağlantısını kontrol edip kalanları yeniden aktar (eklenenler "zaten kayıtlı" diye atlanır).`;
  }
  const arrived = customersIn(progress);
  if (state !== 'stalled' || arrived >= total) return '';
  const waiting = sent - arrived;
  const rest = total - sent;
  return [
    'Bağlantı koptuğu için aktarım durdu.',
    waiting > 0 && `${waiting} müşteri telefonda bekliyor; bağlantı gelince otomatik gönderilir.`,
    rest > 0 && `Kalan ${rest} müşteriyi sonra yeniden aktar (eklenenler "zaten kayıtlı" diye atlanır).`,
  ]
    .filter(Boolean)
    .join(' ');
}
