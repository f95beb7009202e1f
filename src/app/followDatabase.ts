import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { openAnew } from '#/kit/pages/openAnew';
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
  if (await openAnew()) await tellLostDatabase();
}

let isTold = false;

async function tellLostDatabase() {
  if (isTold) return;
  isTold = true;
  await showNoticeDialog({
    title: 'Uygulamayı yeniden aç',
    text: 'Telefon uyurken uygulama kayıtlarına ulaşamaz oldu; şu an yazdıkların kaydedilmez. Yazdığın bir şey varsa kopyala, sonra uygulamayı kapatıp internet varken yeniden aç.',
  });
  isTold = false;
}
