/*
 * Gives each kind of search result its icon; the `Record` over `SearchResult['kind']` makes a new
 * kind without an icon fail type checking.
 */
import type { SearchResult } from '#/customers/search/globalSearchResults';
import type { Icon } from '#/kit/views/icon';
import IconBuild from '~icons/ic/outline-build';
import IconJob from '~icons/ic/outline-content-paste';
import IconPerson from '~icons/ic/outline-person';
import IconQuote from '~icons/ic/outline-request-quote';

export const kindIcons: Record<SearchResult['kind'], Icon> = {
  musteri: IconPerson,
  cihaz: IconBuild,
  is: IconJob,
  teklif: IconQuote,
};
