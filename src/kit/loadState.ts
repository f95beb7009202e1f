/** Still loading, failed, or here: so that a figure shows "—" while it loads and a failure has a name. */
export type LoadState<Value> =
  { phase: 'yukleniyor' | 'hata'; value?: undefined } | { phase: 'veri'; value: Value };

export function loadStateOf<Value>(value: Value | undefined, failed: boolean): LoadState<Value> {
  if (value !== undefined) return { phase: 'veri', value };
  return { phase: failed ? 'hata' : 'yukleniyor' };
}

/** From what a live list delivered last. An error counts also when a list arrived before it. */
export function loadStateFromSnapshot<Value>(latest: { error?: unknown; list?: Value }): LoadState<Value> {
  return latest.error ? { phase: 'hata' } : loadStateOf(latest.list, false);
}

/** One failed read makes the whole failed, so that no figure is computed from a part. */
export function combinedLoadState(states: LoadState<unknown>[]): LoadState<undefined> {
  for (const phase of ['hata', 'yukleniyor'] as const) {
    if (states.some((state) => state.phase === phase)) return { phase };
  }
  return { phase: 'veri', value: undefined };
}

export function mapLoadState<From, To>(
  state: LoadState<From>,
  transform: (value: From) => To,
): LoadState<To> {
  return state.phase === 'veri' ? { phase: 'veri', value: transform(state.value) } : { phase: state.phase };
}
