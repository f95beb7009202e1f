/** Prepares thousands of records in the moments in which the phone has nothing else to do. Returns what ends it. */
export function forEachWhileIdle<Item>(items: readonly Item[], prepare: (item: Item) => void): () => void {
  let next = 0;
  let task = requestIdleCallback(goOn);
  function goOn(idle: IdleDeadline) {
    while (next < items.length && idle.timeRemaining() > 1) prepare(items[next++]!);
    if (next < items.length) task = requestIdleCallback(goOn);
  }
  return () => cancelIdleCallback(task);
}
