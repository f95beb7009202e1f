import { createContext, type ReactNode, type RefObject, use, useLayoutEffect, useRef } from 'react';
import styles from './ScrollArea.module.css';

const ScrollContext = createContext<RefObject<HTMLElement | null>>({ current: null });

/** What the views inside scroll in, for long lists that draw only the rows in view. */
export function useScrollArea(): RefObject<HTMLElement | null> {
  return use(ScrollContext);
}

/** The same, for what must know it before the area itself is told that it is there. */
export const scrollAreaAround = (element: HTMLElement) => element.closest<HTMLElement>(`.${styles.area}`);

/** Fills its place and scrolls by itself, so that every page keeps its own position. */
export function ScrollArea({ children }: { children: ReactNode }) {
  const area = useRef<HTMLDivElement>(null);
  // Pages focus their title right after.
  useLayoutEffect(() => {
    const element = area.current!;
    const keep = () => keepClearOfBar(element);
    element.addEventListener('focusin', keep);
    return () => element.removeEventListener('focusin', keep);
  }, []);
  return (
    <div ref={area} className={styles.area}>
      <ScrollContext value={area}>{children}</ScrollContext>
    </div>
  );
}

/** What has the focus is scrolled into view by the phone, for which a field behind the bar is in view. */
function keepClearOfBar(area: HTMLElement) {
  const bar = area.querySelector<HTMLElement>('[data-bottom-bar]');
  area.style.setProperty('--bottomBar', bar ? `${bar.offsetHeight + 16}px` : '0px');
}
