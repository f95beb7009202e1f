import { BehaviorSubject } from 'rxjs';
import { readList } from '#/data/query';
import { type ProfessionRecord, profession } from '#/model/profession';
import { readStoredInt, writePreference } from '#/platform/preferences';

const minute = 60_000;
const hour = 60 * minute;
const lastLoadKey = 'meslekKatalogu_son';

interface ReloadQuestion {
  isEmpty: boolean;
  /** The business works in a trade that the phone doesn't know. */
  hasUnloadedProfession: boolean;
  now: number;
  lastLoad: number | null;
}

/** All businesses read the same trades and they hardly ever change: once a day is enough. */
export function shouldReloadProfessions({
  isEmpty,
  hasUnloadedProfession,
  now,
  lastLoad,
}: ReloadQuestion): boolean {
  if (isEmpty || lastLoad === null) return true;
  const age = now - lastLoad;
  // A negative age: the phone's clock was set back.
  return age < 0 || age >= 24 * hour || (hasUnloadedProfession && age >= hour);
}

/** The trades with their device types, brands and work kinds, for as long as a session lives. */
export class ProfessionCatalogue {
  readonly professions = new BehaviorSubject<ProfessionRecord[]>([]);
  private closed = false;
  private loading = false;
  private loadAgain = false;
  private lastForced = Number.NEGATIVE_INFINITY;

  /** `chosen` gives the ids of the business's own trades. */
  constructor(private readonly chosen: () => readonly string[]) {}

  close(): void {
    this.closed = true;
  }

  /** For every change of the business: a trade that was just added has to be fetched. */
  businessChanged(): void {
    const now = Date.now();
    if (this.closed || this.professions.value.length === 0 || !this.hasUnloadedProfession) return;
    if (now - this.lastForced < 10 * minute) return;
    this.lastForced = now;
    void this.loadProfessionCatalogue({ force: true });
  }

  async loadProfessionCatalogue({ force = false, attempt = 0 } = {}): Promise<void> {
    if (this.closed) return;
    if (this.loading) {
      this.loadAgain ||= force;
      return;
    }
    this.loading = true;
    try {
      if (this.professions.value.length === 0) await this.readFrom('phone').catch(() => {});
      const lastLoad = await readStoredInt(lastLoadKey).catch(() => null);
      if (!this.closed && (force || this.isDue(lastLoad))) await this.readFrom('server');
    } catch (error) {
      console.error('Meslek kataloğu okunamadı: ', error);
      if (this.professions.value.length === 0 && attempt < 3) {
        setTimeout(() => this.loadProfessionCatalogue({ force, attempt: attempt + 1 }), 15_000);
      }
    } finally {
      this.loading = false;
    }
    if (!this.loadAgain) return;
    this.loadAgain = false;
    await this.loadProfessionCatalogue({ force: true });
  }

  private async readFrom(source: 'phone' | 'server'): Promise<void> {
    const found = await readList({ path: 'meslekler' }, profession.read, source);
    if (this.closed || (source === 'phone' && found.length === 0)) return;
    this.professions.next(found.sort((a, b) => a.sira - b.sira));
    if (source === 'server') await writePreference(lastLoadKey, Date.now()).catch(() => {});
  }

  private isDue(lastLoad: number | null): boolean {
    const isEmpty = this.professions.value.length === 0;
    return shouldReloadProfessions({
      isEmpty,
      hasUnloadedProfession: this.hasUnloadedProfession,
      now: Date.now(),
      lastLoad,
    });
  }

  private get hasUnloadedProfession(): boolean {
    const known = new Set(this.professions.value.map(({ id }) => id));
    return this.chosen().some((id) => !known.has(id));
  }
}
