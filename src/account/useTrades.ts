import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { Trades } from '#/model/serviceCategories/lookups';

/** For the lookups of `serviceCategories/lookups.ts`, which find a trade's examples and work kinds. */
export function useTrades(): Trades {
  return { chosen: useBusiness().meslekler, professions: useLive(useAppState().professions) };
}
