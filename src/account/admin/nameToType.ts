import { foldForSearch } from '#/kit/text/turkish';

/** An empty user name would agree with an empty field. */
export const nameToType = (userName: string, accountName: string) => userName.trim() || accountName.trim();

export const isTypedName = (typed: string, wanted: string) =>
  wanted !== '' && foldForSearch(typed.trim()) === foldForSearch(wanted);
