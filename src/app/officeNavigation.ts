import { menuPages } from '#/app/menuPages';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { navigationIcons } from '#/app/navigationIcons';
import type { UserRecord } from '#/model/user';

/** The menu of an office's home as it is drawn: the entries whose pages there are. */
export const officeNavigation = (person: UserRecord, business: UserRecord) =>
  navigationEntriesForUser(person, business).flatMap((entry) => {
    const page = menuPages[entry.key];
    const [icon, selectedIcon] = navigationIcons[entry.key];
    return page ? [{ ...entry, page, icon, selectedIcon }] : [];
  });
