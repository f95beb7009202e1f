import { Layer } from '#/kit/pages/Layer';
import { PageBody } from '#/kit/pages/PageBody';
import type { Page } from '#/kit/pages/page';
import type { OpenView } from '#/kit/pages/pageStack';
import { GuardsContext } from '#/kit/pages/useLeaveGuard';
import { PageContext } from '#/kit/pages/usePage';
import { useViewHandle } from '#/kit/pages/useViewHandle';
import styles from './PageLayer.module.css';

interface PageLayerProps {
  view: OpenView;
  page: Page<object, unknown>;
  onTop: boolean;
  covered: boolean;
}

export function PageLayer({ view, page, onTop, covered }: PageLayerProps) {
  const handle = useViewHandle(view);
  return (
    <Layer className={styles.page} onTop={onTop} covered={covered}>
      <PageContext value={handle}>
        <GuardsContext value={view.guards}>
          <PageBody page={page} props={view.props} />
        </GuardsContext>
      </PageContext>
    </Layer>
  );
}
