import { type ReactNode, useEffect } from 'react';
import { MessageBar } from '#/kit/dialogs/MessageBar';
import { Layer } from '#/kit/pages/Layer';
import { OpenLayers } from '#/kit/pages/OpenLayers';
import { dropAllViews, openViews } from '#/kit/pages/pageStack';
import { useSinglePress } from '#/kit/pages/useSinglePress';
import { useWaysBack } from '#/kit/pages/useWaysBack';
import { useSharedValue } from '#/kit/sharedValue';
import styles from './PageHost.module.css';

/**
 * The home with all that opens over it: pages, dialogs, short messages. One stands in the application at a
 * time; when it goes, as after signing out, everything over it goes too.
 */
export function PageHost({ children }: { children: ReactNode }) {
  const overHome = useSharedValue(openViews).filter((view) => !view.besidePanel);
  useWaysBack();
  useSinglePress();
  useEffect(() => dropAllViews, []);

  return (
    <div className={styles.host}>
      <Layer onTop={overHome.length === 0} covered={overHome.some((view) => view.page)}>
        {children}
      </Layer>
      <OpenLayers besidePanel={false} />
      <MessageBar />
    </div>
  );
}
