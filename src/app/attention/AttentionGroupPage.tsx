/*
 * Lists the single lines of all attention cards of one kind. The cards are computed from the
 * session's data, so a line disappears once its matter is settled, and the empty message appears
 * after the last.
 */
import { buildAttentionItems } from '#/app/attention/buildAttentionItems';
import type { HomeCardKind } from '#/app/attention/homeCard';
import { useSessionWork } from '#/app/useSessionWork';
import { WaitingPage } from '#/app/WaitingPage';
import { ListRow, rowArrow } from '#/kit/views/ListRow';

export function AttentionGroupPage({ kind, title }: { kind: HomeCardKind; title: string }) {
  const cards = useSessionWork(buildAttentionItems);
  // Stays undefined while the cards are not yet known, which keeps "still waiting" apart from an
  // empty list. Several cards of the same kind are joined into one list.
  const lines = cards?.filter((card) => card.kind === kind).flatMap((card) => card.lines);
  return (
    <WaitingPage
      title={title}
      emptyTitle="Bekleyen kayıt kalmadı"
      emptyMessage="Bu konuda yeni bir şey olunca bildirimlerde görünür."
      items={lines?.map((line) => ({ ...line, id: line.key }))}
    >
      {({ title: name, subtitle, onTap }) => (
        <ListRow title={name} detail={subtitle} trailing={onTap && rowArrow} onTap={onTap} />
      )}
    </WaitingPage>
  );
}
