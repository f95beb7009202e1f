import { initializeApp } from 'firebase/app';
import {
  connectAuthEmulator,
  createUserWithEmailAndPassword,
  deleteUser,
  initializeAuth,
  inMemoryPersistence,
  signOut,
} from 'firebase/auth';
import { cloudFailure } from '#/data/cloudFailure';
import { loginAddressFor, userNameVariants } from '#/model/userName';
import { cloudProject, localCloud, loginDomain } from '#/platform/deployment';

/**
 * Whoever opens a sign-in is signed in with it at once. So it happens on an application of its own, which keeps
 * nothing: the administrator stays who he is.
 */
const staffCreatorAuth = initializeAuth(initializeApp(cloudProject, 'olusturucu'), {
  persistence: inMemoryPersistence,
});
const local = localCloud();
if (local) connectAuthEmulator(staffCreatorAuth, local, { disableWarnings: true });

export class UserNameTakenError extends Error {}

/** `write` stores what belongs to the new sign-in; when that fails, nothing of it is left. */
export async function createStaffSignIn(
  userName: string,
  password: string,
  write: (uid: string) => Promise<unknown>,
): Promise<void> {
  try {
    const address = loginAddressFor(userName, loginDomain);
    const { user } = await createUserWithEmailAndPassword(staffCreatorAuth, address, password);
    try {
      await write(user.uid);
    } catch (error) {
      await deleteUser(user).catch(() => {});
      throw error;
    }
  } catch (error) {
    throw cloudFailure(error)?.code === 'email-already-in-use' ? new UserNameTakenError() : error;
  } finally {
    await signOut(staffCreatorAuth);
  }
}

/** Tries "alidemir", "alidemir2" … and gives the one that was free. */
export async function tryUserNameVariants(
  name: string,
  open: (userName: string) => Promise<void>,
): Promise<string> {
  for (const userName of userNameVariants(name)) {
    try {
      await open(userName);
      return userName;
    } catch (error) {
      if (!(error instanceof UserNameTakenError)) throw error;
    }
  }
  throw new UserNameTakenError();
}
