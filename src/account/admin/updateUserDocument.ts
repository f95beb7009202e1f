import { describeServerError } from '#/data/errorTexts';
import { commitCounted } from '#/data/pendingWrites';
import { runWithResultMessage } from '#/kit/dialogs/showSnackMessage';
import type { Fields, Write } from '#/model/writes';

/** Says that it is done only once the server has it: a stopped sign-in must not merely look stopped. */
export const commitAndTell = (writes: Write[], done: string, failed = ''): Promise<void> =>
  runWithResultMessage(
    () => commitCounted(writes),
    done,
    (error) => `${failed}${describeServerError(error)}`,
  );

export const updateUserDocument = (uid: string, update: Fields, done: string, failed?: string) =>
  commitAndTell([{ path: `users/${uid}`, update }], done, failed);
