import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { scrollAreaAround } from '#/kit/pages/ScrollArea';
import styles from './PageWidthBox.module.css';

/**
 * Keeps a page's body readable on a wide screen and clear of the phone's gesture bar. The page's top bar keeps to the
 * same width.
 */
export function PageWidthBox({ maxWidth = 720, children }: { maxWidth?: number; children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const page = scrollAreaAround(box.current!);
    page?.style.setProperty('--pageWidth', `${maxWidth}px`);
    return () => void page?.style.removeProperty('--pageWidth');
  }, [maxWidth]);
  return (
    <div ref={box} className={styles.box} style={{ maxWidth }}>
      {children}
    </div>
  );
}
