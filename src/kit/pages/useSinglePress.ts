import { useEffect } from 'react';

/** Milliseconds and pixels between the two presses of a double one. */
const gap = 350;
const distance = 20;

const pressedPart = ({ target }: Event) =>
  target instanceof Element ? target.closest('a, button, label, [role]') : null;

/**
 * One press can arrive as two, with gloves on or from a hand used to double clicks. When the first opens or closes
 * a page, or takes a row out of its list, the second would press whatever now lies under the finger: it goes nowhere.
 */
export function useSinglePress() {
  useEffect(() => {
    let last: { event: PointerEvent; part: Element | null } | undefined;
    let missed = false;

    function notice(event: PointerEvent) {
      const part = pressedPart(event);
      missed =
        last !== undefined &&
        last.part !== part &&
        event.timeStamp - last.event.timeStamp < gap &&
        Math.hypot(event.clientX - last.event.clientX, event.clientY - last.event.clientY) < distance;
      if (!missed) last = { event, part };
    }
    function stop(event: MouseEvent) {
      // Two single clicks of a mouse in one place are meant as two.
      if (!missed || (event.detail < 2 && (event as PointerEvent).pointerType !== 'touch')) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    }
    window.addEventListener('pointerdown', notice, true);
    window.addEventListener('click', stop, true);
    return () => {
      window.removeEventListener('pointerdown', notice, true);
      window.removeEventListener('click', stop, true);
    };
  }, []);
}
