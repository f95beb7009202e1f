import { describeServerError } from '#/data/errorTexts';
import { commitCounted } from '#/data/pendingWrites';
import { runWithResultMessage } from '#/kit/dialogs/showSnackMessage';
import type { Fields } from '#/model/writes';

/** Says that it is done only once the server has it: a stopped sign-in must not merely look stopped. */
export const updateUserDocument = (uid: string, update: Fields, done: string, failed = ''): Promise<void> =>
  runWithResultMessage(
    () => commitCounted([{ path: `users/${uid}`, update }]),
    done,
    (error) => `${failed}${describeServerError(error)}`,
  );
