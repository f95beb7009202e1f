import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { menuPages } from '#/app/menuPages';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { navigationIcons } from '#/app/navigationIcons';
import type { UserRecord } from '#/model/user';

/** The menu of an office's home as it is drawn: the entries whose pages there are. */
export const officeNavigation = (person: UserRecord, business: UserRecord) =>
  navigationEntriesForUser(person, business).flatMap((entry) => {
    const page = menuPages[entry.key];
    const [icon, selectedIcon] = navigationIcons[entry.key];
    const isEmpty = entry.key === 'isletmem' && !hasBusinessMenu(person, business);
    return page && !isEmpty ? [{ ...entry, page, icon, selectedIcon }] : [];
  });

/** Somebody with few rights may find nothing behind "İşletmem". */
const hasBusinessMenu = (person: UserRecord, business: UserRecord) =>
  buildBusinessMenuEntries(person, business, 0).some(({ key }) => menuPages[key]);
