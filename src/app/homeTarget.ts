import { teamPage } from '#/account/pages';
import type { EntryKey } from '#/app/navigationEntries';
import { cashDeskPage } from '#/cash/pages';
import { afterCallPage } from '#/customers/pages';
import type { Page } from '#/kit/pages/page';
import { depotPage } from '#/materials/pages';
import type { HomeTarget } from '#/model/homeTarget';
import { computeUserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { ownAccountPage, staffPayListPage } from '#/payroll/pages';
import { purchaseInvoicesPage, purchasingPage } from '#/purchasing/pages';
import { companyDocumentsPage } from '#/settings/pages';
import { stockCountsPage } from '#/stock/pages';

/** What to do for a target: choose a menu entry, open a page over it, or both. */
interface HomeStep {
  /** Without it the home stays as it is; one that this person doesn't have means the first. */
  select?: EntryKey | 'first';
  open?: Page<object, unknown>;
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
      return { select: 'musteriler', open: afterCallPage };
    case 'takvim':
      return { select: 'takvim' };
    case 'bugun':
    case 'isler':
      return { select: 'first' };
    case 'satinalma':
      return { open: purchasingPage };
    case 'alisfaturalari':
      return { open: purchaseInvoicesPage };
    case 'sayim':
      return { open: stockCountsPage };
    case 'belgeler':
      return { open: companyDocumentsPage };
    case 'talep':
    case 'arac':
      return business.isletme && rights.managesFieldWork ? { open: depotPage } : { select: 'first' };
    case 'ekip':
      if (!rights.isOwner) return {};
      return business.isletme ? { open: teamPage } : { select: 'ayarlar' };
    case 'kasa':
      return rights.usesCashDesk ? { open: cashDeskPage } : { select: 'first' };
    case 'cari':
      if (rights.paysStaff) return { open: staffPayListPage };
      return business.isletme ? { open: ownAccountPage } : {};
  }
}

/** The technician's home has a few tabs, and opens no pages of the office. */
export function technicianStepFor(target: string): HomeStep | undefined {
  if (['takvim', 'bugun', 'isler'].includes(target)) return { select: 'first' };
  if (target === 'arac' || target === 'cari') return { select: target };
}
