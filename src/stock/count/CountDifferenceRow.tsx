import { useRights } from '#/account/appState';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { formatLira } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import type { countDifferences } from '#/model/stockCount';

type FoundDifference = ReturnType<typeof countDifferences>[number];

/** "+2 adet", "−1,5 kg" */
const signedQuantityText = (unit: string, difference: number) =>
  `${difference > 0 ? '+' : '−'}${formatDecimalTr(Math.abs(difference))} ${unit}`;

/** What should have been there, what was, and what that is worth. */
export function CountDifferenceRow({ line, difference }: FoundDifference) {
  const { seesCosts } = useRights();
  const { beklenen, sayilan, fark, tutar } = difference;
  return (
    <AlignedRows>
      <ListRow
        title={line.ad}
        detail={`Sistemde ${formatDecimalTr(beklenen)} ${line.birim} · sayılan ${formatDecimalTr(sayilan)} ${line.birim}`}
        trailing={
          <RowAmount
            color={fark < 0 ? 'var(--danger)' : 'var(--done)'}
            detail={tutar !== 0 && seesCosts && formatLira(Math.abs(tutar))}
          >
            {signedQuantityText(line.birim, fark)}
          </RowAmount>
        }
      />
    </AlignedRows>
  );
}
