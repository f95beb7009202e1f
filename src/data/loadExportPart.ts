import { within } from '#/data/cloudFailure';

/** One part of the accountant's workbook. A part that can't be read is named in `failures`; the rest goes on. */
export async function loadExportPart<T>(
  name: string,
  read: () => Promise<T[]>,
  failures: string[],
): Promise<T[]> {
  try {
    return await within(20, read());
  } catch (error) {
    console.error(`Müşavir dökümü: ${name} okunamadı: `, error);
    failures.push(name);
    return [];
  }
}
