import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, smallUnits } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type LabourLine, labourQuantityText } from '#/model/labourLine';
import type { LineItem } from '#/model/lineItem';

/** "2,5 kg × 1.200 ₺/kg · alış 900 ₺ · güncel fiyatı 1.300 ₺"; the unit is said where it can be divided. */
export function lineText(
  { miktar, birim, birimFiyat }: LineItem,
  shownCost = 0,
  remark: string | null = null,
): string {
  const unit = smallUnits.has(birim) ? `/${birim}` : '';
  const price = `${formatQuantityWithUnit(birim, miktar)} × ${formatLira(birimFiyat)}${unit}`;
  return joinNonBlankWithDot([price, shownCost > 0 ? `alış ${formatLira(shownCost)}` : '', remark ?? '']);
}

export function labourText(line: LabourLine, remark: string | null): string {
  const quantity = labourQuantityText(line);
  return joinNonBlankWithDot([quantity && `${quantity} × ${formatLira(line.birimFiyat)}`, remark ?? '']);
}
