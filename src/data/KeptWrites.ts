import { describeWriteError, refusalReason } from '#/data/errorTexts';
import {
  type KeptRecord,
  type KeptWrite,
  keptRecords,
  keptWriteText,
  nameOfKept,
  noteOfKept,
  readKeptWrite,
  whatItWas,
} from '#/data/keptWrite';
import { newReceipt, outcomeOf } from '#/data/receipt';
import type { Found } from '#/data/writeBatch';
import { sharedValue } from '#/kit/sharedValue';
import type { Fields, Write } from '#/model/writes';

interface Surroundings {
  signedInUid(): string | null;
  keys(beginning: string): Promise<string[]>;
  read(key: string): Promise<string>;
  write(key: string, text: string): Promise<void>;
  remove(key: string): Promise<void>;
  /** Each gives its part of a name that no other change has. */
  newId(): string;
  find(path: string, where: 'phone' | 'server'): Promise<Found>;
  /** Completes when the server has answered all changes of this phone; fails when somebody else signs in. */
  allAnswered(): Promise<void>;
  say(message: string): void;
  /** Whether the message still stands there: another one, or a closed account, may have taken its place. */
  shows(message: string): boolean;
  /** Nobody looks at a screen that is off. */
  isSeen(): boolean;
}

/** A little less than the message bar shows a message. */
const timeToRead = 3000;
/** All notes begin with this, whoever made the change. */
export const keptBeginning = 'bekleyenYazma.';
const beginning = (uid: string) => `${keptBeginning}${uid}.`;
export const pause = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

/**
 * What became of each change, also when the application was closed in between. A refusal is told in the message bar;
 * money, and what the bar can't tell, stays in `unread` until somebody has read it.
 */
export class KeptWrites {
  /** Refused changes of the person who is signed in, the oldest first. */
  readonly unread = sharedValue<readonly KeptWrite[]>([]);
  /** Changes since this start: whoever made them hears of them by himself. */
  private readonly own = new Set<string>();
  /** What changes are about: once deleted, or a colleague's, a record can't be read any more. */
  private readonly subjects = new Map<string, Promise<Map<string, Fields>>>();
  private inBar: KeptWrite | undefined;
  private lastSave: Promise<unknown> = Promise.resolve();

  constructor(private readonly around: Surroundings) {}

  keep(writes: readonly Write[], label = '', refusal = ''): KeptWrite {
    const uid = this.around.signedInUid() ?? '';
    const key = `${beginning(uid)}${Date.now()}.${this.around.newId()}`;
    const kayitlar = keptRecords(writes);
    // What is new is refused to whoever may not write it; what stood there may have been changed by others.
    const isNew = kayitlar.some(({ islem }) => islem === 'yazma');
    const kept: KeptWrite = {
      key,
      an: Date.now(),
      etiket: label.trim(),
      redAnlami: refusal || (isNew ? '' : unknownReason),
      kayitlar,
      makbuz: newReceipt(uid),
      red: '',
      ad: '',
      tutar: 0,
    };
    this.own.add(key);
    if (uid) this.save(kept);
    const named = whatItWas(kayitlar, new Map()).ad;
    if (!isNew || !named) {
      const subject = this.storedOf(kayitlar.slice(0, 1));
      this.subjects.set(key, subject);
      // After a restart, the record may be gone from this phone too.
      void subject.then((stored) => {
        const { ad } = whatItWas(kayitlar, stored);
        if (uid && ad !== named && this.subjects.has(key)) this.save({ ...kept, ad });
      });
    }
    return kept;
  }

  /** The server has it, or the person has read why not. */
  forget(...settled: readonly KeptWrite[]): void {
    const keys = new Set(settled.map(({ key }) => key));
    if (this.unread.get().some(({ key }) => keys.has(key)))
      this.unread.set(this.unread.get().filter(({ key }) => !keys.has(key)));
    for (const key of keys) this.subjects.delete(key);
    for (const key of keys) this.inOrder(() => this.around.remove(key));
  }

  async refuse(kept: KeptWrite, error: unknown): Promise<void> {
    const refused = await this.markRefused(kept, refusalReason(error, kept.redAnlami || undefined));
    const fitsBar = refused.tutar === 0 && !noteOfKept(refused) && !this.inBar && !this.unread.get().length;
    if (this.around.signedInUid() && !(fitsBar && this.around.isSeen())) {
      this.addUnread(...(this.inBar ? [this.inBar] : []), refused);
      this.inBar = undefined;
      return;
    }
    this.inBar = refused;
    const message = describeWriteError(error, nameOfKept(refused), kept.redAnlami || undefined);
    this.around.say(message);
    setTimeout(() => {
      if (this.inBar !== refused) return;
      this.inBar = undefined;
      if (this.around.shows(message)) this.forget(refused);
      else this.addUnread(refused);
    }, timeToRead);
  }

  /** After each sign-in: what was refused and never read, and what nobody has heard of since an earlier start. */
  async lookBack(uid: string | null): Promise<void> {
    this.unread.set([]);
    if (!uid) return;
    try {
      const earlier = await this.readAll(uid);
      if (this.around.signedInUid() !== uid) return;
      this.addUnread(...earlier.filter(({ red }) => red));
      let waiting = earlier.filter(({ red, key }) => !red && !this.own.has(key));
      for (let wait = 2000; waiting.length > 0 && this.around.signedInUid() === uid; wait = 30_000) {
        await this.around.allAnswered().catch(() => {});
        // Another open tab may have sent it, and tells by itself.
        await pause(wait);
        if (this.around.signedInUid() === uid) waiting = await this.judge(waiting);
      }
    } catch (error) {
      console.error('Bekleyen yazmalar okunamadı: ', error);
    }
  }

  /** Gives those of which nothing is known yet. */
  private async judge(waiting: readonly KeptWrite[]): Promise<KeptWrite[]> {
    const unknown: KeptWrite[] = [];
    for (const kept of waiting) {
      const latest = readKeptWrite(kept.key, await this.around.read(kept.key));
      if (!latest || latest.red) continue;
      // Earlier versions left no receipt, and nobody can tell any more.
      const outcome = kept.makbuz ? await outcomeOf(kept.makbuz, this.around.find) : 'saved';
      if (outcome === 'unknown') unknown.push(kept);
      else if (outcome === 'saved') this.forget(kept);
      else this.addUnread(await this.markRefused(kept, kept.redAnlami || unknownReason));
    }
    return unknown;
  }

  private async storedOf(records: readonly KeptRecord[]): Promise<Map<string, Fields>> {
    const stored = new Map<string, Fields>();
    for (const { yol, alanlar } of records) {
      const fields = await this.onPhone(yol);
      const customer = await this.customerOf(yol, { ...fields, ...alanlar });
      if (fields || customer) stored.set(yol, { ...fields, ...customer });
    }
    return stored;
  }

  /** A device is told by the name of its customer, which it doesn't hold. */
  private async customerOf(path: string, { musteriId, musteriAd }: Fields): Promise<Fields | undefined> {
    if (!musteriId || musteriAd) return undefined;
    const card = await this.onPhone(`${path.split('/').slice(0, -2).join('/')}/musteriler/${musteriId}`);
    return card ? { musteriAd: card.ad } : undefined;
  }

  private onPhone = (path: string): Promise<Fields | null | undefined> =>
    this.around.find(path, 'phone').then(
      ({ fields }) => fields,
      () => undefined,
    );

  private async markRefused(kept: KeptWrite, red: string): Promise<KeptWrite> {
    const before = (await this.subjects.get(kept.key)) ?? new Map<string, Fields>();
    const stored = new Map([...before, ...(await this.storedOf(kept.kayitlar))]);
    const { ad, tutar } = whatItWas(kept.kayitlar, stored);
    const refused = { ...kept, red, ad: ad || whatItWas(kept.kayitlar, before).ad || kept.ad, tutar };
    if (!kept.key.startsWith(beginning(''))) this.save(refused);
    return refused;
  }

  private addUnread(...refused: readonly KeptWrite[]): void {
    const uid = this.around.signedInUid();
    const known = new Set(this.unread.get().map(({ key }) => key));
    const added = refused.filter(({ key }) => uid && key.startsWith(beginning(uid)) && !known.has(key));
    if (added.length) this.unread.set([...this.unread.get(), ...added]);
  }

  private async readAll(uid: string): Promise<KeptWrite[]> {
    const keys = await this.around.keys(beginning(uid));
    const all = await Promise.all(
      keys.sort().map(async (key) => readKeptWrite(key, await this.around.read(key))),
    );
    return all.filter((one) => one !== null);
  }

  private save(kept: KeptWrite): void {
    this.inOrder(() => this.around.write(kept.key, keptWriteText(kept)));
  }

  /** A phone without room left can't remember; the change itself goes its way all the same. */
  private inOrder(step: () => Promise<void>): void {
    this.lastSave = this.lastSave
      .then(step)
      .catch((error) => console.error('Bekleyen yazma saklanamadı: ', error));
  }
}

const unknownReason = 'bu arada değişmiş ya da yetkin kalmamış olabilir';
