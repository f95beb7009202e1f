import type { ReactNode } from 'react';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';

interface UnsavedChangesGuardProps {
  /** Compares what is typed now with what the editor opened with. */
  isDirty: () => boolean;
  children?: ReactNode;
}

/** Stands in an editor, so that going back by accident asks before it drops what was typed. */
export function UnsavedChangesGuard({ isDirty, children }: UnsavedChangesGuardProps) {
  const { close, isOpen } = usePage();

  async function ask() {
    const leave = await confirmAction({
      title: 'Kaydetmeden çıkılsın mı?',
      text: 'Yazdıkların kaydedilmedi ve silinecek.',
      yes: 'Çık',
    });
    if (leave && isOpen()) close();
  }

  useLeaveGuard({ holds: isDirty, refused: ask });
  return children;
}
