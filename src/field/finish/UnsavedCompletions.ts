import type { ConfirmedList } from '#/data/query';
import {
  readUnsavedCompletion,
  reconcileUnsavedCompletions,
  type UnsavedCompletion,
  unsavedCompletionsKey,
  unsavedCompletionText,
} from '#/field/finish/unsavedCompletion';
import { sharedValue } from '#/kit/sharedValue';
import type { AppointmentRecord } from '#/model/appointment';

export interface Surroundings {
  read(key: string): Promise<string[]>;
  write(key: string, texts: string[]): Promise<void>;
  /** Tells the office about photos of a job that it can't see otherwise. */
  registerProofPhotos(appointmentId: string, paths: readonly string[]): Promise<unknown>;
}

/** The finished jobs of one person that the server hasn't confirmed, as this phone keeps them through restarts. */
export class UnsavedCompletions {
  /** At most one of each job, in the order in which they were finished. */
  readonly list = sharedValue<readonly UnsavedCompletion[]>([]);

  private owner = '';
  private loading: Promise<void> | undefined;
  private lastSave: Promise<void> = Promise.resolve();
  private jobs: ConfirmedList<AppointmentRecord> | undefined;
  /** Jobs whose write is under way: nothing is known about them yet. */
  private readonly beingSent = new Set<string>();
  private readonly proofBeingSent = new Set<string>();

  constructor(private readonly around: Surroundings) {}

  /** Everybody who uses this phone has his own. */
  loadUnsavedCompletions(uid: string): Promise<void> {
    if (uid !== this.owner || !this.loading) {
      this.owner = uid;
      this.jobs = undefined;
      this.loading = this.load(uid).catch((error) => {
        console.error('Kaydedilemeyen işler okunamadı: ', error);
        this.loading = undefined;
      });
    }
    return this.loading;
  }

  private async load(uid: string): Promise<void> {
    this.list.set([]);
    const texts = await this.around.read(unsavedCompletionsKey(uid));
    if (uid !== this.owner) return;
    this.list.set(texts.flatMap((text) => readUnsavedCompletion(text) ?? []));
  }

  /** Before the write starts. Completes when the phone has it. */
  async addUnsavedCompletion(uid: string, completion: UnsavedCompletion): Promise<void> {
    await this.loadUnsavedCompletions(uid);
    this.beingSent.add(completion.randevuId);
    this.list.set([...this.without(completion.randevuId), completion]);
    await this.persist(completion.randevuId);
  }

  removeUnsavedCompletion(appointmentId: string): Promise<void> {
    this.beingSent.delete(appointmentId);
    this.list.set(this.without(appointmentId));
    return this.persist(appointmentId);
  }

  /** Also one that was refused before: should the phone die now, the job itself tells what became of it. */
  async markBeingSent(appointmentId: string): Promise<void> {
    this.beingSent.add(appointmentId);
    const isRefused = this.list
      .get()
      .some(({ randevuId, durum }) => randevuId === appointmentId && durum === 'reddedildi');
    if (isRefused) await this.change(appointmentId, { durum: 'gonderiliyor' });
  }

  /** "unknown" after a failure that says nothing about the job itself: then the job's own state tells. */
  async recordCompletionOutcome(
    appointmentId: string,
    outcome: 'saved' | 'refused' | 'unknown',
  ): Promise<void> {
    this.beingSent.delete(appointmentId);
    if (outcome === 'saved') return this.removeUnsavedCompletion(appointmentId);
    if (outcome === 'unknown') return this.judge();
    await this.change(appointmentId, { durum: 'reddedildi' });
    await this.sendPendingProofPhotos();
  }

  /** With each new list of the person's jobs. */
  async follow(jobs: ConfirmedList<AppointmentRecord>): Promise<void> {
    this.jobs = jobs;
    await this.loading;
    if (this.jobs === jobs) await this.judge();
  }

  private async judge(): Promise<void> {
    if (!this.jobs) return;
    const before = this.list.get();
    const judged = reconcileUnsavedCompletions(before, this.jobs, this.beingSent);
    if (judged !== before) {
      this.list.set(judged);
      await this.persist(...before.filter((one) => !judged.includes(one)).map(({ randevuId }) => randevuId));
    }
    await this.sendPendingProofPhotos();
  }

  private async sendPendingProofPhotos(): Promise<void> {
    for (const { randevuId, durum, kanitGonderildi, fotolar } of this.list.get()) {
      const isDue = durum === 'reddedildi' && !kanitGonderildi && fotolar.length > 0;
      if (!isDue || this.proofBeingSent.has(randevuId)) continue;
      this.proofBeingSent.add(randevuId);
      try {
        await this.around.registerProofPhotos(
          randevuId,
          fotolar.map(({ yol }) => yol),
        );
        await this.change(randevuId, { kanitGonderildi: true });
      } catch (error) {
        console.error('Kanıt fotoğrafları gönderilemedi: ', error);
      } finally {
        this.proofBeingSent.delete(randevuId);
      }
    }
  }

  private without(appointmentId: string) {
    return this.list.get().filter(({ randevuId }) => randevuId !== appointmentId);
  }

  private change(appointmentId: string, changes: Partial<UnsavedCompletion>): Promise<void> {
    this.list.set(
      this.list.get().map((one) => (one.randevuId === appointmentId ? { ...one, ...changes } : one)),
    );
    return this.persist(appointmentId);
  }

  /**
   * Only these jobs: another open tab may keep some too, and damaged texts are left for somebody who can read them.
   */
  private persist(...appointmentIds: string[]): Promise<void> {
    // What couldn't be read is never overwritten.
    if (!this.owner || !this.loading) return Promise.resolve();
    const key = unsavedCompletionsKey(this.owner);
    const changed = this.list.get().filter(({ randevuId }) => appointmentIds.includes(randevuId));
    this.lastSave = this.lastSave.then(async () => {
      try {
        const texts = await this.around.read(key);
        const others = texts.filter(
          (text) => !appointmentIds.includes(readUnsavedCompletion(text)?.randevuId ?? ''),
        );
        await this.around.write(key, [...others, ...changed.map(unsavedCompletionText)]);
      } catch (error) {
        console.error('Kaydedilemeyen iş saklanamadı: ', error);
      }
    });
    return this.lastSave;
  }
}
