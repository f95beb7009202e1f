import { type ReactNode, useEffect, useRef } from 'react';
import styles from './Layer.module.css';

interface LayerProps {
  className?: string;
  /** Nothing is open above it. */
  onTop: boolean;
  /** A whole page hides it. */
  covered: boolean;
  children: ReactNode;
}

/**
 * One sheet of the pile that home, pages and dialogs form. Below the topmost nothing can be touched or
 * focused. A layer that comes to the top takes the focus, or gives it back to where it was.
 */
export function Layer({ className = '', onTop, covered, children }: LayerProps) {
  const layer = useRef<HTMLDivElement>(null);
  const lastFocused = useRef<HTMLElement | null>(null);

  useEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      lastFocused.current = target as HTMLElement;
    };
    layer.current?.addEventListener('focusin', remember);
  }, []);

  useEffect(() => {
    const element = layer.current;
    if (!onTop || !element || element.contains(document.activeElement)) return;
    const giveBack = () => {
      if (lastFocused.current?.isConnected) lastFocused.current.focus({ preventScroll: true });
      else focusTitle(element);
      return element.contains(document.activeElement);
    };
    if (giveBack()) return;
    // The button that opened a dialog stays off until its action has ended.
    const changes = new MutationObserver(() => {
      if (document.activeElement !== document.body || giveBack()) changes.disconnect();
    });
    changes.observe(element, { attributeFilter: ['disabled'], childList: true, subtree: true });
    return () => changes.disconnect();
  }, [onTop]);

  return (
    <div
      ref={layer}
      className={`${styles.layer} ${covered ? styles.covered : ''} ${className}`}
      inert={!onTop}
      tabIndex={-1}
    >
      {children}
    </div>
  );
}

/** A screen reader then reads the title. A field that took the focus by itself keeps it. */
export function focusTitle(element: HTMLElement | null) {
  const focused = document.activeElement;
  if (!element || (focused !== element && element.contains(focused))) return;
  const title = element.querySelector<HTMLElement>('h1, [role="dialog"]') ?? element;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}
