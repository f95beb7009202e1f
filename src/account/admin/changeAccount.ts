import { describeServerError } from '#/data/errorTexts';
import { commitCounted } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { Fields } from '#/model/writes';

/** Says that it is done only once the server has it: a stopped sign-in must not merely look stopped. */
export async function changeAccount(uid: string, update: Fields, done: string, failed = ''): Promise<void> {
  try {
    await commitCounted([{ path: `users/${uid}`, update }]);
    showSnackMessage(done);
  } catch (error) {
    showSnackMessage(`${failed}${describeServerError(error)}`);
  }
}
