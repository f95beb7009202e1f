import { merge, throttleTime, timer } from 'rxjs';
import { returnsToForeground } from '#/data/returnsToForeground';

const quarter = 15 * 60_000;

/**
 * Now, and as long as somebody listens each quarter of an hour, for figures that tell of no change themselves; also
 * when the phone is looked at again, but not each time that somebody only reads a message.
 */
export const refreshTimes = merge(timer(0, quarter), returnsToForeground).pipe(throttleTime(60_000));
