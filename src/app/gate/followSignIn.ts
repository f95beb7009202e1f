import { onAuthStateChanged } from 'firebase/auth';
import { pairwise } from 'rxjs';
import { SessionGate } from '#/account/SessionGate';
import type { SessionState } from '#/account/SessionState';
import { closedPhases } from '#/account/sessionPhase';
import { signInClient } from '#/account/signInClient';
import { signOut } from '#/account/signOut';
import type { VersionRecord } from '#/app/gate/versionRecord';
import { shownMessage, showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { fetchCodeAnew } from '#/kit/pages/fetchCodeAnew';
import { backToHome, closePagesBesidePanel, dropAllViews, openViews } from '#/kit/pages/pageStack';
import { sharedValue } from '#/kit/sharedValue';

/** Code that needs the database; it arrives while somebody types his password. */
const loadRecords = () => import('#/app/gate/records');
let records: Awaited<ReturnType<typeof loadRecords>>;

export const heldVersion = sharedValue<VersionRecord | undefined>(undefined);
/** The application's code could not be fetched: there is no connection, and nothing on the phone to go on with. */
export const codeMissing = sharedValue(false);

export const gate = new SessionGate<SessionState>({
  watchUser: (uid) => records.watchUser(uid),
  readUserFromServer: (uid) => records.readUserFromServer(uid),
  readUserPastStore: (uid) => records.readUserPastStore(uid),
  async signedInAt() {
    const token = await signInClient.currentUser?.getIdTokenResult();
    if (!token) throw new Error('nobody is signed in');
    return new Date(token.authTime);
  },
  makeSession: (person, business) => records.makeSession(person, business),
  async closePages() {
    backToHome();
    closePagesBesidePanel();
    return openViews.get().length === 0;
  },
  heldPageClosed() {
    const held = openViews.get().length;
    return new Promise((resolve) => {
      const stop = openViews.listen(() => {
        if (openViews.get().length >= held) return;
        stop();
        resolve();
      });
    });
  },
  say: showSnackMessage,
  async signOutAtOnce() {
    await records.stopSending();
    await signOut({ runChecks: false });
  },
});

let wasClosed = false;

/**
 * What is open belongs to a session and goes with it, before the next picture is drawn without one. Nor may
 * anything cover the reason why somebody is turned away.
 */
gate.view.pipe(pairwise()).subscribe(([before, { phase, session }]) => {
  const isNew = phase !== before.phase;
  const isTurnedAway = isNew && phase !== 'usta' && phase !== 'yukleniyor';
  const isSessionOver = before.session !== undefined && before.session !== session;
  if (isTurnedAway || isSessionOver || (isNew && before.phase === 'giris')) dropAllViews();
  // Lists are refused a moment before the account's own record tells why.
  if (isNew && closedPhases.includes(phase)) shownMessage.set(undefined);
  if (closedPhases.includes(phase)) wasClosed = true;
  if (phase !== 'usta' || !wasClosed) return;
  // What was entered before the account was closed has waited; now it may go.
  wasClosed = false;
  void records.reconnectStore();
});

let hasSeenSignIn = false;

let versionChecked = false;

/** Once a start; a failed read is repeated at the next sign-in. */
async function checkMinimumVersion(): Promise<void> {
  if (versionChecked) return;
  versionChecked = true;
  try {
    heldVersion.set((await records.readVersion()) ?? undefined);
  } catch (error) {
    console.error('Sürüm ayarı okunamadı: ', error);
    versionChecked = false;
  }
}

async function follow(uid: string | null): Promise<void> {
  if (uid) {
    try {
      records ??= await loadRecords();
    } catch (error) {
      console.error('Uygulama yüklenemedi: ', error);
      codeMissing.set(true);
      return;
    }
    await records.prepareStore();
    if (signInClient.currentUser?.uid !== uid) return;
    void records.sendAgain();
    if (hasSeenSignIn) records.openWriteStream(uid);
    void checkMinimumVersion();
  }
  codeMissing.set(false);
  gate.onSignedInUserChanged(uid);
  if (uid) return;
  hasSeenSignIn = true;
  records?.emptyStore();
}

export function followSignIn(): () => void {
  return onAuthStateChanged(signInClient, (person) => {
    void follow(person?.uid ?? null);
    if (!person) setTimeout(() => void loadRecords().catch(() => {}), 1000);
  });
}

export const retryGate = () => (codeMissing.get() ? fetchCodeAnew() : gate.retry());
