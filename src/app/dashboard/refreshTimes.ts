import { merge, throttleTime, timer } from 'rxjs';
import { returnsToForeground } from '#/data/returnsToForeground';

const quarter = 15 * 60_000;

/**
 * Now, and as long as somebody listens each quarter of an hour, for figures that tell of no change themselves. In
 * a pocket the timer stands still: then as soon as the phone is looked at again.
 */
export const refreshTimes = merge(timer(0, quarter), returnsToForeground).pipe(throttleTime(quarter - 1_000));
