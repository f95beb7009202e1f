import { formatDecimalTr, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import type { LabourLine } from '#/model/labourLine';
import type { LabourPriceItem } from '#/model/labourList';

/** Work with what the technician gets for it. */
export interface EarningChoice {
  ad: string;
  tutar: number;
}

/** From the labour list; businesses that never made one have a tariff of their own. */
export function earningChoices(
  tariff: readonly EarningChoice[],
  earnings: Readonly<Record<string, number>>,
  prices: readonly LabourPriceItem[],
): EarningChoice[] {
  if (prices.length === 0) return [...tariff];
  return prices
    .map(({ id, ad }) => ({ ad: ad.trim(), tutar: earnings[id] ?? 0 }))
    .filter(({ ad, tutar }) => ad !== '' && tutar >= 1);
}

/** What the work on a quote comes to for the technician: "Montaj × 2, Söküm". Undefined when it names none. */
export function quoteEarningSuggestion(
  lines: readonly LabourLine[],
  earnings: Readonly<Record<string, number>>,
): EarningChoice | undefined {
  const paid = lines.flatMap(({ kalemId, ad, adet }) => {
    const each = earnings[kalemId] ?? 0;
    if (each < 1 || adet <= 0) return [];
    const name = ad.trim();
    return [
      {
        text: adet === 1 ? name : `${name} × ${formatDecimalTr(adet)}`,
        tutar: roundAwayFromZero(adet * each),
      },
    ];
  });
  const tutar = sumOf(paid, (line) => line.tutar);
  return tutar < 1 ? undefined : { ad: paid.map(({ text }) => text).join(', '), tutar };
}

/** The work is named only when the amount is what it earns. */
export const earningLabelFor = (
  chosen: string,
  amount: number,
  choices: readonly (EarningChoice | undefined)[],
): string => (choices.some((one) => one?.ad === chosen && one.tutar === amount) ? chosen : '');
