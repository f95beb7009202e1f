import { useEffect, useRef } from 'react';
import { onBack } from '#/platform/backButton';

/** The phone's back button closes an open menu before it leaves the page. */
export function useCloseOnBack(open: boolean, close: () => void) {
  const latestClose = useRef(close);
  useEffect(() => {
    latestClose.current = close;
  });
  useEffect(() => {
    if (!open) return;
    return onBack(() => {
      latestClose.current();
      return true;
    });
  }, [open]);
}
