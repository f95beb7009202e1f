import { type RefObject, useEffect, useRef, useState } from 'react';

/** Whether a scrolling list goes on below what is in view. */
export function useHasMoreBelow(): [list: RefObject<HTMLDivElement | null>, hasMoreBelow: boolean] {
  const list = useRef<HTMLDivElement>(null);
  const [hasMore, setHasMore] = useState(false);
  useEffect(() => {
    const element = list.current!;
    const look = () => setHasMore(element.scrollHeight - element.clientHeight - element.scrollTop > 12);
    const sizes = new ResizeObserver(look);
    for (const part of [element, ...element.children]) sizes.observe(part);
    element.addEventListener('scroll', look, { passive: true });
    return () => {
      sizes.disconnect();
      element.removeEventListener('scroll', look);
    };
  }, []);
  return [list, hasMore];
}
