import { readFile, stat } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { nightlyBackup } from '#/model/backupStatus';
import { union, without } from '#/model/writes';
import { write } from '#cloud/functions/outcome';
import { copyData } from '#cloud/local/copyData';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import type { DocumentStore } from '#cloud/local/documents/types';
import { lastDue } from '#cloud/local/functions/dailyClock';

interface Options {
  file: DatabaseFile;
  store: DocumentStore;
  dataDir: string;
  /** A folder on another disk. */
  backupDir: string;
  /** The copy has what the night's work has changed. */
  doDailyWork: () => Promise<void>;
}

const hour = 3600_000;
const status = 'yedekDurum/son';
const sentence = 'Veriler başka diske kopyalanamadı (BACKUP_DIR). Sunucu günlüğüne bakılmalı.';

/**
 * Each night everything is copied to another disk. While no copy of today lies there it is tried again each hour, and
 * administrators read it.
 */
export function startNightlyCopy({ file, store, dataDir, backupDir, doDailyWork }: Options) {
  const copy = join(backupDir, `${basename(dataDir)}-copy`);
  const database = openServerDatabase(store);
  let isUnderway = false;
  let isStopped = false;

  async function look() {
    // A disk that was pulled out may never answer, not even with a failure.
    if (isUnderway) return tell('the last attempt has not ended yet.');
    isUnderway = true;
    const problem = await copyWhatIsDue().then(
      () => '',
      ({ message }: Error) => message,
    );
    isUnderway = false;
    await tell(problem);
  }

  async function copyWhatIsDue() {
    await doDailyWork();
    const data = await stat(dataDir);
    const isSameDisk = (await stat(backupDir)).dev === data.dev;
    const former = await stat(copy).catch(() => undefined);
    if (former?.dev === data.dev && former.ino === data.ino) {
      // Copied onto itself, the database would be replaced under the running server.
      throw new Error(`${dataDir} leads there itself. Put a copy of the folder in its place, not a link.`);
    }
    const [own, there = own] = await Promise.all([dataDir, copy].map(secretIn));
    if (there !== own) {
      throw new Error(
        `another server's copy lies there. If the disk of that one broke, stop this server and put the copy in the place of ${dataDir}; else choose another BACKUP_DIR.`,
      );
    }
    if (!(await isOfToday(join(copy, 'ortafel.sqlite')))) {
      await copyData({ file, dataDir, copy, isSameDisk, isStopped: () => isStopped });
    }
    if (isSameDisk) throw new Error('it is on the same disk as the data. Is the other one connected?');
  }

  async function tell(problem: string) {
    if (isStopped) return;
    if (problem) console.error(`No copy of today on another disk, in ${copy}: ${problem}`);
    const now = new Date();
    const { hatalar } = nightlyBackup.read('son', (await database.doc(status).get()).data() ?? {}, now);
    if (hatalar.includes(sentence) === (problem !== '')) return;
    const change = problem ? union(sentence) : without(sentence);
    await write({ database, fieldValues: serverFieldValues, now }, [
      { path: status, merge: { hatalar: change } },
    ]);
  }

  const lookAgain = () =>
    look().catch((error) => console.error('What became of the copy could not be noted:', error));
  lookAgain();
  const timer = setInterval(lookAgain, hour);
  return {
    isUnderway: () => isUnderway,
    stop() {
      clearInterval(timer);
      isStopped = true;
    },
  };
}

const secretIn = (folder: string) =>
  readFile(join(folder, 'secret'), 'utf8').catch((error) => {
    if (error.code !== 'ENOENT') throw error;
  });

async function isOfToday(path: string): Promise<boolean> {
  const copied = await stat(path).catch(() => undefined);
  const now = new Date();
  return !!copied && copied.mtime >= lastDue('04:00', now) && copied.mtime <= now;
}
