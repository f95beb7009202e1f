import { callFunction } from '#/data/cloudFunctions';
import { type BackupEntry, backupsFromResult } from '#/settings/backups/backupEntry';
import { restoreResult } from '#/settings/backups/restoreResult';

// The server reads or writes everything that a business has.
const long = { seconds: 540 };

export const listBackups = async (uid: string): Promise<BackupEntry[]> =>
  backupsFromResult(await callFunction('yedekListe', { uid }));

export const takeBackupNow = (uid: string) => callFunction('yedekAl', { uid }, long);

/** `whole`: what was entered since the backup goes; otherwise only what is missing comes back. */
export async function restoreBackup({ yol }: BackupEntry, whole: boolean) {
  const answer = await callFunction('yedekGeriYukle', { yol, tamamen: whole }, long);
  return restoreResult.read(answer, new Date(0), {});
}

export async function downloadBackupJson({ yol }: BackupEntry): Promise<string> {
  const { json } = await callFunction('yedekIndir', { yol }, long);
  if (typeof json !== 'string' || json === '') throw new Error('yedekIndir answered no file');
  return json;
}
