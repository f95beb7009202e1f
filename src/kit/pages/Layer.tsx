import { type ReactNode, useEffect, useRef } from 'react';
import styles from './Layer.module.css';

interface LayerProps {
  className?: string;
  /** Nothing is open above it. */
  onTop: boolean;
  /** A whole page hides it. */
  covered: boolean;
  /** It takes the focus at its title each time, not where it was. */
  fromTitle?: boolean;
  children: ReactNode;
}

/** Where the focus was: the element, and its place in each parent up to the layer. */
interface FocusPlace {
  element: HTMLElement;
  places: { parent: Element; index: number }[];
}

/** Layers stand in each other. The innermost that had the focus last looks after it. */
let holder: HTMLElement | null = null;

/**
 * One sheet of the pile that home, pages and dialogs form. Below the topmost nothing can be touched or
 * focused. A layer that comes to the top takes the focus, or gives it back to where it was. While it is there, the
 * focus is never lost: not with a button that is off while it works, nor with one that goes.
 */
export function Layer({ className = '', onTop, covered, fromTitle, children }: LayerProps) {
  const layer = useRef<HTMLDivElement>(null);
  const last = useRef<FocusPlace>(undefined);

  useEffect(() => {
    const element = layer.current!;
    function remember() {
      const focused = document.activeElement as HTMLElement;
      if (!element.contains(focused)) return;
      last.current = placeOf(focused, element);
      if (focused.closest(`.${styles.layer}`) === element) holder = element;
    }
    // A field may have taken it by itself.
    remember();
    element.addEventListener('focusin', remember);
  }, []);

  useEffect(() => {
    const element = layer.current;
    if (!onTop || !element) return;
    if (!element.contains(document.activeElement)) {
      holder = element;
      if (fromTitle) focusTitle(element);
      else giveBack(element, last.current);
    }
    function lookAfterIt() {
      if (holder !== element || document.activeElement !== document.body) return;
      // Who has closed the keyboard wants none.
      const isLeftField = last.current?.element.isConnected && isTextField(last.current.element);
      if (!isLeftField) giveBack(element!, last.current);
    }
    // On its way from one element to the next, the focus is nowhere for a moment.
    const changes = new MutationObserver(() => setTimeout(lookAfterIt));
    changes.observe(element, { attributeFilter: ['disabled'], childList: true, subtree: true });
    return () => changes.disconnect();
  }, [onTop, fromTitle]);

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

/** Not those of pages that are covered. */
const titles = 'h1:not([inert] *)';
const isTextField = (element: Element) => element.matches(':read-write');

function placeOf(element: HTMLElement, layer: HTMLElement): FocusPlace {
  const places: FocusPlace['places'] = [];
  for (let part: Element = element; part !== layer; part = part.parentElement!) {
    const parent = part.parentElement!;
    places.push({ parent, index: [...parent.children].indexOf(part) });
  }
  return { element, places };
}

function giveBack(layer: HTMLElement, last: FocusPlace | undefined) {
  if (last?.element.isConnected) last.element.focus({ preventScroll: true });
  // Many pages draw their title anew, some only after a while.
  else if (last?.element.matches('h1')) layer.querySelector(titles) && focusTitle(layer);
  else if (!last || !focusNear(last)) focusTitle(layer);
}

/**
 * Focuses what stands in the place of an element that is gone, else what stood before it, from the inside out. False
 * when the next thing is the page's title.
 */
function focusNear({ places }: FocusPlace): boolean {
  for (const { parent, index } of places) {
    if (!parent.isConnected) continue;
    for (const part of [...parent.children].slice(0, index + 1).reverse()) {
      const inside = [part, ...part.querySelectorAll('*')] as HTMLElement[];
      if (inside.some((one) => one.matches('h1'))) return false;
      const controls = inside.filter((one) => one.tabIndex >= 0 && !isTextField(one));
      if (part !== parent.children[index]) controls.reverse();
      for (const control of controls) {
        control.focus({ preventScroll: true });
        if (document.activeElement === control) return true;
      }
    }
  }
  return false;
}

/** A screen reader then reads the title. A field that took the focus by itself keeps it. */
export function focusTitle(element: HTMLElement | null) {
  const focused = document.activeElement;
  if (!element || (focused !== element && element.contains(focused))) return;
  const title = element.querySelector<HTMLElement>(`${titles}, [role="dialog"]`) ?? element;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}
