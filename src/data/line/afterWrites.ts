import { sharedValue } from '#/kit/sharedValue';
import { saysOffline } from '#/platform/connection';

/** What was saved and the server has not answered yet. */
export const writesUnderway = sharedValue(0);

/** Longer than this it takes even a busy phone only without a connection, and then nothing is gained by waiting. */
const longestWait = 15_000;
let since = 0;
writesUnderway.listen(() => {
  if (writesUnderway.get() === 1) since = Date.now();
});

/**
 * For lists that nobody waits for: what a person saves is worked off in line with them, and passes through it several
 * times until it is confirmed. So they come after it.
 */
export function afterWrites(next: () => void): void {
  const left = writesUnderway.get() > 0 && !saysOffline() ? since + longestWait - Date.now() : 0;
  if (left <= 0) {
    next();
    return;
  }
  const goOn = () => {
    clearTimeout(timer);
    stopListening();
    next();
  };
  const timer = setTimeout(goOn, left);
  const stopListening = writesUnderway.listen(() => writesUnderway.get() === 0 && goOn());
}
