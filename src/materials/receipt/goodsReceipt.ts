import { formatDecimalTr, formatQuantityAndUnit } from '#/kit/text/numbers';
import { typedQuantity } from '#/kit/text/typedQuantity';

/** What is expected of one product. */
export interface GoodsReceiptLine {
  ad: string;
  /** 0 when all of it has come already. */
  miktar: number;
  birim: string;
}

/** What was counted, line by line in the order of the expected goods. */
export interface GoodsReceipt {
  gelenler: { gelen: number; hasarli: number }[];
  not: string;
}

export interface TypedCount {
  sound: string;
  damaged: string;
}

export const initialCounts = (lines: readonly GoodsReceiptLine[]): TypedCount[] =>
  lines.map(({ miktar }) => ({ sound: miktar > 0 ? formatDecimalTr(miktar) : '', damaged: '' }));

/** An empty field means that nothing came. Null for what is no quantity. */
export function parseReceiptQuantity(typed: string): number | null {
  const quantity = typedQuantity(typed);
  return quantity === undefined || (quantity ?? 0) < 0 ? null : (quantity ?? 0);
}

/** Null while a field can't be read. */
export function goodsReceiptOf(counts: readonly TypedCount[], note: string): GoodsReceipt | null {
  const gelenler: GoodsReceipt['gelenler'] = [];
  for (const { sound, damaged } of counts) {
    const gelen = parseReceiptQuantity(sound);
    const hasarli = parseReceiptQuantity(damaged);
    if (gelen === null || hasarli === null) return null;
    gelenler.push({ gelen, hasarli });
  }
  return { gelenler, not: note.trim() };
}

/** More than twice what was expected is rather a slip of the finger than a generous wholesaler. */
export const overDeliveryLines = (lines: readonly GoodsReceiptLine[], { gelenler }: GoodsReceipt): string[] =>
  lines.flatMap(({ ad, miktar, birim }, index) => {
    const { gelen } = gelenler[index]!;
    if (gelen <= Math.max(miktar, 0) * 2) return [];
    const expected = formatQuantityAndUnit(miktar, birim);
    return [`${ad}: beklenen ${expected}, yazdığın ${formatQuantityAndUnit(gelen, birim)}`];
  });
