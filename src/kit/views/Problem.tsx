import { useEffect, useRef } from 'react';
import styles from './Problem.module.css';

/** What keeps a form from being sent; nothing as long as nothing does. It shows itself: the button may be far away. */
export function Problem({ children }: { children: string | null | undefined | false }) {
  const place = useRef<HTMLParagraphElement>(null);
  useEffect(() => {
    if (children) place.current?.scrollIntoView({ block: 'nearest' });
  }, [children]);
  if (!children) return null;
  return (
    <p ref={place} className={styles.problem} role="alert">
      {children}
    </p>
  );
}
