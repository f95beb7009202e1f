import { type RecordOf, record, text, texts, whole } from '#/model/record';
import type { UserRecord } from '#/model/user';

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

/** The trades that a business works in, in the order of the catalogue. */
export const professionsOfBusiness = (
  professions: readonly ProfessionRecord[],
  { meslekler }: Pick<UserRecord, 'meslekler'>,
) => professions.filter((one) => meslekler.includes(one.id));

/** What a device's editor starts from when its trade is chosen, or taken away. */
export const deviceOfProfession = (chosen: ProfessionRecord | null) => ({
  tur: chosen?.turler[0] ?? '',
  marka: '',
  secenek: '',
  bakimAy: chosen?.bakimAy ?? 0,
});
