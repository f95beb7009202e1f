import { useLayoutEffect, useRef } from 'react';
import styles from './FitText.module.css';

/** One line that shrinks instead of being cut: a big amount has to stay readable to the last digit. "—" until it is known. */
export function FitText({ children }: { children: string | number | undefined }) {
  const room = useRef<HTMLSpanElement>(null);
  const line = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    const roomBox = room.current!;
    const lineBox = line.current!;
    const fit = () => {
      lineBox.style.fontSize = '';
      const scale = roomBox.clientWidth / lineBox.offsetWidth;
      if (scale > 0 && scale < 1) lineBox.style.fontSize = `${Math.floor(scale * 1000) / 10}%`;
    };
    // It calls at once, before the first picture. The line grows when the typeface arrives or the text changes.
    const observer = new ResizeObserver(fit);
    observer.observe(roomBox);
    observer.observe(lineBox);
    return () => observer.disconnect();
  }, []);

  return (
    <span ref={room} className={styles.room}>
      <span ref={line} className={styles.line}>
        {children ?? '—'}
      </span>
    </span>
  );
}
