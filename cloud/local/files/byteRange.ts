/**
 * The bytes that a `Range` header asks for, first and last included: `undefined` for the whole file,
 * "none" when there are no such bytes.
 */
export function byteRange(header: string | undefined, size: number): [number, number] | undefined | 'none' {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (from === undefined || to === undefined || from + to === '' || size === 0) return undefined;
  const first = from === '' ? Math.max(0, size - Number(to)) : Number(from);
  const last = from === '' || to === '' ? size - 1 : Math.min(Number(to), size - 1);
  if (from !== '' && to !== '' && Number(to) < Number(from)) return undefined;
  return first < size ? [first, last] : 'none';
}
