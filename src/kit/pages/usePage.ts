import { createContext, use } from 'react';

export interface PageHandle<Result> {
  /** Closes the page with its result, without asking anybody. */
  close(result?: Result): void;
  /** Goes back as the back button does: unsaved work is asked about first. */
  leave(): void;
  /** Whether the page is still there after something was waited for. */
  isOpen(): boolean;
  /** False on a home, which has nothing to go back to. */
  canLeave: boolean;
}

const home: PageHandle<unknown> = { close() {}, leave() {}, isOpen: () => true, canLeave: false };

export const PageContext = createContext<PageHandle<unknown>>(home);

/** The page, dialog or sheet that the calling view stands in. */
export function usePage<Result = void>(): PageHandle<Result> {
  return use(PageContext) as PageHandle<Result>;
}
