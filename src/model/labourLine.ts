import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { decimalOr, type PartValue, part, text, textOr, typedText, whole } from '#/model/record';

/** Labour on a quote of a business with a team. */
export const labourLine = part({
  /** The item of the labour price list; "" when typed by hand. */
  kalemId: text,
  ad: typedText,
  birim: textOr('iş'),
  adet: decimalOr(1),
  birimFiyat: whole,
});
export type LabourLine = PartValue<typeof labourLine>;

export const labourLineAmount = ({ adet, birimFiyat }: Pick<LabourLine, 'adet' | 'birimFiyat'>) =>
  roundAwayFromZero(adet * birimFiyat);

export const labourLinesTotal = (lines: readonly LabourLine[]) => sumOf(lines, labourLineAmount);
