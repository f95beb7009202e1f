import type { ServerResponse } from 'node:http';

/** Runs `undo` when the caller has gone before his answer was written out. */
export function runIfLost(response: ServerResponse, undo: () => Promise<unknown>): void {
  const undoOnce = () => undo().catch((error) => console.error('A lost answer could not be undone:', error));
  // Who gave up while the function still worked has closed the connection already.
  if (response.destroyed) undoOnce();
  else response.once('close', () => response.writableFinished || undoOnce());
}
