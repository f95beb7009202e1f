import { listUpTo, refuse } from '#cloud/local/documents/names';
import type { WireTransform, WireWrite } from '#cloud/local/documents/types';
import { limits } from '#cloud/local/limits';

/** A batch as somebody sent it, checked for its size before anybody works out what it changes. */
export function batchOf(given: WireWrite[]): WireWrite[] {
  const counts = new Map<string | undefined, number>();
  for (const write of listUpTo(limits.writes, 'writes', given)) {
    const { update, updateTransforms } = Object(write) as WireWrite;
    if (!Array.isArray(updateTransforms)) continue;
    const count = updateTransforms.reduce(
      (sum, transform) => sum + listValuesOf(transform),
      counts.get(update?.name) ?? 0,
    );
    if (count > limits.listValues)
      refuse(`A batch changes at most ${limits.listValues} values of a document's lists.`);
    counts.set(update?.name, count);
  }
  return given;
}

function listValuesOf(transform: WireTransform): number {
  const { appendMissingElements: added, removeAllFromArray: taken } = Object(transform) as WireTransform;
  // An empty one looks at the list, too.
  return added || taken ? Math.max(1, (added ?? taken)?.values?.length ?? 0) : 0;
}
