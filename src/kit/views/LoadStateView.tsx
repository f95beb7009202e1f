import type { ReactNode } from 'react';
import type { LoadState } from '#/kit/loadState';

interface LoadStateViewProps<Value> {
  state: LoadState<Value>;
  loading: ReactNode;
  failed?: ReactNode;
  children: (value: Value) => ReactNode;
}

/** A figure among others: a placeholder while it loads, a dash when it couldn't be read. */
export function LoadStateView<Value>({ state, loading, failed = '—', children }: LoadStateViewProps<Value>) {
  if (state.phase === 'veri') return children(state.value);
  return state.phase === 'hata' ? failed : loading;
}
