import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { cancellationMarkFields } from '#/model/cancellation';
import { cashMovement } from '#/model/cashMovement';
import type { Fields, Write } from '#/model/writes';

interface Cancelled {
  /** The payment on somebody's account. */
  payment: { path: string; more?: Fields | undefined } | undefined;
  /** Its entry in the cash desk; "" when it has none. */
  cashId: string;
  reason: string;
  /** Stands at the entry in the cash desk, where the payment itself isn't seen. */
  cashReason?: string;
  /** Names the write should it fail. */
  label: string;
}

/** Takes back a payment and the money that it took out of the cash desk, both or neither. */
export async function cancelCashEntry(
  repository: DataRepository,
  { payment, cashId, reason, cashReason = reason, label }: Cancelled,
): Promise<void> {
  const mark = (why: string) => cancellationMarkFields(why, repository.actorName);
  const writes: Write[] = [];
  const cashPath = cashId && repository.path('kasa', cashId);
  if (payment && (await stillStands(payment.path)))
    writes.push({ path: payment.path, update: { ...mark(reason), ...payment.more } });
  if (cashPath && (await stillStands(cashPath))) writes.push({ path: cashPath, update: mark(cashReason) });
  if (writes.length > 0) trackPendingWrite(writes, label);
}

/** Without a connection the record counts as there: the server refuses the batch if it isn't. */
export async function stillStands(path: string): Promise<boolean> {
  try {
    const found = await within(6, readOne(path, cashMovement.read));
    return found !== null && !found.iptal;
  } catch {
    return true;
  }
}
