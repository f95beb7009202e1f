import { createContext, type ReactNode, type RefObject, use, useRef } from 'react';
import styles from './ScrollArea.module.css';

const ScrollContext = createContext<RefObject<HTMLElement | null>>({ current: null });

/** What the views inside scroll in, for long lists that draw only the rows in view. */
export function useScrollArea(): RefObject<HTMLElement | null> {
  return use(ScrollContext);
}

/** Fills its place and scrolls by itself, so that every page keeps its own position. */
export function ScrollArea({ children }: { children: ReactNode }) {
  const area = useRef<HTMLDivElement>(null);
  return (
    <div ref={area} className={styles.area}>
      <ScrollContext value={area}>{children}</ScrollContext>
    </div>
  );
}
