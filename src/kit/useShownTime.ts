import { useMemo, useState } from 'react';
import type { MonthPeriod } from '#/kit/text/periods';
import { useNow } from '#/kit/useNow';

const beginningOf = (shown: Date | MonthPeriod) => (shown instanceof Date ? shown : shown.start).getTime();

/**
 * The day, week or month that a page shows: what somebody chose, else the present one. Pages stay open for weeks.
 *
 *     const [period, setPeriod] = useShownTime(monthPeriodOf);
 *
 * It stays the same object until it changes, so that no list is read anew each minute.
 */
export function useShownTime<Shown extends Date | MonthPeriod>(
  at: (moment: Date) => Shown,
): [Shown, (chosen: Shown) => void] {
  const present = beginningOf(at(useNow()));
  const [chosen, choose] = useState<number>();
  // Whoever is back at the present moves on with it.
  if (chosen === present) choose(undefined);
  const beginning = chosen ?? present;
  const shown = useMemo(() => at(new Date(beginning)), [at, beginning]);
  return [shown, (next) => choose(beginningOf(at(new Date(beginningOf(next)))))];
}
