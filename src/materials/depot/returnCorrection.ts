import { clamp } from '#/kit/text/clamp';
import { parseMoneyText } from '#/kit/text/money';
import { parseQuantityText } from '#/kit/text/numbers';
import { quantityOf } from '#/materials/depot/requestTexts';
import { leastQuantity, type MaterialLine } from '#/model/materialLine';

interface ReturnCorrection {
  /** What came; lines of which nothing came stay in the vehicle. */
  kept: MaterialLine[];
  /** Only when something else came than was sent. */
  note?: string;
}

/** An emptied field means that nothing came. Nobody returns more. */
export function returnCorrection(sent: readonly MaterialLine[], typed: readonly string[]): ReturnCorrection {
  const changes: string[] = [];
  const kept = sent.flatMap((line, index) => {
    const text = typed[index] ?? '';
    const counted = text.trim() === '' ? 0 : (parseQuantityText(text) ?? parseMoneyText(text) ?? line.miktar);
    const miktar = clamp(counted, 0, line.miktar);
    // The field shows three decimals.
    if (Math.abs(miktar - line.miktar) <= leastQuantity) return line.miktar > 0 ? [line] : [];
    const received = { ...line, miktar };
    changes.push(`${line.ad} ${quantityOf(line)} → ${miktar > 0 ? quantityOf(received) : 'gelmedi'}`);
    return miktar > 0 ? [received] : [];
  });
  return changes.length > 0 ? { kept, note: `Düzeltildi: ${changes.join('; ')}` } : { kept };
}
