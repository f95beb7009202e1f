import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { menuPages } from '#/app/menuPages';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { navigationIcons } from '#/app/navigationIcons';
import type { UserRecord } from '#/model/user';

/** The menu of an office's home as it is drawn. */
export const officeNavigation = (person: UserRecord, business: UserRecord) =>
  navigationEntriesForUser(person, business)
    // Somebody with few rights may find nothing behind "İşletmem".
    .filter(({ key }) => key !== 'isletmem' || buildBusinessMenuEntries(person, business, 0).length > 0)
    .map((entry) => {
      const [icon, selectedIcon] = navigationIcons[entry.key];
      return { ...entry, page: menuPages[entry.key], icon, selectedIcon };
    });
