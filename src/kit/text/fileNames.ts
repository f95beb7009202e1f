import { foldForSearch } from '#/kit/text/turkish';

/** Names of files are made of what people typed: "12/B" would be a folder. */
export const safeFileName = (name: string) => name.replace(/[/\\\p{Cc}]/gu, '-');

/** A phone takes 255 characters in all. */
const longestSlug = 80;

/** A name in plain letters, for files that go to others: "Şişe Çözücü" is "sise-cozucu". */
export const fileSlug = (name: string, whenEmpty: string) =>
  foldForSearch(name.replace(/[\u0300-\u036f]/g, ''))
    .replace(/[^a-z0-9]+/g, '-')
    .slice(0, longestSlug)
    .replace(/^-+|-+$/g, '') || whenEmpty;
