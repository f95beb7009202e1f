import { useEffect, useState } from 'react';
import { onForeground } from '#/platform/lifecycle';

/** The time, told anew each minute or as often as asked: for what becomes late while somebody looks at it. */
export function useNow(every = 60_000): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    const tick = () => setNow(new Date());
    const timer = setInterval(tick, every);
    // A phone in the pocket stops the timer.
    const stopListening = onForeground(tick);
    return () => {
      clearInterval(timer);
      stopListening();
    };
  }, [every]);
  return now;
}
