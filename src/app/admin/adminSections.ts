/*
 * Defines the sections of the administrator's menu and works out, for a choice and a layout, what
 * the shell should show. One list feeds both layouts; a section can be limited to one of them. The
 * function keeps no state: the caller holds the chosen key and passes it in again when the width
 * changes.
 */
import { accountsPage, otherToolsPage } from '#/app/admin/pages';
import type { NavigationEntry } from '#/app/shell/navigationEntry';
import { prospectListPage } from '#/customers/pages';
import type { Page } from '#/kit/pages/page';
import { backupsPage, professionsPage } from '#/settings/pages';
import BackupFilled from '~icons/ic/baseline-backup';
import CategoryFilled from '~icons/ic/baseline-category';
import ContactPhoneFilled from '~icons/ic/baseline-contact-phone';
import PeopleFilled from '~icons/ic/baseline-people';
import Backup from '~icons/ic/outline-backup';
import Category from '~icons/ic/outline-category';
import ContactPhone from '~icons/ic/outline-contact-phone';
import People from '~icons/ic/outline-people';
import Logout from '~icons/ic/round-logout';
import More from '~icons/ic/round-more-horiz';

interface AdminSection extends NavigationEntry {
  page: Page<object, unknown>;
  /** Where the menu shows it; on both when left out. */
  only?: 'wide' | 'narrow';
}

/**
 * The order is the order in the menu, and the first section is also the fallback on a wide layout,
 * so it must be one without a limit.
 */
const sections: AdminSection[] = [
  {
    key: 'kullanicilar',
    label: 'Kullanıcılar',
    icon: People,
    selectedIcon: PeopleFilled,
    page: accountsPage,
  },
  {
    key: 'gorusmeler',
    label: 'Görüşmeler',
    icon: ContactPhone,
    selectedIcon: ContactPhoneFilled,
    page: prospectListPage,
  },
  {
    key: 'meslekler',
    label: 'Meslekler',
    icon: Category,
    selectedIcon: CategoryFilled,
    page: professionsPage,
  },
  {
    key: 'yedekler',
    label: 'Yedekler',
    icon: Backup,
    selectedIcon: BackupFilled,
    page: backupsPage,
    only: 'wide',
  },
  { key: 'diger', label: 'Diğer', icon: More, selectedIcon: More, page: otherToolsPage, only: 'narrow' },
];

/**
 * Not a section, as it has no page: whoever handles the selection must compare its key and sign
 * out instead of choosing it.
 */
export const signOutEntry: NavigationEntry = {
  key: 'cikis',
  label: 'Çıkış yap',
  icon: Logout,
  selectedIcon: Logout,
  atFoot: true,
};

/**
 * A phone has room for four entries, the last of which leads to the rest. What was chosen stays in view when the
 * phone is turned, as long as that layout knows it.
 */
export function adminNavigation(chosen: string, isWide: boolean) {
  // Names the layout whose own sections are dropped. Those without a limit have undefined here and
  // stay in both.
  const hidden = isWide ? 'narrow' : 'wide';
  const listed = sections.filter(({ only }) => only !== hidden);
  const isListed = listed.some(({ key }) => key === chosen);
  // On a phone an unlisted choice is still shown, but marked under "diger": "yedekler" gives shown
  // "yedekler" and marked "diger". On a wide layout an unlisted choice, such as "diger", falls
  // back to the first section for both. The screens hold all sections, so a shown key finds its
  // page even where the menu lacks it.
  return {
    screens: sections,
    entries: isWide ? [...listed, signOutEntry] : listed.map((entry) => ({ ...entry, inBottomBar: true })),
    shown: isListed || !isWide ? chosen : sections[0]!.key,
    marked: isListed ? chosen : isWide ? sections[0]!.key : 'diger',
  };
}
