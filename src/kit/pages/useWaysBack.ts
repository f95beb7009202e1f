import { useEffect } from 'react';
import { hasUnsavedWork, isHeldBack, leaveTopmost, wayToFirstPage } from '#/kit/pages/pageStack';
import { onBack } from '#/platform/backButton';

/**
 * The phone's back button, the browser's, and Escape all close what lies on top. The buttons then lead to the first
 * page of the menu, and only from there out of the application.
 */
export function useWaysBack() {
  useEffect(() => onBack(() => closeOpenMenu() || leaveTopmost() || isHeldBack() || showFirstPage()), []);

  useEffect(() => {
    function closeOnEscape(event: KeyboardEvent) {
      if (event.key === 'Escape' && !event.defaultPrevented && !event.isComposing) leaveTopmost();
    }
    // Menus and suggestion lists close themselves on Escape and let it go no further.
    window.addEventListener('keydown', closeOnEscape);
    window.addEventListener('beforeunload', askBeforeUnload);
    return () => {
      window.removeEventListener('keydown', closeOnEscape);
      window.removeEventListener('beforeunload', askBeforeUnload);
    };
  }, []);
}

function showFirstPage(): boolean {
  const show = wayToFirstPage.get();
  show?.();
  return show !== undefined;
}

/** A browser asks before it drops what is half written; on a phone nothing closes so. */
function askBeforeUnload(event: BeforeUnloadEvent) {
  if (hasUnsavedWork()) event.preventDefault();
}

/** Menus of Material UI stand outside the pile of pages; they close on Escape. */
function closeOpenMenu(): boolean {
  const open = document.activeElement?.closest('.MuiModal-root, [role="combobox"][aria-expanded="true"]');
  open?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }));
  return Boolean(open);
}
