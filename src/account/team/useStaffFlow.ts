import { useEffect, useMemo, useRef } from 'react';
import { useAppState } from '#/account/appState';
import type { SessionState } from '#/account/SessionState';

/** What the steps after a tap need of the view that was tapped. */
export interface StaffFlow {
  session: SessionState;
  /** False once that view has gone: then nothing more is asked or told. */
  isHere: () => boolean;
}

export function useStaffFlow(): StaffFlow {
  const session = useAppState();
  const here = useRef(false);
  useEffect(() => {
    here.current = true;
    return () => {
      here.current = false;
    };
  }, []);
  return useMemo(() => ({ session, isHere: () => here.current }), [session]);
}
