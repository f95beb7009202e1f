import type { BusinessMenuEntry } from '#/app/businessMenu/businessMenuEntries';
import { menuPages } from '#/app/menuPages';
import { pushScreen } from '#/kit/pages/pageStack';

export function openBusinessMenuEntry({ key }: Pick<BusinessMenuEntry, 'key'>): void {
  const target = menuPages[key];
  if (typeof target === 'function') target();
  else void pushScreen(target);
}
