/*
 * Sends a finished job to the server without making the technician wait, and records what became
 * of it. One store for the whole application holds the completions: each is marked as being sent,
 * its writes are committed together, and the outcome goes back to the store as saved, refused or
 * unknown. Sending again after a refusal takes the same path, with the installed devices written
 * apart from it.
 */
import { cloudFailure } from '#/data/cloudFailure';
import { registerProofPhotos } from '#/data/dataFunctions';
import { commitCounted } from '#/data/pendingWrites';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { installedDeviceWrites, jobFinishWrites } from '#/field/finish/jobFinishWrites';
import { UnsavedCompletions } from '#/field/finish/UnsavedCompletions';
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { device } from '#/model/device';
import { currentActorName } from '#/model/rights';
import type { Write } from '#/model/writes';
import { readKeptText, writeKeptText } from '#/platform/keptTexts';
import { isTextList, parsed } from '#/platform/preferences';

/** Those of this phone. */
export const unsavedCompletions = new UnsavedCompletions({
  async read(key) {
    const texts = parsed(await readKeptText(key));
    // Anything but a list of texts counts as no kept completions, so a damaged entry doesn't stop
    // the store from reading.
    return isTextList(texts) ? texts : [];
  },
  write: (key, texts) => writeKeptText(key, JSON.stringify(texts)),
  registerProofPhotos,
});

/** Starts the write of a completion that the phone keeps; nobody waits for it. */
export function saveJobCompletion(repository: DataRepository, completion: UnsavedCompletion): void {
  const { randevuId } = completion;
  const { person, business } = repository;
  const technician = { uid: person.id, name: currentActorName(person, business) };
  const writes = jobFinishWrites(completion, technician, repository);
  // Called before the commit starts, so that no outcome can be reported ahead of the mark.
  void unsavedCompletions.markBeingSent(randevuId);
  commitCounted(writes).then(
    () => unsavedCompletions.recordCompletionOutcome(randevuId, 'saved'),
    (error) => {
      // Only this code is a refusal. After any other failure, a lost connection for instance,
      // nobody knows whether the server has the writes, so the outcome is 'unknown'.
      const isRefused = cloudFailure(error)?.code === 'permission-denied';
      showSnackMessage(
        isRefused
          ? 'İş kaydedilemedi: ofis bu işi iptal etmiş, onaylamış ya da başka ustaya vermiş. Ofisle görüş.'
          : 'Kaydedilemedi. İnternet bağlantını kontrol et.',
      );
      return unsavedCompletions.recordCompletionOutcome(randevuId, isRefused ? 'refused' : 'unknown');
    },
  );
}

/** After a refusal, when the office has given the job back. */
export function sendCompletionAgain(repository: DataRepository, completion: UnsavedCompletion): void {
  // Each device has a commit of its own and the finish waits for none of them, so one that fails
  // doesn't hold up the job.
  for (const write of installedDeviceWrites(completion, repository)) void addUnlessThere(write);
  saveJobCompletion(repository, completion);
}

/** The first try may have reached the customer's card. Most technicians can't look there, and are refused then. */
async function addUnlessThere(write: Write): Promise<void> {
  // A read that fails counts like a device that isn't there: the write is tried all the same, and
  // its own failure is passed over in silence.
  const found = await readOne(write.path, device.read).catch(() => null);
  if (!found) await commitCounted([write]).catch(() => {});
}
