import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useScrollArea } from '#/kit/pages/ScrollArea';
import { PdfErrorView } from '#/kit/pdf/PdfErrorView';
import { LoadingView } from '#/kit/views/LoadingView';
import type { PdfPage } from '#/platform/pdfPages';
import styles from './PdfPagesView.module.css';

type Shown = { pages: PdfPage[] } | { error: unknown } | undefined;

/** A document as it will come out of the printer, its pages one under another. */
export function PdfPagesView({ load }: { load: () => Promise<Uint8Array> }) {
  const [shown, setShown] = useState<Shown>();
  const [large, setLarge] = useState(false);
  const pages = useRef<HTMLDivElement>(null);
  const area = useScrollArea();

  useEffect(() => {
    const opening = Promise.all([load(), import('#/platform/pdfPages')]).then(([bytes, { openPdfPages }]) =>
      openPdfPages(bytes),
    );
    let left = false;
    opening.then(
      ({ pages }) => left || setShown({ pages }),
      (error) => left || setShown({ error }),
    );
    return () => {
      left = true;
      opening.then(({ close }) => close()).catch(() => {});
    };
  }, [load]);

  /**
   * The tapped place stays under the finger. A second quick tap changes nothing: it is the habit of tapping twice,
   * or was meant for a dialog that the first one closed.
   */
  function resize({ currentTarget: page, clientX, clientY, detail: taps }: MouseEvent<HTMLElement>) {
    if (taps > 1) return;
    const before = page.getBoundingClientRect();
    flushSync(() => setLarge(!large));
    const after = page.getBoundingClientRect();
    const growth = after.width / before.width;
    pages.current!.scrollLeft += after.left - clientX + (clientX - before.left) * growth;
    area.current!.scrollTop += after.top - clientY + (clientY - before.top) * growth;
  }

  if (!shown) {
    return (
      <div className={styles.loading}>
        <LoadingView />
      </div>
    );
  }
  if ('error' in shown) return <PdfErrorView error={shown.error} />;
  return (
    <div ref={pages} className={large ? styles.large : styles.pages}>
      {shown.pages.map((page, index) => (
        <PageView
          key={index}
          page={page}
          label={`Sayfa ${index + 1}/${shown.pages.length}`}
          large={large}
          onPressed={resize}
        />
      ))}
    </div>
  );
}

interface PageViewProps {
  page: PdfPage;
  label: string;
  large: boolean;
  onPressed: (event: MouseEvent<HTMLElement>) => void;
}

/** Sharp on every screen, also when a narrow one shows the page larger. */
const drawnWidth = 1520;

function PageView({ page, label, large, onPressed }: PageViewProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const area = useScrollArea();

  useEffect(() => {
    const target = canvas.current!;
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (entry!.isIntersecting) page.draw(target, drawnWidth).catch(console.error);
        // A canvas without size gives its memory back.
        else target.width = 0;
      },
      { root: area.current, rootMargin: '100% 0px' },
    );
    observer.observe(target);
    return () => observer.disconnect();
  }, [page, area]);

  return (
    <button type="button" className={styles.page} aria-label={label} aria-pressed={large} onClick={onPressed}>
      <canvas ref={canvas} style={{ aspectRatio: page.ratio }} />
    </button>
  );
}
