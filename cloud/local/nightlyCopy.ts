import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import { nightlyBackup } from '#/model/backupStatus';
import { union, without } from '#/model/writes';
import { write } from '#cloud/functions/outcome';
import { copyData, photosMissing } from '#cloud/local/copyData';
import { findOwnCopy, noteState, takePlace } from '#cloud/local/copyPlace';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import type { DocumentStore } from '#cloud/local/documents/types';
import { lastDue } from '#cloud/local/functions/dailyClock';
import { noteTrouble } from '#cloud/local/noteTrouble';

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
 * Each night everything is copied to another disk. While no whole copy of today lies there it is tried again each hour.
 * Administrators read it, and from the second day on owners.
 */
export function startNightlyCopy({ file, store, dataDir, backupDir, doDailyWork }: Options) {
  const folders = { dataDir, backupDir };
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
    const isSameDisk = (await stat(backupDir)).dev === (await stat(dataDir)).dev;
    const own = await findOwnCopy(folders);
    if (!own || !(await isWholeOfToday(own))) {
      await noteState(dataDir);
      const copy = own ?? (await takePlace(folders));
      await copyData({ file, dataDir, copy, isSameDisk, isStopped: () => isStopped });
    }
    if (isSameDisk) throw new Error('it is on the same disk as the data. Is the other one connected?');
  }

  async function tell(problem: string) {
    if (isStopped) return;
    if (problem) console.error(`No whole copy of today on another disk, in ${backupDir}: ${problem}`);
    await noteTrouble(store, 'kopyasiz', problem !== '');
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

async function isWholeOfToday(copy: string): Promise<boolean> {
  if (await stat(join(copy, photosMissing)).catch(() => undefined)) return false;
  const copied = await stat(join(copy, 'ortafel.sqlite')).catch(() => undefined);
  const now = new Date();
  return !!copied && copied.mtime >= lastDue('04:00', now) && copied.mtime <= now;
}
