/*
 * Deletes an account at an administrator's request, in an order that lets a broken-off run be
 * repeated. A backup comes first, and the paths of the people it covered steer the rest: their
 * sign-ins are closed, their directory entries marked and their documents deleted. An employee is
 * also taken out of his business's team, while for anybody else the stored files go. The account's
 * own document goes last, since a new run begins by reading it.
 */
import { isEmployeeUser, readUserProfile } from '#/model/user';
import { removed, type Write } from '#/model/writes';
import { markDeleted } from '#cloud/functions/backup/markDeleted';
import { logOf } from '#cloud/functions/backup/readAccount';
import { takeBackup } from '#cloud/functions/backup/takeBackup';
import { callableInSteps } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import type { Cloud, Query } from '#cloud/functions/cloud';
import { given } from '#cloud/functions/given';
import { write } from '#cloud/functions/outcome';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** An employee's work stays with his business; an owner's business goes with him. A backup of both stays. */
export const deleteAccount = callableInSteps({
  name: 'hesapSil',
  seconds: 540,
  memory: '1GiB',
  arguments: { uid: given.id },
  may: isAdministrator,
  async steps({ args: { uid }, cloud }) {
    const found = (await cloud.database.doc(`users/${uid}`).get()).data();
    const directory = (await cloud.database.doc(`yedekDizin/${uid}`).get()).data();
    if (!found) {
      // A repeated call after a finished deletion succeeds, because the directory still says that
      // the account is gone.
      if (directory?.silindi) return { ok: true };
      throw refusals.notFound();
    }
    const person = readUserProfile(uid, found);
    // This stands before the backup, so a refused call changes nothing.
    if (person.rol === 'admin') {
      throw new Refusal('failed-precondition', 'Yönetici hesabı buradan silinmez.');
    }
    // When this fails, nothing has been deleted.
    const { people } = await takeBackup(uid, 'silinmeden-once', cloud);

    // For an owner, people holds his staff as well as himself; for an employee, only himself. Each
    // is a path such as users/abc, and the sign-in needs the bare abc.
    for (const path of people) await closeSignIn(path.replace('users/', ''), cloud);
    if (isEmployeeUser(person)) await leaveTeam(uid, person.isletmeUid, cloud);
    else await cloud.files.deleteFiles({ prefix: `users/${uid}/` });
    // This has to follow takeBackup, which writes silindi: false into the account's directory
    // entry.
    await markDeleted(people, true, cloud);
    await cloud.writeQuietly(deletions(uid, people, cloud));
    // The account's own document last: a deletion that was broken off can be started again.
    await cloud.writeQuietly([{ path: `users/${uid}`, delete: true }]);
    return { ok: true };
  },
});

/** Also of what no backup keeps, such as the phones that get its messages. */
async function* deletions(uid: string, people: string[], cloud: Cloud): AsyncIterable<Write> {
  const moment = cloud.openMoment();
  try {
    const lists: Query[] = [logOf(uid, cloud.database)];
    // The collections are asked for under each person, so those that a backup leaves out are found
    // too.
    for (const path of people) lists.push(...(await cloud.database.doc(path).listCollections()));
    for (const list of lists) {
      for await (const page of moment.pages(list)) {
        for (const { ref } of page) yield { path: ref.path, delete: true };
      }
    }
    // The account's own document is passed over here; the caller deletes it once these writes are
    // through.
    for (const path of people) if (path !== `users/${uid}`) yield { path, delete: true };
  } finally {
    moment.end();
  }
}

async function closeSignIn(uid: string, { accounts }: Cloud): Promise<void> {
  await accounts.deleteUser(uid).catch((error: { code?: string }) => {
    // A sign-in that is already gone counts as closed, so a second run gets past it. Other errors
    // stop the deletion.
    if (error.code !== 'auth/user-not-found') throw error;
  });
}

async function leaveTeam(uid: string, businessId: string, cloud: Cloud): Promise<void> {
  const business = cloud.database.doc(`users/${businessId}`);
  if (!businessId || !(await business.get()).exists) return;
  // The dotted key names one member, so the rest of ekip stays.
  const leaves: Write = { path: business.path, update: { [`ekip.${uid}`]: removed } };
  await write(cloud, [leaves]);
}
