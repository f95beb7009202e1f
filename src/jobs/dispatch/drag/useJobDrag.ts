import { type RefObject, useEffect, useRef, useState } from 'react';
import { dropAt, endHover, hoverAt, type Point } from '#/jobs/dispatch/drag/dropPlaces';
import { scrollNearEdge } from '#/jobs/dispatch/drag/scrollNearEdge';
import type { AppointmentRecord } from '#/model/appointment';

/** A finger that moves earlier wants to scroll. */
const longPress = 500;
const pointOf = ({ clientX, clientY }: PointerEvent): Point => ({ x: clientX, y: clientY });
const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

/**
 * Lets a job be carried to a `useDropPlace`: a mouse takes it by moving, a finger by holding it first. Returns
 * where the carried card begins, then moves `card` itself, as a list that is redrawn sixty times a second lags.
 */
export function useJobDrag(
  source: RefObject<HTMLElement | null>,
  card: RefObject<HTMLElement | null>,
  job: AppointmentRecord,
): Point | undefined {
  const latest = useRef(job);
  const [start, setStart] = useState<Point>();
  useEffect(() => {
    latest.current = job;
  });

  useEffect(() => {
    const element = source.current!;
    const whileHere = new AbortController();
    let whilePressed: AbortController | undefined;
    let carriedTo: Point | undefined;

    const pointWithin = ({ x, y }: Point): Point => {
      const { left, top } = element.getBoundingClientRect();
      return { x: x - left, y: y - top };
    };

    function press(event: PointerEvent) {
      if (whilePressed || event.button !== 0) return;
      const { pointerId, pointerType } = event;
      const isMouse = pointerType === 'mouse';
      const pressedAt = pointOf(event);
      const grip = pointWithin(pressedAt);
      whilePressed = new AbortController();
      const { signal } = whilePressed;
      if (!isMouse) {
        const timer = setTimeout(() => take(pressedAt), longPress);
        signal.addEventListener('abort', () => clearTimeout(timer));
        element.addEventListener('contextmenu', swallow, { signal });
      }

      const follow = (moved: PointerEvent) => {
        if (moved.pointerId !== pointerId) return;
        const point = pointOf(moved);
        if (carriedTo) carriedTo = point;
        else if (distance(point, pressedAt) > (isMouse ? 5 : 12)) {
          if (isMouse) take(point);
          else letGo();
        }
      };
      const release = (released: PointerEvent) => {
        if (released.pointerId !== pointerId) return;
        if (!carriedTo) return letGo();
        const point = pointOf(released);
        const { x, y } = pointWithin(point);
        const way = { x: x - grip.x, y: y - grip.y };
        letGo();
        const isDropped = dropAt({ ...point, way, source: element }, latest.current);
        if (isMouse && !isDropped) return;
        // The click that follows would open the job.
        addEventListener('click', swallow, { capture: true, once: true });
        setTimeout(() => removeEventListener('click', swallow, { capture: true }));
      };
      const cancel = (pressedKey: KeyboardEvent) => {
        if (pressedKey.key !== 'Escape' || !carriedTo) return;
        swallow(pressedKey);
        letGo();
      };
      addEventListener('pointermove', follow, { signal });
      addEventListener('pointerup', release, { signal });
      addEventListener('pointercancel', letGo, { signal });
      addEventListener('keydown', cancel, { signal, capture: true });
    }

    function take(point: Point) {
      carriedTo = point;
      setStart(point);
      getSelection()?.removeAllRanges();
      requestAnimationFrame(carry);
    }
    function carry() {
      if (!carriedTo) return;
      scrollNearEdge(carriedTo);
      hoverAt(carriedTo, latest.current);
      if (card.current) card.current.style.translate = cardPlace(carriedTo);
      requestAnimationFrame(carry);
    }
    function letGo() {
      whilePressed?.abort();
      whilePressed = undefined;
      if (!carriedTo) return;
      carriedTo = undefined;
      endHover();
      setStart(undefined);
    }

    const { signal } = whileHere;
    element.addEventListener('pointerdown', press, { signal });
    // Must be there before the finger is: later the browser no longer asks whether it may scroll.
    element.addEventListener('touchmove', (event) => carriedTo && swallow(event), { signal, passive: false });
    return () => {
      letGo();
      whileHere.abort();
    };
  }, [source, card]);
  return start;
}

const cardWidth = 230;
/** The card hangs below the pointer, on the side that has room for it. */
export function cardPlace({ x, y }: Point): string {
  const hangsLeft = x + cardWidth > innerWidth && x > innerWidth / 2;
  return `${hangsLeft ? x - cardWidth : x}px ${y}px`;
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}
