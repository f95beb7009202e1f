import type { Write } from '#/model/writes';
import type { Cloud } from '#cloud/functions/cloud';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

const window = 10 * 60_000;

/**
 * Counts what strangers do, and refuses what goes beyond `most` within ten minutes.
 * The book is cleared every night.
 */
export async function countAttempt(
  subject: string,
  most: number,
  read: Reader,
  { now }: Pick<Cloud, 'now'>,
): Promise<Write> {
  const path = `denemeler/${encodeURIComponent(subject)}`;
  const earlier = (await read.document(path))?.anlar;
  const recent = Array.isArray(earlier) ? earlier.filter((time) => time > now.getTime() - window) : [];
  if (recent.length >= most) throw refusals.tooOften();
  return { path, set: { anlar: [...recent, now.getTime()], son: now } };
}
