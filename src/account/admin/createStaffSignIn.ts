import { cloudFailure } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { userNameVariants } from '#/model/userName';

export class UserNameTakenError extends Error {}

/** `write` stores what belongs to the new sign-in. Until it has, an administrator may open the same name again. */
export async function createStaffSignIn(
  userName: string,
  password: string,
  write: (uid: string) => Promise<unknown>,
): Promise<void> {
  const { uid } = await callFunction('girisAc', { kullaniciAdi: userName, sifre: password }).catch(
    (error) => {
      throw cloudFailure(error)?.code === 'already-exists' ? new UserNameTakenError() : error;
    },
  );
  await write(uid);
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
