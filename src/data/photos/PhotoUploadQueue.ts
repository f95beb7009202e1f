import { cloudFailure } from '#/data/cloudFailure';
import { PhotoQueueRecord } from '#/data/photos/PhotoQueueRecord';
import { isFinishingPhotoPath, microsecondsNow } from '#/data/photos/photoPaths';
import {
  isLongRefused,
  type LostPhoto,
  nextAttempt,
  type PhotoUploadTask,
  photoRetryDelay,
  queuedPhotoFileName,
  waitAfter,
} from '#/data/photos/photoTask';
import { sharedValue } from '#/kit/sharedValue';
import type { PrivateFolder } from '#/platform/files';

const keptLostPhotos = 20;

interface PhotoQueueSurroundings {
  folder: PrivateFolder;
  signedInUid(): string | null;
  uploadPhotoBytes(path: string, bytes: Uint8Array<ArrayBuffer>): Promise<void>;
  /** Whether the file store has the photo: an object of this size, or any when the size isn't known. */
  photoExistsInStorage(path: string, size?: number): Promise<boolean>;
  deleteStorageObjectQuietly(path: string): Promise<void>;
  onPhotoLost(photo: LostPhoto): void;
}

/**
 * Photos are proof of work, and often taken without a connection. The queue keeps a copy of each on the phone
 * and sends them one after another, through restarts, until the file store has them.
 */
export class PhotoUploadQueue {
  /** In the order in which they were taken. */
  readonly tasks = sharedValue<readonly PhotoUploadTask[]>([]);
  readonly lost = sharedValue<readonly LostPhoto[]>([]);

  private loading: Promise<void> | undefined;
  private loadFailed = false;
  private running: Promise<void> | undefined;
  private rerunRequested = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private stopped = false;

  /** Never tried yet, so the file store can't have them. */
  private readonly fresh = new Set<string>();
  private readonly inFlight = new Set<string>();
  private readonly beingAdded = new Set<string>();
  private readonly cancelledInFlight = new Set<string>();
  /** Milliseconds; a photo that isn't here may go now. */
  private readonly nextTries = new Map<string, number>();

  private readonly record: PhotoQueueRecord;

  constructor(private readonly around: PhotoQueueSurroundings) {
    this.record = new PhotoQueueRecord(around.folder);
  }

  async ensurePhotoQueueLoaded(): Promise<void> {
    this.loading ??= this.load();
    const loading = this.loading;
    await loading;
    if (this.loadFailed && this.loading === loading) this.loading = undefined;
  }

  /** True once the photo is safe on this phone; otherwise the caller has to bring it to the cloud himself. */
  async enqueuePhoto(
    path: string,
    bytes: Uint8Array<ArrayBuffer>,
    { unattached = false } = {},
  ): Promise<boolean> {
    try {
      await this.add(path, bytes, unattached);
      return true;
    } catch (error) {
      console.error('Fotoğraf kuyruğa alınamadı: ', error);
      return false;
    }
  }

  /** True when the caller needn't delete the photo from the file store. */
  async cancelQueuedPhoto(path: string): Promise<boolean> {
    await this.ensurePhotoQueueLoaded();
    const task = this.findQueuedUpload(path);
    if (!task) return false;
    if (!task.bagsiz && isFinishingPhotoPath(path)) return true;
    const neverTried = this.fresh.has(path);
    this.remove(path);
    await this.save();
    if (this.inFlight.has(path)) {
      this.cancelledInFlight.add(path);
      return true;
    }
    await this.deleteCopy(task);
    return neverTried;
  }

  /** Their record is saved now: they may go. */
  async attachQueuedPhotos(paths: readonly string[]): Promise<void> {
    await this.ensurePhotoQueueLoaded();
    const attached = (task: PhotoUploadTask) => task.bagsiz && paths.includes(task.storageYolu);
    if (!this.tasks.get().some(attached)) return;
    this.tasks.set(this.tasks.get().map((task) => (attached(task) ? { ...task, bagsiz: false } : task)));
    await this.save();
    void this.runPhotoUploadPass();
  }

  findQueuedUpload(path: string): PhotoUploadTask | undefined {
    return this.tasks.get().find(({ storageYolu }) => storageYolu === path);
  }

  isLostPhoto(path: string): boolean {
    return this.lost.get().some(({ storageYolu, red }) => storageYolu === path && !red);
  }

  countPendingPhotosOfUser(): number {
    return this.ofSignedInUser().filter(({ bagsiz }) => !bagsiz).length;
  }

  countRefusedPhotosOfUser(): number {
    return this.ofSignedInUser().filter(({ red }) => red > 0).length;
  }

  private ofSignedInUser(): PhotoUploadTask[] {
    const uid = this.around.signedInUid();
    return this.tasks.get().filter(({ kullanici }) => kullanici === uid);
  }

  /** The copy on this phone, null when the photo isn't waiting or can't be read. */
  async readQueuedPhotoCopy(path: string): Promise<Uint8Array<ArrayBuffer> | null> {
    await this.ensurePhotoQueueLoaded();
    const task = this.findQueuedUpload(path);
    return task ? this.readCopy(task).catch(() => null) : null;
  }

  /**
   * Sends what is due. `force` doesn't wait for the next try of a photo that failed, except for refused ones:
   * those need a new sign-in, which clears all waits.
   */
  async runPhotoUploadPass({ force = false, refusedToo = false } = {}): Promise<void> {
    if (this.stopped) return;
    await this.ensurePhotoQueueLoaded();
    if (force) {
      for (const path of [...this.nextTries.keys()]) {
        if (refusedToo || !this.findQueuedUpload(path)?.red) this.nextTries.delete(path);
      }
    }
    if (this.running) {
      this.rerunRequested = true;
      return this.running;
    }
    this.running = this.sendDuePhotos();
    try {
      await this.running;
    } finally {
      this.running = undefined;
      this.scheduleNextPhotoPass();
    }
  }

  stopPhotoQueue(): void {
    this.stopped = true;
    clearTimeout(this.timer);
  }

  private async load(): Promise<void> {
    const content = await this.record.read();
    this.loadFailed = !content;
    if (!content) return;
    const attached = content.tasks.filter(({ bagsiz }) => !bagsiz);
    this.tasks.set(attached);
    this.lost.set(content.lost);
    const given = this.dropLongRefusedPhotos();
    if (given.length || attached.length < content.tasks.length) await this.save();
    await this.record.cleanFolder({ tasks: this.tasks.get() });
  }

  private save(): Promise<boolean> {
    return this.record.save({ tasks: this.tasks.get(), lost: this.lost.get() });
  }

  private async add(path: string, bytes: Uint8Array<ArrayBuffer>, unattached: boolean): Promise<void> {
    await this.ensurePhotoQueueLoaded();
    if (this.loadFailed) throw new Error('Fotoğraf kuyruğu okunamadı');
    const uid = this.around.signedInUid();
    if (!uid) throw new Error('Oturum yok');
    if (this.findQueuedUpload(path)) return;

    const task: PhotoUploadTask = {
      storageYolu: path,
      yerelDosya: queuedPhotoFileName(path, microsecondsNow()),
      eklenme: new Date(),
      kullanici: uid,
      deneme: 0,
      red: 0,
      bagsiz: unattached,
      ilkRed: null,
    };
    await this.around.folder.writeAtomic(task.yerelDosya, bytes);
    if (this.findQueuedUpload(path)) return this.deleteCopy(task);

    this.fresh.add(path);
    this.beingAdded.add(path);
    this.tasks.set([...this.tasks.get(), task]);
    // Taken again after the first one was lost.
    this.lost.set(this.lost.get().filter(({ storageYolu }) => storageYolu !== path));
    const isSaved = await this.save();
    this.beingAdded.delete(path);
    if (!isSaved) {
      this.remove(path);
      await this.save();
      await this.deleteCopy(task);
      throw new Error('Fotoğraf kuyruğu kaydedilemedi');
    }
    void this.runPhotoUploadPass();
  }

  private remove(path: string): void {
    this.fresh.delete(path);
    this.nextTries.delete(path);
    this.tasks.set(this.tasks.get().filter(({ storageYolu }) => storageYolu !== path));
  }

  private deleteCopy(task: PhotoUploadTask): Promise<void> {
    return this.around.folder.delete(task.yerelDosya).catch(() => {});
  }

  /** Photos that the signed-in person may send, now or later. */
  private sendable(): PhotoUploadTask[] {
    return this.ofSignedInUser().filter(
      ({ bagsiz, storageYolu }) => !bagsiz && !this.beingAdded.has(storageYolu),
    );
  }

  private async sendDuePhotos(): Promise<void> {
    clearTimeout(this.timer);
    do {
      this.rerunRequested = false;
      for (const { storageYolu } of this.sendable()) {
        // The queue, and who is signed in, may have changed while the photo before it went out.
        const task = this.sendable().find((one) => one.storageYolu === storageYolu);
        if (this.stopped) return;
        if (task && (this.nextTries.get(storageYolu) ?? 0) <= Date.now()) await this.uploadQueuedPhoto(task);
      }
    } while (this.rerunRequested && !this.stopped);
  }

  private async uploadQueuedPhoto(task: PhotoUploadTask): Promise<void> {
    const path = task.storageYolu;
    this.inFlight.add(path);
    let outcome: 'sent' | 'missing' | 'failed' | 'refused';
    try {
      outcome = await this.send(task);
    } catch (error) {
      console.error(`Fotoğraf gönderilemedi (${path}): `, error);
      outcome = isStorageRefusal(error) ? 'refused' : 'failed';
    }
    this.inFlight.delete(path);

    if (this.cancelledInFlight.delete(path)) {
      await this.deleteCopy(task);
      // Even a failed upload may have arrived.
      if (outcome !== 'missing') await this.around.deleteStorageObjectQuietly(path);
    } else if (outcome === 'sent') {
      this.remove(path);
      await this.save();
      await this.deleteCopy(task);
    } else if (outcome === 'missing') {
      console.error(`Fotoğraf telefonda bulunamadı, kuyruktan düştü: ${path}`);
      const photo = this.giveUp(task, false);
      await this.save();
      this.around.onPhotoLost(photo);
    } else if (this.around.signedInUid() === task.kullanici) {
      // What the file store says to the next person on this phone tells nothing about this photo.
      await this.waitForNextTry(task, outcome === 'refused');
    }
  }

  private async send(task: PhotoUploadTask): Promise<'sent' | 'missing'> {
    const path = task.storageYolu;
    const isFresh = this.fresh.delete(path);
    const bytes = await this.readCopy(task);
    // An earlier try may have arrived without the phone learning of it.
    if (!isFresh && (await this.around.photoExistsInStorage(path, bytes?.length))) return 'sent';
    if (!bytes) return 'missing';
    if (this.around.signedInUid() !== task.kullanici) throw new Error('Signed out meanwhile');
    await this.around.uploadPhotoBytes(path, bytes);
    return 'sent';
  }

  /** Null only when the folder itself shows that there is no photo left: a failed read says nothing yet. */
  private async readCopy({ yerelDosya }: PhotoUploadTask): Promise<Uint8Array<ArrayBuffer> | null> {
    const bytes = await this.around.folder.read(yerelDosya);
    if (bytes?.length) return bytes;
    if (!bytes && (await this.around.folder.list()).includes(yerelDosya))
      throw new Error('File not readable');
    return null;
  }

  private async waitForNextTry(task: PhotoUploadTask, refused: boolean): Promise<void> {
    const failed = nextAttempt(task, new Date(), refused);
    this.nextTries.set(task.storageYolu, Date.now() + waitAfter(failed));
    this.tasks.set(this.tasks.get().map((one) => (one.storageYolu === task.storageYolu ? failed : one)));
    const given = this.dropLongRefusedPhotos();
    await this.save();
    await Promise.all(given.map((one) => this.deleteCopy(one)));
  }

  private dropLongRefusedPhotos(): PhotoUploadTask[] {
    const given = this.tasks.get().filter((task) => isLongRefused(task, new Date()));
    for (const task of given) {
      console.error(`Depo 30 gün kabul etmedi, telefondan silindi: ${task.storageYolu}`);
      this.giveUp(task, true);
    }
    return given;
  }

  private giveUp({ storageYolu, eklenme, kullanici }: PhotoUploadTask, refused: boolean): LostPhoto {
    const photo = { storageYolu, eklenme, dusme: new Date(), kullanici, red: refused };
    this.remove(storageYolu);
    this.lost.set([...this.lost.get(), photo].slice(-keptLostPhotos));
    return photo;
  }

  private scheduleNextPhotoPass(): void {
    clearTimeout(this.timer);
    if (this.stopped || !this.around.signedInUid()) return;
    const times = this.sendable().map(({ storageYolu }) => this.nextTries.get(storageYolu) ?? 0);
    if (this.loadFailed) times.push(Date.now() + photoRetryDelay(1));
    if (!times.length) return;
    const wait = Math.max(0, Math.min(...times) - Date.now());
    this.timer = setTimeout(() => void this.runPhotoUploadPass(), wait);
  }
}

/** The person has no right to put the photo there; trying again soon won't help. */
function isStorageRefusal(error: unknown): boolean {
  const failure = cloudFailure(error);
  return failure?.client === 'storage' && ['unauthorized', 'permission-denied'].includes(failure.code);
}
