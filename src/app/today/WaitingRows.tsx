/*
 * Picks from the shared attention cards those of the kinds its caller asks for and lists them as
 * rows, in the order they came. With none left it draws nothing, heading included.
 */
import { useAttention } from '#/app/attention/attention';
import type { HomeCardKind } from '#/app/attention/homeCard';
import { attentionButton, attentionDetail } from '#/app/dashboard/waitingForYou';
import { ListCard } from '#/app/today/ListCard';
import { ListRow, rowArrow } from '#/kit/views/ListRow';

/** "Senden bekleyenler": of what the bell tells, what this home's people have to see to. */
export function WaitingRows({ kinds }: { kinds: readonly HomeCardKind[] }) {
  const { cards = [] } = useAttention();
  const waiting = cards.filter(({ kind }) => kinds.includes(kind));
  if (waiting.length === 0) return null;
  return (
    <ListCard title="Senden bekleyenler">
      {waiting.map((card) => {
        // A card without a button has nothing to run, so its row gets neither arrow nor tap.
        const run = attentionButton(card)?.run;
        return (
          <ListRow
            key={card.title}
            title={card.summary}
            detail={attentionDetail(card)}
            trailing={run && rowArrow}
            onTap={run}
          />
        );
      })}
    </ListCard>
  );
}
