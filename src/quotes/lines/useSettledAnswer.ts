import { useEffect, useState } from 'react';

/**
 * Asks the server half a second after the last change, not with every key that is pressed. `key` stands for the
 * question: an answer to an older one is dropped, and without a key there is nothing to ask.
 */
export function useSettledAnswer<T>(key: string, ask: () => Promise<T>, none: T): T {
  const [answer, setAnswer] = useState(none);

  useEffect(() => {
    if (!key) return setAnswer(none);
    let isCurrent = true;
    const timer = setTimeout(async () => {
      try {
        const found = await ask();
        if (isCurrent) setAnswer(found);
      } catch (error) {
        console.error('Kâr sınırı sorulamadı: ', error);
      }
    }, 500);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [key]);
  return answer;
}
