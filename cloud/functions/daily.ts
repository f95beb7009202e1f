import type { Memory } from '#cloud/functions/callable';
import type { Cloud } from '#cloud/functions/cloud';

/** Work that is done once a day. A server that was off at its hour does it when it is back. */
export interface Daily {
  name: string;
  /** "04:00", in Turkey. */
  at: string;
  memory?: Memory;
  /** It may need more memory than there is: then it is tried once more, and not again before the next day. */
  mayEndServer?: boolean;
  /** Older records get what newer ones are written with: a server that has never done it does so at once. */
  bringsUpToDate?: boolean;
  /** With `mayBegin`, what consists of many long pieces asks before each whether there is time for it. */
  run(cloud: Cloud, mayBegin?: () => boolean): Promise<void>;
}

/** Everybody who isn't employed by somebody else. */
export async function businessRoots({ database }: Pick<Cloud, 'database'>): Promise<string[]> {
  const users = await database.collection('users').get();
  return users.docs.filter((user) => user.data().rol !== 'calisan').map((user) => user.ref.path);
}

export const forEachBusiness = async (cloud: Cloud, run: (root: string) => Promise<void>): Promise<void> =>
  forEachRoot(await businessRoots(cloud), run);

/** One whose work fails keeps nobody else's waiting. */
export async function forEachRoot(
  roots: readonly string[],
  run: (root: string) => Promise<void>,
): Promise<void> {
  for (const root of roots) {
    try {
      await run(root);
    } catch (error) {
      console.error(`Daily work failed for ${root}:`, error);
    }
  }
}
