/** Prepares thousands of records in the moments in which the phone has nothing else to do. Returns what ends it. */
export function forEachWhileIdle<Item>(items: readonly Item[], prepare: (item: Item) => void): () => void {
  let next = 0;
  let cancel = whenIdle(goOn);
  function goOn(idle: Pick<IdleDeadline, 'timeRemaining'>) {
    while (next < items.length && idle.timeRemaining() > 1) prepare(items[next++]!);
    if (next < items.length) cancel = whenIdle(goOn);
  }
  return () => cancel();
}

/** Safari doesn't tell when it is idle: there a few milliseconds of work follow each short pause. */
function whenIdle(work: (idle: Pick<IdleDeadline, 'timeRemaining'>) => void): () => void {
  if (typeof requestIdleCallback === 'function') {
    const task = requestIdleCallback(work);
    return () => cancelIdleCallback(task);
  }
  const timer = setTimeout(() => {
    const end = performance.now() + 8;
    work({ timeRemaining: () => end - performance.now() });
  }, 16);
  return () => clearTimeout(timer);
}
