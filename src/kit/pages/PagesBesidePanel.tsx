import { type ReactNode, useEffect } from 'react';
import { Layer } from '#/kit/pages/Layer';
import { OpenLayers } from '#/kit/pages/OpenLayers';
import { openViews, panelIsThere } from '#/kit/pages/pageStack';
import { useSharedValue } from '#/kit/sharedValue';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import styles from './PagesBesidePanel.module.css';

/**
 * The part of a home beside its side panel: the chosen entry's screen, and over it the pages that leave the
 * panel in view. A narrow screen has no panel: there they are pages like all others.
 */
export function PagesBesidePanel({ children }: { children: ReactNode }) {
  const anyPage = useSharedValue(openViews).some((view) => view.besidePanel);
  const isWide = useIsWideLayout();
  useEffect(() => {
    panelIsThere.set(isWide);
    return () => panelIsThere.set(false);
  }, [isWide]);

  return (
    <div className={styles.place}>
      <Layer onTop={!anyPage} covered={anyPage}>
        {children}
      </Layer>
      {anyPage && (
        <div className={styles.pages}>
          <OpenLayers besidePanel />
        </div>
      )}
    </div>
  );
}
