import type { EntryKey } from '#/app/navigationEntries';
import type { MenuPages } from '#/kit/pages/menuPages';
import type { HomeTarget } from '#/model/homeTarget';
import { computeUserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/** What to do for a target: choose a menu entry, open a page over it, or both. */
interface HomeStep {
  /** Without it the home stays as it is; one that this person doesn't have means the first. */
  select?: EntryKey | 'first';
  open?: Exclude<keyof MenuPages, 'marj' | 'teklif'>;
  quoteId?: string;
}

/** The id in "teklif:" and an id. */
function parseQuoteDeepLink(target: string): string | undefined {
  if (!target.startsWith('teklif:')) return undefined;
  const id = target.slice('teklif:'.length).trim();
  return id && !id.includes('/') ? id : undefined;
}

type Word = Exclude<HomeTarget, `teklif:${string}`>;

/** What a notification, a link or the phone asks the office's home to show. Nothing for an unknown word. */
export function homeStepFor(target: string, person: UserRecord, business: UserRecord): HomeStep | undefined {
  const quoteId = parseQuoteDeepLink(target);
  if (!quoteId) return stepForWord(target as Word, person, business);
  return computeUserRights(person, business).usesQuotes ? { quoteId } : { select: 'first' };
}

/** Every word has its case, or the compiler complains. One from a newer server leads nowhere. */
function stepForWord(word: Word, person: UserRecord, business: UserRecord): HomeStep {
  const rights = computeUserRights(person, business);
  switch (word) {
    case 'hizli':
      return { select: 'musteriler', open: 'hizliMusteri' };
    case 'takvim':
      return { select: 'takvim' };
    case 'bugun':
    case 'isler':
      return { select: 'first' };
    case 'satinalma':
      return { open: 'satinAlma' };
    case 'alisfaturalari':
      return { open: 'alisFaturalari' };
    case 'sayim':
    case 'belgeler':
      return { open: word };
    case 'talep':
    case 'arac':
      return business.isletme && rights.managesFieldWork ? { open: 'talepler' } : { select: 'first' };
    case 'ekip':
      return rights.isOwner ? { open: 'ekip' } : {};
    case 'cari':
      if (rights.paysStaff) return { open: 'maaslar' };
      return business.isletme ? { open: 'cari' } : {};
  }
}

/** The technician's home has a few tabs, and opens no pages of the office. */
export function technicianStepFor(target: string): HomeStep | undefined {
  if (['takvim', 'bugun', 'isler'].includes(target)) return { select: 'first' };
  if (target === 'arac' || target === 'cari') return { select: target };
}
