import { Preferences } from '@capacitor/preferences';

type Value = string | number | boolean | string[];

/** Reads what the phone keeps under a key; what is missing, or of another kind, reads as `missing`. */
export async function readPreference(key: string, missing: string): Promise<string>;
export async function readPreference(key: string, missing: number): Promise<number>;
export async function readPreference(key: string, missing: boolean): Promise<boolean>;
export async function readPreference(key: string, missing: string[]): Promise<string[]>;
export async function readPreference(key: string, missing: Value): Promise<Value> {
  const { value: stored } = await Preferences.get({ key });
  if (stored === null) return missing;
  if (typeof missing === 'string') return stored;
  const value = parsed(stored);
  if (Array.isArray(missing)) return isTextList(value) ? value : missing;
  return typeof value === typeof missing ? (value as Value) : missing;
}

/** The whole number under a key, or null. */
export async function readStoredInt(key: string): Promise<number | null> {
  const value = await readPreference(key, Number.NaN);
  return Number.isInteger(value) ? value : null;
}

/**
 * Fails when the phone has no room left: await it where that matters. A browser that dies forgets the last minute: work
 * that nobody else knows of yet belongs into `keptTexts.ts`.
 */
export const writePreference = (key: string, value: Value): Promise<void> =>
  Preferences.set({ key, value: typeof value === 'string' ? value : JSON.stringify(value) });

export const removePreference = (key: string): Promise<void> => Preferences.remove({ key });

/** The keys that begin with this. */
export const preferenceKeys = async (beginning: string): Promise<string[]> =>
  (await Preferences.keys()).keys.filter((key) => key.startsWith(beginning));

/** Undefined for what is no JSON. */
export function parsed(stored: string, revive?: (key: string, value: unknown) => unknown): unknown {
  try {
    return JSON.parse(stored, revive);
  } catch {
    return undefined;
  }
}

export const isTextList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((element) => typeof element === 'string');
