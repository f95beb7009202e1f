const leastGap = 700;
const lastTaps = new Map<string, number>();

/**
 * With gloves on, one press arrives as two. Counted by job, not by button: after "Yola çıktım" the next button
 * stands in the same place.
 */
export function isRepeatedTap(jobId: string, now = Date.now()): boolean {
  if (now - (lastTaps.get(jobId) ?? Number.NEGATIVE_INFINITY) < leastGap) return true;
  rememberTap(jobId, now);
  return false;
}

export const rememberTap = (jobId: string, now = Date.now()) => void lastTaps.set(jobId, now);
