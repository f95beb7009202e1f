import { useEffect, useRef } from 'react';

type Keys = Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'metaKey' | 'altKey'>;

/** Ctrl+K or ⌘K anywhere; a plain "/" only where it isn't being typed. */
export function isSearchShortcut({ key, ctrlKey, metaKey, altKey }: Keys, isTyping: boolean): boolean {
  if (altKey) return false;
  if (ctrlKey || metaKey) return key.toLowerCase() === 'k';
  return key === '/' && !isTyping;
}

/** Opens the search, where there is one, from the keyboard; while it is open, further shortcuts do nothing. */
export function useSearchShortcut(openSearch: (() => Promise<unknown>) | undefined) {
  const latest = useRef(openSearch);
  useEffect(() => {
    latest.current = openSearch;
  });
  useEffect(() => {
    let isOpen = false;
    async function open(event: KeyboardEvent) {
      const isTyping = document.activeElement?.matches('input, textarea, [contenteditable]') ?? false;
      if (!latest.current || !isSearchShortcut(event, isTyping)) return;
      event.preventDefault();
      if (isOpen) return;
      isOpen = true;
      await latest.current().finally(() => {
        isOpen = false;
      });
    }
    window.addEventListener('keydown', open);
    return () => window.removeEventListener('keydown', open);
  }, []);
}
