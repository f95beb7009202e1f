import { signInClient } from '#/account/signInClient';
import { beforeSignOut, signOutQuestions } from '#/account/signOut';
import { supportDiagnostics } from '#/account/support';
import { forgetPlace } from '#/account/useKeptChoice';
import { forgetKeptForms } from '#/account/useKeptForm';
import { gate } from '#/app/gate/followSignIn';
import { within } from '#/data/cloudFailure';
import { currentUserUid } from '#/data/currentUserUid';
import { writesUnderway } from '#/data/line/afterWrites';
import { keptWrites } from '#/data/pendingWrites';
import { photoQueue } from '#/data/photos/photoQueue';
import { photoQueueDiagnostics } from '#/data/photos/photoQueueDiagnostics';
import { startPhotoServices } from '#/data/photos/startPhotoServices';
import { unsentPhotosQuestion } from '#/data/photos/unsentPhotosQuestion';
import { storeHasAnswered } from '#/data/store';
import { watchLocalCloud } from '#/data/unsent/watchLocalCloud';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { beforeOpeningAnew } from '#/kit/pages/openAnew';
import { isEmployeeUser } from '#/model/user';
import { unregisterPushToken } from '#/notify/pushMessages';
import { databaseIsLost } from '#/platform/lostDatabase';

/** From now on the phone's work finds its way to the cloud, and those who ask about it get an answer. */
export function startUnsentWork(): void {
  currentUserUid.listen(() => void keptWrites.lookBack(currentUserUid.get()));
  startPhotoServices(signInClient);
  watchLocalCloud();
  beforeOpeningAnew.push(changesAreOnPhone);
  signOutQuestions.unshift(confirmSignOutWithUnsentPhotos);
  // The phone must not go on telling of work that is no longer its owner's.
  beforeSignOut.unshift({ step: () => unregisterPushToken(currentUserUid.get()), seconds: 7 });
  beforeSignOut.push({ step: forgetKeptForms, seconds: 3 }, { step: forgetPlace, seconds: 3 });
  supportDiagnostics.push(() =>
    photoQueueDiagnostics(
      { tasks: photoQueue.tasks.get(), lost: photoQueue.lost.get() },
      currentUserUid.get(),
    ),
  );
}

/** A busy phone takes seconds to keep a change. One whose database is lost never does, and needs its new page at once. */
async function changesAreOnPhone(): Promise<void> {
  if (writesUnderway.get() === 0) return;
  const areKept = async () => (await databaseIsLost()) || storeHasAnswered();
  await within(15, areKept()).catch(() => {});
}

async function confirmSignOutWithUnsentPhotos(): Promise<boolean> {
  const { own } = gate.view.value;
  const question = unsentPhotosQuestion(
    photoQueue.countPendingPhotosOfUser(),
    photoQueue.countRefusedPhotosOfUser(),
    own !== null && isEmployeeUser(own),
  );
  return !question || confirmAction({ ...question, yes: 'Yine de çık' });
}
