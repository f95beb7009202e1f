import { sayCodeIsMissing } from '#/kit/pages/fetchCodeAnew';

/**
 * A page says itself that its code didn't come. A button that fetches some before it opens anything would do nothing
 * at all while the line is gone.
 */
export function tellMissingCode(): void {
  const missing = new WeakSet<Error>();
  window.addEventListener('vite:preloadError', ({ payload }) => void missing.add(payload));
  window.addEventListener('unhandledrejection', (event) => {
    if (!missing.has(event.reason)) return;
    event.preventDefault();
    sayCodeIsMissing();
  });
}
