/** Cuts a long list into pieces that the cloud takes at once. */
export function groupsOf<T>(all: readonly T[], most: number): T[][] {
  const groups: T[][] = [];
  for (let start = 0; start < all.length; start += most) groups.push(all.slice(start, start + most));
  return groups;
}
