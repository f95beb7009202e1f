import { signOut as endSignIn } from 'firebase/auth';
import { signInClient } from '#/account/signInClient';
import { within } from '#/data/cloudFailure';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { isHeldBack } from '#/kit/pages/pageStack';

/**
 * What later floors undo while the sign-in still counts: the push token, reminders, call tracking, cached photos.
 * `app` fills it. A step that hangs doesn't keep anybody signed in.
 */
export const beforeSignOut: { step: () => Promise<unknown>; seconds: number }[] = [];

/** Asked in turn; one "no" keeps the person signed in. */
export const signOutQuestions: (() => Promise<boolean>)[] = [confirmSignOutWithUnsentChanges];

let underWay = false;

/** Without questions when the sign-in has lost its value anyway. */
export async function signOut({ runChecks = true } = {}): Promise<void> {
  if (underWay) return;
  underWay = true;
  try {
    if (runChecks) for (const ask of signOutQuestions) if (!(await ask())) return;
    for (const { step, seconds } of beforeSignOut) {
      await within(seconds, step()).catch((error) => console.error('Çıkış adımı yapılamadı: ', error));
    }
    await endSignIn(signInClient);
  } finally {
    underWay = false;
  }
}

async function confirmSignOutWithUnsentChanges(): Promise<boolean> {
  const { hasUnsentWork, pendingWritesCounter } = await import('#/data/pendingWrites');
  if (!hasUnsentWork()) return true;
  const count = pendingWritesCounter.get();
  const what = count < 1 ? 'Gönderilmemiş değişiklikler var' : `Gönderilmemiş ${count} değişiklik var`;
  return confirmAction({
    title: 'Gönderilmemiş değişiklik var',
    text: `${what}. Çıkış yaparsan bu telefonda bekler, aynı hesapla yeniden girince gönderilir. İnternete bağlanıp gönderilmesini beklemen daha iyi.`,
    yes: 'Yine de çık',
  });
}

export async function confirmAndSignOut(text: string): Promise<void> {
  if (isHeldBack()) return;
  const sure = await confirmAction({
    title: 'Çıkış yapılsın mı?',
    text,
    yes: 'Çıkış yap',
    destructive: false,
  });
  if (sure) await signOut();
}
