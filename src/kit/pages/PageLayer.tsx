import { type ComponentType, Suspense, use, useEffect, useState } from 'react';
import { TopBar } from '#/kit/frames/TopBar';
import { focusTitle, Layer } from '#/kit/pages/Layer';
import { PageFailure } from '#/kit/pages/PageFailure';
import styles from '#/kit/pages/PageLayer.module.css';
import type { Page } from '#/kit/pages/page';
import type { OpenView } from '#/kit/pages/pageStack';
import { ScrollArea, useScrollArea } from '#/kit/pages/ScrollArea';
import { GuardsContext } from '#/kit/pages/useLeaveGuard';
import { PageContext } from '#/kit/pages/usePage';
import { useViewHandle } from '#/kit/pages/useViewHandle';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';

interface PageLayerProps {
  view: OpenView;
  page: Page<object, unknown>;
  onTop: boolean;
  covered: boolean;
}

export function PageLayer({ view, page, onTop, covered }: PageLayerProps) {
  const handle = useViewHandle(view);
  const [code, setCode] = useState(() => page.load());
  const loadAgain = () => setCode(page.load());
  return (
    <Layer className={styles.page} onTop={onTop} covered={covered}>
      <PageContext value={handle}>
        <GuardsContext value={view.guards}>
          <ScrollArea>
            <PageFailure onRetry={loadAgain} instead={(retry) => <FailedPage onRetry={retry} />}>
              <Suspense fallback={<LoadingPage />}>
                <LoadedPage code={code} props={view.props} />
              </Suspense>
            </PageFailure>
          </ScrollArea>
        </GuardsContext>
      </PageContext>
    </Layer>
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
