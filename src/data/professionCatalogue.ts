import { BehaviorSubject } from 'rxjs';
import { readList } from '#/data/query';
import { type ProfessionRecord, profession } from '#/model/profession';
import { readStoredInt, writePreference } from '#/platform/preferences';

const minute = 60_000;
const day = 24 * 60 * minute;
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
  return hasUnloadedProfession || age < 0 || age >= day;
}

/** The trades with their device types, brands and work kinds, for as long as a session lives. */
export class ProfessionCatalogue {
  readonly professions = new BehaviorSubject<ProfessionRecord[]>([]);
  private closed = false;
  private loading = false;
  private loadAgain = false;
  /** What the business lacked when the server was last asked for it, and when that was. */
  private lastSearch = { missing: '', time: Number.NEGATIVE_INFINITY };

  /** `chosen` gives the ids of the business's own trades. */
  constructor(private readonly chosen: () => readonly string[]) {}

  close(): void {
    this.closed = true;
  }

  /** For every change of the business: a trade that was just added has to be fetched. */
  businessChanged(): void {
    const { missing, time } = this.lastSearch;
    const wasJustSought = this.missing === missing && Date.now() - time < 10 * minute;
    if (this.missing && !wasJustSought) void this.loadProfessionCatalogue({ force: true });
  }

  async loadProfessionCatalogue({ force = false, attempt = 0 } = {}): Promise<void> {
    if (this.closed) return;
    if (this.loading) {
      this.loadAgain ||= force;
      return;
    }
    this.loading = true;
    if (force) this.lastSearch = { missing: this.missing, time: Date.now() };
    try {
      if (this.professions.value.length === 0) await this.readFrom('phone').catch(() => {});
      const lastLoad = await readStoredInt(lastLoadKey).catch(() => null);
      if (!this.closed && (force || this.isDue(lastLoad))) await this.readFrom('server');
    } catch (error) {
      console.error('Meslek kataloğu okunamadı: ', error);
      this.loadAgain = false;
      if (this.professions.value.length === 0 && attempt < 3) {
        setTimeout(() => this.loadProfessionCatalogue({ force, attempt: attempt + 1 }), 15_000);
      }
    } finally {
      this.loading = false;
    }
    const loadAgain = this.loadAgain && this.missing;
    this.loadAgain = false;
    if (loadAgain) await this.loadProfessionCatalogue({ force: true });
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
      hasUnloadedProfession: this.missing !== '',
      now: Date.now(),
      lastLoad,
    });
  }

  /** The ids of the business's trades that aren't among those loaded. */
  private get missing(): string {
    const known = new Set(this.professions.value.map(({ id }) => id));
    return this.chosen()
      .filter((id) => !known.has(id))
      .join();
  }
}
