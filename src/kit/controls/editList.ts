/** The list with one entry changed, or with a new one at its end. */
export const withEntry = <T>(list: readonly T[], place: number | undefined, entry: T): T[] =>
  place === undefined ? [...list, entry] : list.map((one, index) => (index === place ? entry : one));

export const withoutEntry = <T>(list: readonly T[], place: number): T[] =>
  list.filter((_, index) => index !== place);
