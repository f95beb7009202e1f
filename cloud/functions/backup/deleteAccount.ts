import { isEmployeeUser, readUserProfile } from '#/model/user';
import { removed, type Write } from '#/model/writes';
import { markDeleted, peopleOf } from '#cloud/functions/backup/markDeleted';
import { readAccount } from '#cloud/functions/backup/readAccount';
import { takeBackup } from '#cloud/functions/backup/takeBackup';
import { callableInSteps } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import type { Cloud } from '#cloud/functions/cloud';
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
      if (directory?.silindi) return { ok: true };
      throw refusals.notFound();
    }
    const person = readUserProfile(uid, found);
    if (person.rol === 'admin') {
      throw new Refusal('failed-precondition', 'Yönetici hesabı buradan silinmez.');
    }
    // When this fails, nothing has been deleted.
    await takeBackup(uid, 'silinmeden-once', cloud);

    const account = (await readAccount(uid, cloud))!;
    for (const { uid: one } of account.girisler) await closeSignIn(one, cloud);
    if (isEmployeeUser(person)) await leaveTeam(uid, person.isletmeUid, cloud);
    else await cloud.files.deleteFiles({ prefix: `users/${uid}/` });
    // The account's own document last: a deletion that was broken off can be started again.
    const own = `users/${uid}`;
    const people = peopleOf(account);
    await markDeleted(people, true, cloud);
    const below = await Promise.all(people.map((path) => everythingBelow(path, cloud)));
    const paths = [...below.flat(), ...Object.keys(account.belgeler)];
    const others = [...new Set(paths)].filter((path) => path !== own);
    await cloud.writeQuietly([...others, own].map((path): Write => ({ path, delete: true })));
    return { ok: true };
  },
});

/** Also what no backup keeps, such as the phones that get its messages. */
async function everythingBelow(path: string, { database }: Cloud): Promise<string[]> {
  const collections = await database.doc(path).listCollections();
  const found = await Promise.all(collections.map((collection) => collection.get()));
  return found.flatMap(({ docs }) => docs.map((one) => one.ref.path));
}

async function closeSignIn(uid: string, { accounts }: Cloud): Promise<void> {
  await accounts.deleteUser(uid).catch((error: { code?: string }) => {
    if (error.code !== 'auth/user-not-found') throw error;
  });
}

async function leaveTeam(uid: string, businessId: string, cloud: Cloud): Promise<void> {
  const business = cloud.database.doc(`users/${businessId}`);
  if (!businessId || !(await business.get()).exists) return;
  const leaves: Write = { path: business.path, update: { [`ekip.${uid}`]: removed } };
  await write(cloud, [leaves]);
}
