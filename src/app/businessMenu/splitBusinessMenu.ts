import {
  type BusinessMenuEntry,
  type BusinessMenuSection,
  businessMenuSections,
} from '#/app/businessMenu/businessMenuEntries';
import type { MenuEntry } from '#/app/navigationEntries';
import { joinWithVe, upperFirstUnlessName } from '#/kit/text/phrases';

interface BusinessMenuGroup {
  title: BusinessMenuSection;
  entries: BusinessMenuEntry[];
}

const groupBySection = (entries: readonly BusinessMenuEntry[]): BusinessMenuGroup[] =>
  businessMenuSections
    .map((title) => ({ title, entries: entries.filter(({ section }) => section === title) }))
    .filter((group) => group.entries.length > 0);

const tileOrder = 'kasa alacaklar hakedis maaslar rapor ekip ekipPlani talepler teklifler stok arac'.split(
  ' ',
);

/**
 * What stands in the side panel too is gathered as tiles; what stands on a phone's bottom bar isn't said twice.
 */
export function splitBusinessMenu(
  entries: readonly BusinessMenuEntry[],
  navigation: readonly MenuEntry[],
  isWide: boolean,
): { tiles: BusinessMenuEntry[]; groups: BusinessMenuGroup[] } {
  const keys = new Set<string>(
    navigation.filter((entry) => isWide || entry.inBottomBar).map((entry) => entry.key),
  );
  const inNavigation = entries.filter((entry) => keys.has(entry.key));
  const place = ({ key }: BusinessMenuEntry) => tileOrder.indexOf(key);
  return {
    tiles: isWide ? inNavigation.sort((a, b) => place(a) - place(b)) : [],
    groups: groupBySection(entries.filter((entry) => !keys.has(entry.key))),
  };
}

const words: [BusinessMenuSection, string][] = [
  ['Ekip ve ödemeler', 'ekip'],
  ['Para', 'para'],
  ['Belgeler ve hizmet', 'belgeler'],
  ['Kurallar', 'kurallar'],
  ['İş akışı', 'iş akışı'],
  ['Depo', 'depo'],
];

/** "Ekip, para ve depo" */
export function businessMenuSubtitle(entries: readonly BusinessMenuEntry[]): string {
  const shown = words.filter(([title]) => entries.some(({ section }) => section === title));
  return upperFirstUnlessName(joinWithVe(shown.map(([, word]) => word)));
}
