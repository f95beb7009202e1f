import { measureElement, useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { useScrollArea } from '#/kit/pages/ScrollArea';
import { drawnRows } from '#/kit/views/drawnRows';
import styles from './LongList.module.css';

interface LongListProps<Item> {
  items: readonly Item[];
  /** A first guess where heights differ; each row is measured once it is drawn. */
  rowHeight: number | ((item: Item) => number);
  /** The room between two rows. */
  gap?: number;
  /** Its content should be a `memo` component: while scrolling it is asked for again and again. */
  children: (item: Item) => ReactNode;
}

/** Rows are drawn so far beyond the screen: a thumb throws a list faster than a slow phone draws it. */
const roomAhead = 800;

/** Thousands of rows, of which only those in view are there. Scrolls with the page or `ScrollArea` around it. */
export function LongList<Item extends { id: string }>({
  items,
  rowHeight,
  gap = 0,
  children,
}: LongListProps<Item>) {
  const scrollArea = useScrollArea();
  const list = useRef<HTMLUListElement>(null);
  /** Undefined until the area around the list is there; then it is drawn anew. */
  const [heightAbove, setHeightAbove] = useState<number>();
  const heightOf = (item: Item) => (typeof rowHeight === 'number' ? rowHeight : rowHeight(item));
  const rows = useVirtualizer<HTMLElement, HTMLLIElement>({
    count: items.length,
    getScrollElement: () => scrollArea.current,
    getItemKey: (index) => items[index]!.id,
    // Rows that come while a page covers the list have no height yet. Taken for none, they grew once it was seen again,
    // and pushed it to its end.
    measureElement: (row, entry, list) =>
      measureElement(row, entry, list) || list.measurementsCache[list.indexFromElement(row)]!.size,
    estimateSize: (index) => heightOf(items[index]!),
    gap,
    scrollMargin: heightAbove ?? 0,
    overscan: Math.ceil(roomAhead / (items[0] ? heightOf(items[0]) : roomAhead)),
    rangeExtractor: (range) => drawnRows(list.current, range),
    useFlushSync: false,
    directDomUpdates: true,
    directDomUpdatesMode: 'position',
  });

  useEffect(() => {
    const measure = () => {
      const area = scrollArea.current;
      // The browser also tells of a list that has just been taken away.
      if (!list.current || !area) return;
      const top = list.current.getBoundingClientRect().top - area.getBoundingClientRect().top;
      setHeightAbove(Math.round(top + area.scrollTop));
    };
    // It speaks up once the browser has laid out the page: asking earlier would make it do so twice.
    const observer = new ResizeObserver(measure);
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, [scrollArea]);

  const takeList = useCallback(
    (element: HTMLUListElement | null) => {
      list.current = element;
      rows.containerRef(element);
    },
    [rows],
  );
  return (
    <ul ref={takeList} className={styles.list}>
      {rows.getVirtualItems().map(({ key, index }) => (
        <li
          key={key}
          ref={rows.measureElement}
          data-index={index}
          aria-setsize={items.length}
          aria-posinset={index + 1}
          className={styles.row}
        >
          {children(items[index]!)}
        </li>
      ))}
    </ul>
  );
}
