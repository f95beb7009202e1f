/** Gathers what comes one by one: `size` of them at a time, the rest at the end. */
export async function* inPieces<T>(all: Iterable<T> | AsyncIterable<T>, size: number): AsyncIterable<T[]> {
  let piece: T[] = [];
  for await (const one of all) {
    if (piece.push(one) < size) continue;
    yield piece;
    piece = [];
  }
  if (piece.length > 0) yield piece;
}
