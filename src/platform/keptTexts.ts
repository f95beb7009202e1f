import { keptTextFolder } from '#/platform/files';
import { isPhone } from '#/platform/isPhone';
import { readPreference, removePreference, writePreference } from '#/platform/preferences';

/*
 * Texts that hold work of which nobody else knows yet. A browser puts its preferences on the disk up to a minute later,
 * and one that dies before takes that minute along: there each text is a file, under the key that it had as a preference.
 */

/** "" when there is none. Fails when that can't be told now. */
export const readKeptText = (key: string): Promise<string> =>
  inTurn(async () => {
    if (isPhone()) return readPreference(key, '');
    const bytes = await keptTextFolder.read(key);
    if (bytes) return new TextDecoder().decode(bytes);
    if ((await keptTextFolder.list()).includes(key)) throw new Error(`File not readable: ${key}`);
    return readPreference(key, '');
  });

/** Completes when a browser that dies would still have it, unless that one is full. */
export const writeKeptText = (key: string, text: string): Promise<void> =>
  inTurn(async () => {
    if (isPhone()) return writePreference(key, text);
    try {
      await writeFile(key, text);
    } catch {
      // A full browser still takes preferences. The file would stand before it with an older text.
      await writePreference(key, text);
      return keptTextFolder.delete(key);
    }
    await leavePreference(key);
  });

export const removeKeptText = (key: string): Promise<void> =>
  inTurn(async () => {
    if (isPhone()) return removePreference(key);
    await leavePreference(key);
    // A preference goes from the disk as late as it comes there: until then an empty file stands before it.
    if (leftPreferences.has(key)) await writeFile(key, '');
    else await keptTextFolder.delete(key);
  });

const writeFile = (key: string, text: string) =>
  keptTextFolder.writeAtomic(key, new TextEncoder().encode(text));

const leftPreferences = new Set<string>();

/** Of a version that had no files for these texts. */
async function leavePreference(key: string): Promise<void> {
  if (!(await readPreference(key, ''))) return;
  leftPreferences.add(key);
  await removePreference(key);
}

let line: Promise<unknown> = Promise.resolve();

/** One after the other, so that the last one holds. */
function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const done = line.then(work);
  line = done.catch(() => {});
  return done;
}
