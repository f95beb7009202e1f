import { type RecordOf, record, text, texts, whole } from '#/model/record';

/** A trade, with what its technicians choose from. All businesses read the same ones. */
export const profession = record({
  ad: text,
  turler: texts,
  markalar: texts,
  /** Names the options, such as a capacity. */
  secenekEtiketi: text,
  secenekler: texts,
  islemler: texts,
  /** Months between maintenances of a new device; 0 is none. */
  bakimAy: whole,
  sira: whole,
});
export type ProfessionRecord = RecordOf<typeof profession>;
