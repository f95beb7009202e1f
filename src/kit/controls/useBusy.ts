import { useRef, useState } from 'react';

/**
 * For actions that take a while: `busy` while one runs, and a second tap meanwhile does nothing.
 * `const [saving, runOnce] = useBusy();` … `onClick={() => runOnce(save)}`
 */
export function useBusy(): [busy: boolean, runOnce: (action: () => unknown) => Promise<void>] {
  const [busy, setBusy] = useState(false);
  // Two taps can arrive before the first one has been drawn.
  const running = useRef(false);

  async function runOnce(action: () => unknown) {
    if (running.current) return;
    running.current = true;
    try {
      const outcome = action();
      if (outcome instanceof Promise) {
        setBusy(true);
        await outcome;
      }
    } finally {
      running.current = false;
      setBusy(false);
    }
  }
  return [busy, runOnce];
}
