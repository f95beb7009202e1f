import { formatDecimalTr, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { decimalOr, type PartValue, part, text, textOr, typedText, whole } from '#/model/record';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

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

/** What labour is called that has no lines of its own. */
export const labourRowLabel = (business: UserRecord) =>
  isSalesRepresentative(business) ? 'Montaj / hizmet' : 'İşçilik';

/** A single job needs no quantity. */
export function labourQuantityText({ birim, adet }: Pick<LabourLine, 'birim' | 'adet'>): string {
  const unit = birim.trim() || 'iş';
  return unit === 'iş' && adet === 1 ? '' : `${formatDecimalTr(adet)} ${unit}`;
}
