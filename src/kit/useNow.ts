import { useEffect, useState } from 'react';
import { onForeground } from '#/platform/lifecycle';

/** The time, told anew each minute: for what becomes late while somebody looks at it. */
export function useNow(): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    const tick = () => setNow(new Date());
    const timer = setInterval(tick, 60_000);
    // A phone in the pocket stops the timer.
    const stopListening = onForeground(tick);
    return () => {
      clearInterval(timer);
      stopListening();
    };
  }, []);
  return now;
}
