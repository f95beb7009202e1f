import { useMemo } from 'react';
import { closeView, isOpen, leaveView, type OpenView } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';

export function useViewHandle(view: OpenView): PageHandle<unknown> {
  return useMemo(
    () => ({
      close: (result?: unknown) => closeView(view, result),
      leave: () => leaveView(view),
      isOpen: () => isOpen(view),
      canLeave: true,
    }),
    [view],
  );
}
