import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { hasUnsavedWork, openViews } from '#/kit/pages/pageStack';
import { onForeground } from '#/platform/lifecycle';
import { databaseIsLost, isLostDatabase } from '#/platform/lostDatabase';

/** A phone that slept may have to open the application anew; what meets a lost database elsewhere is at least told. */
export function followDatabase(): void {
  onForeground(() => void reviveAfterSleep());
  window.addEventListener('unhandledrejection', ({ reason }) => {
    if (isLostDatabase(reason)) void tellLostDatabase();
  });
}

/** At most once for each return, and never while somebody is in the middle of something. */
export async function reviveAfterSleep(): Promise<void> {
  if (!(await databaseIsLost())) return;
  const isBusy = hasUnsavedWork() || openViews.get().some(({ Dialog }) => Dialog);
  if (!isBusy && (await opensAgain())) window.location.reload();
  else await tellLostDatabase();
}

/** From the worker's files, or else from the server. */
const opensAgain = async () =>
  Boolean(navigator.serviceWorker?.controller) ||
  fetch('/', { method: 'HEAD', cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );

let isTold = false;

async function tellLostDatabase() {
  if (isTold) return;
  isTold = true;
  await showNoticeDialog({
    title: 'Uygulamayı yeniden aç',
    text: 'Telefon uyurken uygulama kayıtlarına ulaşamaz oldu; şimdi kaydettiğin yerine ulaşmaz. Yazdığın bir şey varsa kopyala, sonra uygulamayı kapatıp internet varken yeniden aç.',
  });
  isTold = false;
}
