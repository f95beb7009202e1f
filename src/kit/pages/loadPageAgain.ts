import type { ComponentType } from 'react';
import { fetchCodeAnew } from '#/kit/pages/fetchCodeAnew';
import type { Page } from '#/kit/pages/page';

/** For "Yeniden dene" on a page that didn't open. `code` is what it had: a page keeps only code that has come. */
export function loadPageAgain(
  page: Page<object, unknown>,
  code: Promise<ComponentType<object>>,
): Promise<ComponentType<object>> {
  const again = page.load();
  // Then a part of the page is missing, and React remembers that.
  if (again === code) void fetchCodeAnew();
  else again.catch(fetchCodeAnew);
  return again;
}
