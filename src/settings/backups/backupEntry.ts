import { Field, isMap, listOf, mapOf, type PartValue, part, text, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

const isoDate = new Field<Date | null>((stored) => {
  const date = new Date(typeof stored === 'string' ? stored : Number.NaN);
  return Number.isNaN(date.getTime()) ? null : date;
});

/** One backup of an account, as the server lists it. */
const backupEntry = part({
  /** Where the server keeps it: ends in ".json.gz". */
  yol: text,
  /** Why it was made. */
  tur: text,
  /** Its day, for one whose time isn't known. */
  gun: text,
  zaman: isoDate,
  bayt: whole,
  /** Records by collection. */
  sayilar: mapOf(whole),
});
export type BackupEntry = PartValue<typeof backupEntry>;

export function backupsFromResult(answer: unknown): BackupEntry[] {
  const { yedekler }: Fields = isMap(answer) ? answer : {};
  return listOf(backupEntry).read(yedekler, new Date(0), {});
}
