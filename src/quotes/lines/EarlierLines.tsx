import { useEffect, useState } from 'react';
import { useCurrentUser } from '#/account/appState';
import { Suggestions } from '#/kit/controls/Suggestions';
import { formatLira } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import { type EarlierLine, earlierLines, offeredLines, readRecentLines } from '#/quotes/lines/earlierLines';

interface EarlierLinesProps {
  typed: string;
  quotes: readonly QuoteRecord[];
  onChosen: (line: EarlierLine) => void;
}

const textOf = ({ ad, fiyat }: EarlierLine) => (fiyat > 0 ? `${ad} · ${formatLira(fiyat)}` : ad);

/** Below the name of a new line: what was written before, with its unit and price. */
export function EarlierLines({ typed, quotes, onChosen }: EarlierLinesProps) {
  const { id } = useCurrentUser();
  const [lines, setLines] = useState<readonly EarlierLine[]>([]);
  useEffect(() => {
    let isCurrent = true;
    void readRecentLines(id).then((recent) => isCurrent && setLines(earlierLines(recent, quotes)));
    return () => {
      isCurrent = false;
    };
  }, [id, quotes]);
  const offered = offeredLines(lines, typed);
  return (
    <Suggestions
      label="Daha önce yazdıkların"
      texts={offered.map(textOf)}
      onChosen={(text) => onChosen(offered.find((line) => textOf(line) === text)!)}
    />
  );
}
