import { type ComponentType, Suspense, use, useEffect, useState } from 'react';
import { TopBar } from '#/kit/frames/TopBar';
import { focusTitle } from '#/kit/pages/Layer';
import { loadPageAgain } from '#/kit/pages/loadPageAgain';
import { PageFailure } from '#/kit/pages/PageFailure';
import type { Page } from '#/kit/pages/page';
import { ScrollArea, useScrollArea } from '#/kit/pages/ScrollArea';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import styles from './PageBody.module.css';

/** A page's code, fetched and shown in a scroll area of its own. */
export function PageBody({ page, props }: { page: Page<object, unknown>; props: object }) {
  const [code, setCode] = useState(() => page.load());
  const loadAgain = () => setCode(loadPageAgain(page, code));
  return (
    <ScrollArea>
      <PageFailure onRetry={loadAgain} instead={(retry) => <FailedPage onRetry={retry} />}>
        <Suspense fallback={<LoadingPage />}>
          <LoadedPage code={code} props={props} />
        </Suspense>
      </PageFailure>
    </ScrollArea>
  );
}

function LoadedPage({ code, props }: { code: Promise<ComponentType<object>>; props: object }) {
  const Content = use(code);
  const area = useScrollArea();
  useEffect(() => keepTitleFocused(area.current!), [area]);
  return <Content {...props} />;
}

/** Many pages draw their title anew when their records arrive. Whoever has pressed something is past it. */
function keepTitleFocused(area: HTMLElement) {
  focusTitle(area);
  const changes = new MutationObserver(() => {
    if ([document.body, area].includes(document.activeElement as HTMLElement)) focusTitle(area);
  });
  changes.observe(area, { childList: true, subtree: true });
  const pressed = new AbortController();
  const stop = () => {
    changes.disconnect();
    pressed.abort();
  };
  for (const press of ['keydown', 'pointerdown']) {
    window.addEventListener(press, stop, { capture: true, signal: pressed.signal });
  }
  return stop;
}

function LoadingPage() {
  return (
    <div className={styles.loading}>
      <LoadingView />
    </div>
  );
}

function FailedPage({ onRetry }: { onRetry: () => void }) {
  return (
    <>
      <TopBar title="" />
      <ReadErrorView title="Sayfa açılamadı" onRetry={onRetry} />
    </>
  );
}
