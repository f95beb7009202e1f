import { createContext, use, useEffect } from 'react';
import type { SessionState } from '#/account/SessionState';
import { useLive } from '#/data/useLive';
import { computeUserRights, type UserRights } from '#/model/rights';

export const AppStateScope = createContext<SessionState | undefined>(undefined);

/** The signed-in person's session. Every page of a signed-in person has one. */
export function useAppState(): SessionState {
  const session = use(AppStateScope);
  if (!session) throw new Error('this view belongs to signed-in people');
  useEffect(() => session.startLists(), [session]);
  return session;
}

/** Redraws when the business or the person changes. */
export const useBusiness = () => useLive(useAppState().business);
export const useCurrentUser = () => useLive(useAppState().currentUser);
export const useRights = (): UserRights => computeUserRights(useCurrentUser(), useBusiness());
