import { createContext, use, useEffect, useRef } from 'react';
import { homeGuards, type LeaveGuard } from '#/kit/pages/pageStack';

export const GuardsContext = createContext(homeGuards);

/** Holds the surrounding page or dialog back, or else the home, while `holds` says so, for instance while something is sent. */
export function useLeaveGuard(guard: LeaveGuard) {
  const guards = use(GuardsContext);
  const latest = useRef(guard);
  useEffect(() => {
    latest.current = guard;
  });
  useEffect(() => {
    const entry: LeaveGuard = {
      holds: () => latest.current.holds(),
      refused: () => latest.current.refused(),
    };
    guards.add(entry);
    return () => void guards.delete(entry);
  }, [guards]);
}
