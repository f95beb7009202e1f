import { menuPages } from '#/app/menuPages';
import type { MenuPages } from '#/kit/pages/menuPages';
import { pushScreen } from '#/kit/pages/pageStack';

/** For a tap. Undefined while there is no such page. */
export function opensMenuPage(word: Exclude<keyof MenuPages, 'marj' | 'teklif'>) {
  const page = menuPages[word];
  return page && (() => pushScreen(page));
}
