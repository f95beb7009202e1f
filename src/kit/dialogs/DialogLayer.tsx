import { Suspense } from 'react';
import { QuestionDialog } from '#/kit/dialogs/ask';
import { Layer } from '#/kit/pages/Layer';
import { PageFailure } from '#/kit/pages/PageFailure';
import type { OpenView } from '#/kit/pages/pageStack';
import { GuardsContext } from '#/kit/pages/useLeaveGuard';
import { PageContext } from '#/kit/pages/usePage';
import { useViewHandle } from '#/kit/pages/useViewHandle';
import { LoadingView } from '#/kit/views/LoadingView';
import styles from './DialogLayer.module.css';

interface DialogLayerProps {
  view: OpenView;
  onTop: boolean;
  covered: boolean;
}

/** A dialog or sheet over the darkened page; a tap on the dark part leaves it. */
export function DialogLayer({ view, onTop, covered }: DialogLayerProps) {
  const handle = useViewHandle(view);
  const Dialog = view.Dialog!;
  return (
    <Layer className={styles.layer} onTop={onTop} covered={covered}>
      <button type="button" className={styles.dark} tabIndex={-1} aria-hidden onClick={handle.leave} />
      <PageContext value={handle}>
        <GuardsContext value={view.guards}>
          <PageFailure
            instead={() => (
              <QuestionDialog
                title="Pencere açılamadı"
                text="İnternet bağlantını kontrol edip uygulamayı yeniden aç; düzelmezse destek hattına yaz."
                answers={{ Tamam: undefined }}
                close={handle.leave}
              />
            )}
          >
            <Suspense fallback={<LoadingDialog />}>
              <Dialog {...view.props} close={handle.close} />
            </Suspense>
          </PageFailure>
        </GuardsContext>
      </PageContext>
    </Layer>
  );
}

const LoadingDialog = () => (
  <div className={styles.loading}>
    <LoadingView />
  </div>
);
