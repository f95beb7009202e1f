import type { Found } from '#/data/writeBatch';
import { serverTime, type Write } from '#/model/writes';
import { randomHex } from '#/platform/random';

/**
 * A document that a batch brings along. It arrives with the batch or not at all, and never twice: so it tells what
 * became of a batch whose answer was lost, or never heard.
 */
export const newReceipt = (uid: string | null) => `users/${uid}/islenen/yazma_${randomHex(16)}`;

export const withReceipt = (writes: readonly Write[], receipt: string): Write[] => [
  ...writes,
  { path: receipt, set: { zaman: serverTime } },
];

/** Unknown while the phone still has the batch to send, or can't ask. */
export async function outcomeOf(
  receipt: string,
  find: (path: string, where: 'phone' | 'server') => Promise<Found>,
): Promise<'saved' | 'refused' | 'unknown'> {
  try {
    for (const where of ['phone', 'server'] as const) {
      const { fields, isWaiting } = await find(receipt, where);
      if (isWaiting) return 'unknown';
      if (fields) return 'saved';
    }
    return 'refused';
  } catch {
    return 'unknown';
  }
}
