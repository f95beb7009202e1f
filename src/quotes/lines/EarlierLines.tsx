import { useEffect, useState } from 'react';
import { useCurrentUser } from '#/account/appState';
import { Suggestions } from '#/kit/controls/Suggestions';
import { formatLira } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import type { StockCardRecord } from '#/model/stockCard';
import {
  type EarlierLine,
  earlierLines,
  type OfferedLine,
  offeredLines,
  readRecentLines,
} from '#/quotes/lines/earlierLines';

interface EarlierLinesProps {
  typed: string;
  quotes: readonly QuoteRecord[];
  cards: readonly StockCardRecord[];
  onChosen: (line: OfferedLine) => void;
}

const textOf = ({ ad, fiyat }: EarlierLine) => (fiyat > 0 ? `${ad} · ${formatLira(fiyat)}` : ad);

/** Below the name of a new line: what was written before and what the stock has, at today's price. */
export function EarlierLines({ typed, quotes, cards, onChosen }: EarlierLinesProps) {
  const { id } = useCurrentUser();
  const [lines, setLines] = useState<readonly EarlierLine[]>([]);
  useEffect(() => {
    let isCurrent = true;
    void readRecentLines(id).then((recent) => isCurrent && setLines(earlierLines(recent, quotes)));
    return () => {
      isCurrent = false;
    };
  }, [id, quotes]);
  const offered = new Map(offeredLines(lines, typed, cards).map((line) => [textOf(line), line]));
  return (
    <Suggestions
      label="Öneriler"
      texts={[...offered.keys()]}
      onChosen={(text) => onChosen(offered.get(text)!)}
    />
  );
}
