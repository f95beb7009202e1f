import { formatDayTimeNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { movementPlaceLabel, type StockMovementRecord } from '#/model/stockMovement';
import { movementDescriptionText } from '#/stock/movements/statementSpreadsheetRows';

interface Row {
  card: Pick<StockCardRecord, 'birim'>;
  seesCosts: boolean;
  /** Some of it went into vehicles. */
  namesPlaces: boolean;
}

/** "3 Mart 14:30 · Ana depo · Ayşe · 120 ₺/adet" */
export function movementDetail(
  movement: StockMovementRecord,
  { card, seesCosts, namesPlaces }: Row,
  now: Date,
): string {
  const { tarih, yapan, birimMaliyet, birim } = movement;
  return joinNonBlankWithDot([
    formatDayTimeNearNow(tarih, now),
    namesPlaces ? movementPlaceLabel(movement) : '',
    movementDescriptionText(movement),
    yapan,
    seesCosts && birimMaliyet !== 0
      ? `${signOfCost(movement)}${formatLira(Math.abs(birimMaliyet))}/${birim || card.birim}`
      : '',
  ]);
}

function signOfCost({ tur, birimMaliyet }: StockMovementRecord): string {
  if (birimMaliyet < 0) return '−';
  return tur === 'maliyet' ? '+' : '';
}

/** "+12 adet"; for a corrected cost what it came to. */
export function movementAmount(
  { tur, miktar, tutar, birim }: StockMovementRecord,
  seesCosts: boolean,
): string {
  if (tur !== 'maliyet') return `${miktar > 0 ? '+' : '−'}${formatDecimalTr(Math.abs(miktar))} ${birim}`;
  return seesCosts ? `${tutar < 0 ? '−' : '+'}${formatLira(Math.abs(tutar))}` : 'miktar değişmedi';
}

export const movementLevel = ({ konum, sonra }: StockMovementRecord): string =>
  `${konum === 'arac' ? 'araçta' : 'kalan'} ${formatDecimalTr(sonra)}`;

/** "Ortalama maliyet 120 ₺/adet · son alış 130 ₺"; "" when nothing is known. */
export function cardCostText({
  ortalamaMaliyet,
  alisFiyati,
  birim,
}: Pick<StockCardRecord, 'ortalamaMaliyet' | 'alisFiyati' | 'birim'>): string {
  if (ortalamaMaliyet < 1)
    return alisFiyati > 0 ? `Maliyet: son alış ${formatLira(alisFiyati)}/${birim}` : '';
  const isOther = alisFiyati >= 1 && alisFiyati !== ortalamaMaliyet;
  return `Ortalama maliyet ${formatLira(ortalamaMaliyet)}/${birim}${isOther ? ` · son alış ${formatLira(alisFiyati)}` : ''}`;
}
