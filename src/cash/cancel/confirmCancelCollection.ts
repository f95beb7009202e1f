import {
  collectionCancelErrorText,
  collectionCancelledMessage,
  collectionCancelQuestion,
} from '#/cash/cancel/collectionCancelTexts';
import { callFunction } from '#/data/cloudFunctions';
import { waitForPendingWrites } from '#/data/pendingWrites';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import type { CollectionRecord } from '#/model/collection';
import { whole } from '#/model/record';

/** For those who keep the cash desk: the server takes a customer's payment back from wherever it counted. */
export async function confirmCancelCollection(
  collection: CollectionRecord,
  hasCashDesk?: boolean,
): Promise<void> {
  const answer = await askCancellationReason({
    title: 'Ödeme iptal edilsin mi?',
    text: collectionCancelQuestion(collection, new Date(), hasCashDesk),
  });
  if (!answer) return;
  try {
    const left = await whileBusy('Ödeme iptal ediliyor…', callCollectionCancel(collection.id, answer.reason));
    showSnackMessage(collectionCancelledMessage(collection, left, hasCashDesk));
  } catch (error) {
    console.error('Tahsilat iptal edilemedi: ', error);
    showSnackMessage(collectionCancelErrorText(error));
  }
}

/** Gives what is open on the sale or job afterwards. */
async function callCollectionCancel(tahsilatId: string, sebep: string): Promise<number> {
  // A payment that was only just taken may still wait on this phone.
  await waitForPendingWrites();
  const request = { tahsilatId, sebep };
  const { kalan } = await callFunction('tahsilatIptal', request, { seconds: 30 });
  return whole.read(kalan, new Date(0), {});
}
