import { date, type PartValue, part, text, truth, typedText } from '#/model/record';

/** Work that the final check sends back to the technician. */
export const missingItem = part({
  id: text,
  metin: typedText,
  kapandi: truth,
  kapanis: date,
  /** The photo that proves it, in the file store. */
  foto: text.leftOutWhenEmpty,
});
export type MissingItem = PartValue<typeof missingItem>;
