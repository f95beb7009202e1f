import { decimalOr, oneOf, type PartValue, part, text, textOrNull, truth, typedText } from '#/model/record';

/** Material on its way between depot, vehicle and job; it has no price. */
export const materialLine = part({
  ad: typedText,
  miktar: decimalOr(1),
  birim: text,
  stokId: textOrNull.leftOutWhenEmpty,
  /** The depot has laid it out. */
  hazir: truth.leftOutWhenEmpty,
  /** Where used material was taken from. */
  kaynak: oneOf(['depo', 'arac'], '').leftOutWhenEmpty,
});
export type MaterialLine = PartValue<typeof materialLine>;
