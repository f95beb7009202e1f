import { createContext, use } from 'react';
import type { HomeCard } from '#/app/attention/homeCard';

interface Attention {
  /** Undefined until something has been read. */
  cards: readonly HomeCard[] | undefined;
  /** The lines that this person has looked at on this phone. */
  seen: ReadonlySet<string> | undefined;
  markSeen(keys: readonly string[]): void;
}

export const AttentionContext = createContext<Attention>({
  cards: undefined,
  seen: undefined,
  markSeen() {},
});

/** What waits, worked out once for the bell and the home. */
export const useAttention = () => use(AttentionContext);
