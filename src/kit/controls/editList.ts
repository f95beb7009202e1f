/** The list with one entry changed, or with a new one at its end. */
export const withEntry = <T>(list: readonly T[], place: number | undefined, entry: T): T[] =>
  place === undefined ? [...list, entry] : list.map((one, index) => (index === place ? entry : one));

export const withoutEntry = <T>(list: readonly T[], place: number): T[] =>
  list.filter((_, index) => index !== place);

/**
 * What was changed here, in the list as it is by now: a colleague may have changed it while it stood open. `before` is
 * the list that the rows began from. `nameOf` tells them apart, and several of one name their order. Where both have
 * added one of the same name, `bothStay` says whether the colleague's is another.
 */
export function mergedRows<Row extends object>(
  rows: readonly Row[],
  before: readonly Row[],
  now: readonly Row[],
  nameOf: (row: Row) => string,
  bothStay: (theirs: Row, row: Row) => boolean = () => false,
): Row[] {
  const here = byName(rows, nameOf);
  const known = byName(before, nameOf);
  const stored = byName(now, nameOf);
  const kept = [...here].flatMap(([name, row]) => {
    const was = known.get(name);
    const current = stored.get(name);
    if (!was) return current && bothStay(current, row) ? [current, row] : [row];
    const changed = Object.entries(row).filter(([key, value]) => value !== was[key as keyof Row]);
    if (!current) return changed.length > 0 ? [row] : [];
    return [{ ...current, ...Object.fromEntries(changed) }];
  });
  const added = [...stored].filter(([name]) => !known.has(name) && !here.has(name));
  return [...kept, ...added.map(([, row]) => row)];
}

function byName<Row>(rows: readonly Row[], nameOf: (row: Row) => string): Map<string, Row> {
  const named = new Map<string, Row>();
  for (const row of rows) {
    let name = nameOf(row);
    while (named.has(name)) name += '\n';
    named.set(name, row);
  }
  return named;
}
