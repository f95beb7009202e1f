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
  const loadAgain = () => setCode(loadPageAgain(page));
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
  useEffect(() => focusTitle(area.current), [area]);
  return <Content {...props} />;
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
