/*
 * Computes the attention cards for the current session and shares them through a context, together
 * with the keys the user has seen. The computing code is loaded after the first render; until
 * then, or if loading fails, the cards stay undefined and the children are drawn all the same.
 */
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { useCurrentUser } from '#/account/appState';
import type { SessionState } from '#/account/SessionState';
import { AttentionContext } from '#/app/attention/attention';
import type { HomeCard } from '#/app/attention/homeCard';
import { useSeenKeys } from '#/app/attention/useSeenKeys';
import { useSessionWork } from '#/app/useSessionWork';

type Work = (session: SessionState, now: Date) => HomeCard[] | undefined;
const nothingYet: Work = () => undefined;

/** Looks for what waits once the home is drawn: nobody should wait for his menu because of it. */
export function AttentionProvider({ children }: { children: ReactNode }) {
  // React calls a function given to useState or its setter. The extra arrow, here and in the
  // effect, makes it store the work itself instead of running it.
  const [work, setWork] = useState<Work>(() => nothingYet);
  useEffect(() => {
    import('#/app/attention/buildAttentionItems').then(
      ({ buildAttentionItems }) => setWork(() => buildAttentionItems),
      (error) => console.error('Bildirimler yüklenemedi: ', error),
    );
  }, []);
  const cards = useSessionWork(work);
  const { seen, markSeen } = useSeenKeys(useCurrentUser().id);
  // Memoised so that readers of the context render again only when one of the three values
  // changes.
  const attention = useMemo(() => ({ cards, seen, markSeen }), [cards, seen, markSeen]);
  return <AttentionContext value={attention}>{children}</AttentionContext>;
}
