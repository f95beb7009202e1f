import {
  type PhotoQueueContent,
  type PhotoUploadTask,
  photoQueueText,
  readPhotoQueueText,
} from '#/data/photos/photoTask';
import type { PrivateFolder } from '#/platform/files';
import { readKeptText, writeKeptText } from '#/platform/keptTexts';
import { isOnlyTabWith } from '#/platform/onlyTab';
import { readPreference, writePreference } from '#/platform/preferences';

const queueKey = 'foto_kuyrugu';
/** A record that nobody could read, for somebody who can. */
const damagedKey = 'foto_kuyrugu.bozuk';

/**
 * The queue as the phone keeps it: a text that lists the photos, and a folder with their copies. After an update another
 * tab may still run version 1.0.0: it takes over when this one closes, knows the text as a preference only, and deletes
 * the copies that it doesn't find there.
 */
export class PhotoQueueRecord {
  private isReadable = false;
  private lastSave: Promise<boolean> = Promise.resolve(true);

  constructor(private readonly folder: PrivateFolder) {}

  /** Null when it can't be read now. */
  async read(): Promise<PhotoQueueContent | null> {
    this.isReadable = false;
    try {
      // Another tab sends the photos then; this one takes over when that one has gone.
      if (!(await isOnlyTabWith(queueKey))) return null;
      const stored = await readKeptText(queueKey);
      const content = stored ? readPhotoQueueText(stored) : { tasks: [], lost: [] };
      if (!content) {
        await writeKeptText(damagedKey, stored);
        console.error('Fotoğraf kuyruğu kaydı bozuk: ', damagedKey);
      }
      const { tasks, lost } = content ?? { tasks: [], lost: [] };
      const others = await this.takenInOlderTab(stored, tasks);
      this.isReadable = true;
      return { tasks: [...tasks, ...others], lost };
    } catch (error) {
      console.error('Fotoğraf kuyruğu okunamadı: ', error);
      return null;
    }
  }

  private async takenInOlderTab(
    stored: string,
    known: readonly PhotoUploadTask[],
  ): Promise<PhotoUploadTask[]> {
    const preference = await readPreference(queueKey, '');
    if (!preference || preference === stored) return [];
    const copies = await this.folder.list();
    const isNew = ({ storageYolu, yerelDosya }: PhotoUploadTask) =>
      copies.includes(yerelDosya) && !known.some((one) => one.storageYolu === storageYolu);
    return readPhotoQueueText(preference)?.tasks.filter(isNew) ?? [];
  }

  /** False when the phone didn't take it. What couldn't be read is never overwritten. */
  save(content: PhotoQueueContent): Promise<boolean> {
    if (!this.isReadable) return Promise.resolve(false);
    const text = photoQueueText(content);
    // Each save waits for the one before it, so that the phone ends up with the last.
    this.lastSave = this.lastSave
      .then(() => writeKeptText(queueKey, text))
      .then(() => writePreference(queueKey, text).catch(() => {}))
      .then(
        () => true,
        (error) => {
          console.error('Fotoğraf kuyruğu kaydedilemedi: ', error);
          return false;
        },
      );
    return this.lastSave;
  }

  /** Removes the copies that no photo of the queue names. */
  async cleanFolder({ tasks }: Pick<PhotoQueueContent, 'tasks'>): Promise<void> {
    try {
      const named = new Set(tasks.map(({ yerelDosya }) => yerelDosya));
      const unnamed = (await this.folder.list()).filter((name) => !named.has(name));
      // They may belong to photos of the damaged record.
      if (unnamed.length === 0 || (await readKeptText(damagedKey))) return;
      await Promise.all(unnamed.map((name) => this.folder.delete(name).catch(() => {})));
    } catch (error) {
      console.error('Fotoğraf kuyruğu klasörü okunamadı: ', error);
    }
  }
}
