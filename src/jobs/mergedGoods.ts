import { mergedRows } from '#/kit/controls/editList';

/** What was changed here of the goods of a visit or a job, in the list as it is by now. */
export const mergedGoods = <Line extends { ad: string }>(
  lines: readonly Line[],
  before: readonly Line[],
  now: readonly Line[],
): Line[] => mergedRows(lines, before, now, ({ ad }) => ad);
