import type { CollectionName } from '#/model/collections';
import type { RecordKind, Shape } from '#/model/record';
import type { Write } from '#/model/writes';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import type { openTestCloud } from '#cloud/local/functions/testCloud';
import { openGuard } from '#cloud/local/rules/guard';
import { person, rulesText } from '#cloud/rules/testRules';

/** What the phones of the business "patron" do with a test's cloud. */
export function phonesOf(cloud: Awaited<ReturnType<typeof openTestCloud>>) {
  const guard = openGuard(cloud.store, rulesText('firestore.rules'));
  return {
    all: <S extends Shape>(name: CollectionName, kind: RecordKind<S>) =>
      cloud.store
        .query({ parent: 'users/patron', query: { from: [{ collectionId: name }] } })
        .map(({ path }) => kind.read(path.split('/').at(-1)!, cloud.stored(path)!, new Date())),

    /** Behind the access rules, and until all that follows has happened. */
    async write(uid: string, writes: Write[]) {
      const signedIn = { ...person(uid), signedInAt: Date.now() / 1000 };
      cloud.store.commit(writes.map(wireWrite), {
        by: uid,
        check: (changes, sent, time) => guard.write(changes, sent, time, signedIn),
      });
      await cloud.write(uid);
    },
  };
}
