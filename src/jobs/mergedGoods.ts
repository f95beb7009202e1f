import { mergedRows } from '#/kit/controls/editList';
import type { LineItem } from '#/model/lineItem';

/** What was changed here of the goods of a visit, in the list as it is by now. */
export const mergedGoods = <Line extends { ad: string }>(
  lines: readonly Line[],
  before: readonly Line[],
  now: readonly Line[],
): Line[] => mergedRows(lines, before, now, ({ ad }) => ad);

/** The same for a job, where each has used some of one product unless both wrote exactly the same. */
export const mergedJobGoods = (
  lines: readonly LineItem[],
  before: readonly LineItem[],
  now: readonly LineItem[],
): LineItem[] =>
  mergedRows(
    lines,
    before,
    now,
    ({ ad }) => ad,
    (theirs, { miktar, birimFiyat }) => theirs.miktar !== miktar || theirs.birimFiyat !== birimFiyat,
  );
