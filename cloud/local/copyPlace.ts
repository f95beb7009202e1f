import { lstat, mkdtemp, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';

interface Folders {
  dataDir: string;
  /** A folder on another disk. */
  backupDir: string;
}

/** What tells whose copy one is. */
export const originFiles = ['secret', 'copies'] as const;

/**
 * The copy that this server goes on with: its data has grown out of it. An older state of the same data lacks the last
 * lines, and another server's has another secret.
 */
export async function findOwnCopy({ dataDir, backupDir }: Folders): Promise<string | undefined> {
  const own = await originOf(dataDir);
  for (const copy of await copiesIn({ dataDir, backupDir })) {
    const origin = await originOf(copy).catch(unlessForeign);
    if (origin && own.startsWith(origin)) return copy;
  }
  return undefined;
}

/**
 * At each start: somebody may work on in a copy itself, and data that it was made of must not replace it then. Before
 * each copying, and on the disk before the copy has it: else the data would look older than its own copy.
 */
export const noteState = (dataDir: string) =>
  writeFile(join(dataDir, 'copies'), `${new Date().toISOString()}\n`, {
    flag: 'a',
    mode: 0o600,
    flush: true,
  });

/** The first free name. It comes with its origin inside, so that two servers never take the same. */
export async function takePlace({ dataDir, backupDir }: Folders): Promise<string> {
  const others = await copiesIn({ dataDir, backupDir });
  const fresh = await mkdtemp(join(backupDir, 'unfinished-'));
  try {
    for (const name of originFiles) {
      // Not `copyFile`: it gives a copy the rights of its original, which FAT32 refuses.
      await writeFile(join(fresh, name), await readFile(join(dataDir, name)), { mode: 0o600 });
    }
    for (let number = 1; ; number++) {
      const place = join(backupDir, nameOfCopy(dataDir, number));
      const isTaken = await rename(fresh, place).then(
        () => false,
        async (error) => {
          if (await lstat(place).catch(() => undefined)) return true;
          throw error;
        },
      );
      if (isTaken) continue;
      if (others.length > 0) tellWhatStays(others, place, dataDir);
      return place;
    }
  } finally {
    await rm(fresh, { recursive: true, force: true });
  }
}

/** Whether no other server has gone on with it meanwhile. */
export const isStillOwn = async (copy: string, dataDir: string) =>
  (await originOf(copy)) === (await originOf(dataDir));

const nameOfCopy = (dataDir: string, number: number) =>
  `${basename(dataDir)}-copy${number > 1 ? `-${number}` : ''}`;

/** Only those with the names that servers give. What the data folder itself leads to is no copy. */
async function copiesIn({ dataDir, backupDir }: Folders): Promise<string[]> {
  const data = await stat(dataDir);
  const copies: string[] = [];
  for (const name of (await readdir(backupDir)).sort()) {
    const number = Number(/-(\d+)$/.exec(name)?.[1] ?? 1);
    if (name !== nameOfCopy(dataDir, number)) continue;
    const copy = join(backupDir, name);
    const there = await stat(copy).catch(() => undefined);
    if (there && !(there.dev === data.dev && there.ino === data.ino)) copies.push(copy);
  }
  return copies;
}

async function originOf(folder: string): Promise<string> {
  const [secret = '', copies = ''] = await Promise.all(
    originFiles.map((name) =>
      readFile(join(folder, name), 'utf8').catch((error) => {
        if (error.code !== 'ENOENT') throw error;
        return '';
      }),
    ),
  );
  return secret && secret + copies;
}

/** What this server may not read, or what is no copy at all. A disk that fails is something else. */
function unlessForeign(error: NodeJS.ErrnoException): undefined {
  if (!['EACCES', 'EPERM', 'ENOTDIR', 'EISDIR'].includes(error.code ?? '')) throw error;
}

function tellWhatStays(others: string[], place: string, dataDir: string): void {
  console.warn(
    `\nThese copies stay as they are: ${others.join(', ')}. Everything is copied to ${place} from now on. If the disk of another server broke and this one takes over, stop it and put the last copy from before that in the place of ${dataDir}: see BACKUP_DIR in docs/server.md.`,
  );
}
