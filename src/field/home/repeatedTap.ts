const leastGap = 700;
/** When the finger came down, not when a busy phone got round to it. */
const momentOfTap = () => globalThis.event?.timeStamp ?? performance.now();
const lastTaps = new Map<string, number>();

/**
 * With gloves on, one press arrives as two. Counted by job, not by button: after "Yola çıktım" the next button
 * stands in the same place.
 */
export function isRepeatedTap(jobId: string, now = momentOfTap()): boolean {
  if (now - (lastTaps.get(jobId) ?? Number.NEGATIVE_INFINITY) < leastGap) return true;
  rememberTap(jobId, now);
  return false;
}

export const rememberTap = (jobId: string, now = momentOfTap()) => void lastTaps.set(jobId, now);
