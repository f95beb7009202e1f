import { formatDecimalTr } from '#/kit/text/numbers';

/** "+2 adet", "−1,5 kg" */
export const signedQuantityText = (unit: string, difference: number) =>
  `${difference > 0 ? '+' : '−'}${formatDecimalTr(Math.abs(difference))} ${unit}`;
