import { cloudFailure, within } from '#/data/cloudFailure';
import { currentUserUid } from '#/data/currentUserUid';
import { KeptWrites, pause } from '#/data/KeptWrites';
import { writesUnderway } from '#/data/line/afterWrites';
import { newReceipt, outcomeOf, withReceipt } from '#/data/receipt';
import { awaitStorePendingWrites, ownChangesWait, store } from '#/data/store';
import { commitWrites, findDocument } from '#/data/writeBatch';
import { shownMessage, showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { sharedValue } from '#/kit/sharedValue';
import type { Write } from '#/model/writes';
import { preferenceKeys, readPreference, removePreference, writePreference } from '#/platform/preferences';
import { randomHex } from '#/platform/random';

/** The signed-in person's writes that the server has not answered yet, since the application started. */
export const pendingWritesCounter = sharedValue(0);

/** What somebody left behind waits for him, and is no business of whoever signs in after him. */
const waiting = new Map<string | null, number>();
const showOwnWrites = () => pendingWritesCounter.set(waiting.get(currentUserUid.get()) ?? 0);
currentUserUid.listen(showOwnWrites);

function countWrite(uid: string | null, change: 1 | -1): void {
  waiting.set(uid, (waiting.get(uid) ?? 0) + change);
  writesUnderway.set(writesUnderway.get() + change);
  showOwnWrites();
}

/** The phone's queue has been waiting for more than a moment, also with writes from before a restart. */
export const unconfirmedWritesFlag = sharedValue(false);

const find = (path: string, where: 'phone' | 'server') => findDocument(store, path, where);

export const keptWrites = new KeptWrites({
  signedInUid: currentUserUid.get,
  keys: preferenceKeys,
  read: (key) => readPreference(key, ''),
  write: writePreference,
  remove: removePreference,
  newId: () => randomHex(4),
  find,
  allAnswered: awaitStorePendingWrites,
  say: showSnackMessage,
  shows: (message) => shownMessage.get()?.text === message,
  isSeen: () => !globalThis.document?.hidden,
});

/**
 * Writes at once on the phone, where every list shows it; the server follows when there is a connection. Nobody
 * waits for it: a refusal is told, also after a restart, and the phone takes the change back. `refusal` says in half a
 * sentence what a refusal means here.
 */
export function trackPendingWrite(writes: readonly Write[], label?: string, refusal?: string): void {
  void followPendingWrite(writes, label, refusal);
}

/**
 * `trackPendingWrite` for the little that may only happen afterwards. Undefined once the server has it, which may take
 * until there is a connection; else the failure, which the person has been told.
 */
export async function followPendingWrite(
  writes: readonly Write[],
  label?: string,
  refusal?: string,
): Promise<unknown> {
  const kept = keptWrites.keep(writes, label, refusal);
  try {
    await commitCounted(writes, kept.makbuz);
    keptWrites.forget(kept);
    return undefined;
  } catch (error) {
    await keptWrites.refuse(kept, error);
    return error;
  }
}

/** `followPendingWrite` for whoever tells the failure in words of his own. */
export async function commitCounted(
  writes: readonly Write[],
  receipt = newReceipt(currentUserUid.get()),
): Promise<void> {
  const uid = currentUserUid.get();
  countWrite(uid, 1);
  try {
    await commitWrites(store, withReceipt(writes, receipt));
  } catch (error) {
    if (await hasArrived(receipt, error)) return;
    console.error('Yazma hatası: ', error);
    throw error;
  } finally {
    countWrite(uid, -1);
  }
}

/** The client fails so by itself, also without a connection: what is no document, and what the phone couldn't keep. */
const neverSent = ['invalid-argument', 'unavailable'];

/**
 * A batch whose answer was lost is sent again, and refused because its receipt is there. Until the server tells,
 * nothing counts as refused.
 */
async function hasArrived(receipt: string, refusal: unknown): Promise<boolean> {
  if (neverSent.includes(cloudFailure(refusal)?.code ?? '')) return false;
  for (;;) {
    const outcome = await outcomeOf(receipt, find);
    if (outcome !== 'unknown') return outcome === 'saved';
    await pause(30_000);
  }
}

export const hasUnsentWork = () => pendingWritesCounter.get() > 0 || unconfirmedWritesFlag.get();

let checking = false;

/** Finds out whether the phone's queue is empty; one that takes longer than four seconds is worth a word. */
export async function checkUnconfirmedWrites(): Promise<void> {
  if (checking) return;
  checking = true;
  let waits = true;
  const slow = setTimeout(async () => {
    // A phone busy with its own lists answers late although nothing waits: first it has to work them off.
    if ((await ownChangesWait()) && waits) unconfirmedWritesFlag.set(true);
  }, 4000);
  try {
    await awaitStorePendingWrites();
  } catch (error) {
    console.error('Bekleyen yazmalara bakılamadı: ', error);
  } finally {
    waits = false;
    checking = false;
    clearTimeout(slow);
    unconfirmedWritesFlag.set(false);
  }
}

/** Before the server is asked for something that rests on this person's latest changes. */
export const waitForPendingWrites = () => within(8, awaitStorePendingWrites()).catch(() => {});
