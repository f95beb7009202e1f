import { useEffect } from 'react';
import { type OpenView, openViews } from '#/kit/pages/pageStack';

const leastGap = 350;

/**
 * One press can arrive as two, with gloves on or from a mouse that clicks twice by habit. When the first opens or
 * closes a page or a dialog, the second would press whatever now lies under the finger: it goes nowhere.
 */
export function useSinglePress() {
  useEffect(() => {
    let last: { at: number; over?: OpenView } = { at: Number.NEGATIVE_INFINITY };

    function stopSecond(event: MouseEvent) {
      const over = openViews.get().at(-1);
      const again = event.detail > 1 || (event as PointerEvent).pointerType === 'touch';
      if (again && over !== last.over && event.timeStamp - last.at < leastGap) {
        event.preventDefault();
        event.stopImmediatePropagation();
      } else last = { at: event.timeStamp, over };
    }
    window.addEventListener('click', stopSecond, true);
    return () => window.removeEventListener('click', stopSecond, true);
  }, []);
}
