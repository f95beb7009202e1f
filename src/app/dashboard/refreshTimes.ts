import { debounceTime, merge, Observable, throttleTime, timer } from 'rxjs';
import { returnsToForeground } from '#/data/returnsToForeground';
import { onConnection } from '#/platform/connection';

const quarter = 15 * 60_000;
/** One that comes and goes, as in a tunnel, isn't back yet. */
const connectionIsBack = new Observable<void>((listener) => onConnection(() => listener.next())).pipe(
  debounceTime(2000),
);

/**
 * Now, and as long as somebody listens each quarter of an hour, for figures that tell of no change themselves; also
 * when the phone is looked at again, but not each time that somebody only reads a message. What couldn't be read
 * without a connection comes with it.
 */
export const refreshTimes = merge(
  merge(timer(0, quarter), returnsToForeground).pipe(throttleTime(60_000)),
  connectionIsBack,
);
