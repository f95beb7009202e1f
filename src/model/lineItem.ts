import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { decimalOr, type PartValue, part, textOr, textOrNull, typedText, whole } from '#/model/record';

/** Goods on a quote, a sale or a job. */
export const lineItem = part({
  stokId: textOrNull,
  ad: typedText,
  miktar: decimalOr(1),
  birim: textOr('adet'),
  birimFiyat: whole,
  birimMaliyet: whole,
});
export type LineItem = PartValue<typeof lineItem>;

/** Every line is rounded to whole lira, then added: the sum on paper agrees with its lines. */
export const lineAmount = (line: Pick<LineItem, 'miktar' | 'birimFiyat'>) =>
  roundAwayFromZero(line.miktar * line.birimFiyat);

/** Without a discount that is larger than a job's labour: it is a line below 0, and nobody has bought it. */
export const goodsAmong = <L extends Pick<LineItem, 'miktar' | 'birimFiyat'>>(lines: readonly L[]) =>
  lines.filter((line) => lineAmount(line) >= 0);

export const linesTotal = (lines: readonly LineItem[]) => sumOf(lines, lineAmount);

export const linesCost = (lines: readonly LineItem[]) =>
  sumOf(lines, (line) => roundAwayFromZero(line.miktar * line.birimMaliyet));

export const lineUnitChoices = ['adet', 'metre', 'kg', 'litre', 'paket', 'takım'];
