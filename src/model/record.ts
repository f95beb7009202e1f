import { clamp } from '#/kit/text/clamp';
import { type Fields, removed } from '#/model/writes';

/** What both database clients give for a stored date. */
export interface StoredDate {
  toDate(): Date;
}

/** A field of a stored document: how it is read, whatever stands there, and how it is written. */
export class Field<T> {
  constructor(
    /** Never fails. `document` serves the few fields that are judged by a neighbour. */
    readonly read: (stored: unknown, now: Date, document: Fields) => T,
    /** `undefined` leaves the key out. */
    readonly write: (value: T) => unknown = (value) => value,
  ) {}

  /** The key is absent while the value says nothing: "", 0, false, null, an empty list or map. */
  get leftOutWhenEmpty(): Field<T> {
    return new Field(this.read, (value) => {
      const stored = this.write(value);
      return saysNothing(stored) ? undefined : stored;
    });
  }
}

function saysNothing(value: unknown): boolean {
  if (value === '' || value === 0 || value === false || value == null) return true;
  if (Array.isArray(value)) return value.length === 0;
  return typeof value === 'object' && !(value instanceof Date) && Object.keys(value).length === 0;
}

export const isMap = (value: unknown): value is Fields =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  !(value instanceof Date) &&
  !isStoredDate(value);

export const isStoredDate = (value: unknown): value is StoredDate =>
  typeof (value as StoredDate | null | undefined)?.toDate === 'function';

const readNumber = (stored: unknown) =>
  typeof stored === 'number' && Number.isFinite(stored) ? stored : undefined;

export const text = new Field((stored) => (typeof stored === 'string' ? stored : ''));

/** Typed by a person: stored without the blanks around it. */
export const typedText = new Field(text.read, (value) => value.trim());

/** For units, which a line always has. */
export const textOr = (missing: string) =>
  new Field(
    (stored) => (typeof stored === 'string' && stored.trim()) || missing,
    (value) => value.trim() || missing,
  );

/** An id or word that may be missing; stored as null then, never as "". */
export const textOrNull = new Field<string | null>(
  (stored) => (typeof stored === 'string' && stored) || null,
  (value) => value || null,
);

export const truth = new Field((stored) => stored === true);

/** True unless stored as false. */
export const truthUnlessDenied = new Field((stored) => stored !== false);

/** A stored decimal is cut toward zero; `+ 0` turns -0 into 0. */
export const wholeOr = (missing: number) =>
  new Field((stored) => Math.trunc(readNumber(stored) ?? missing) + 0);
export const whole = wholeOr(0);

/** A number that may be missing; stored as null then. */
export const wholeOrNull = new Field<number | null>((stored) => {
  const number = readNumber(stored);
  return number === undefined ? null : Math.trunc(number) + 0;
});

export const decimalOrNull = new Field<number | null>((stored) => readNumber(stored) ?? null);
export const decimalOr = (missing: number) => new Field((stored) => readNumber(stored) ?? missing);
export const decimal = decimalOr(0);

/** What lies beyond a limit reads as the limit. */
export const within = (least: number, most: number, number: Field<number>) =>
  new Field((stored, now, document) => clamp(number.read(stored, now, document), least, most));

/** Only a timestamp of the database is a date; numbers and texts are none. */
export const date = new Field<Date | null>((stored) => (isStoredDate(stored) ? stored.toDate() : null));

/** For dates that every record has: the moment of reading stands in for a missing one. */
export const dateOrNow = new Field<Date>((stored, now) => (isStoredDate(stored) ? stored.toDate() : now));

/** One of the known stored words, else the default. */
export const oneOf = <const W extends string, D extends string = W>(known: readonly W[], missing: D) =>
  new Field<W | D>((stored) => (known.includes(stored as W) ? (stored as W) : missing));

/** Elements of another kind are skipped. */
export const texts = new Field<string[]>((stored) =>
  Array.isArray(stored) ? stored.filter((element) => typeof element === 'string') : [],
);

export const wordsOf = <const W extends string>(known: readonly W[]) =>
  new Field<W[]>((stored) =>
    Array.isArray(stored) ? stored.filter((element): element is W => known.includes(element as W)) : [],
  );

/** Parts by a key of theirs; entries that are no maps are skipped. */
export const partsByKey = <T>(element: Field<T>) => {
  const all = mapOf(element);
  return new Field<Record<string, T>>(
    (stored, now, document) =>
      all.read(
        isMap(stored) ? Object.fromEntries(Object.entries(stored).filter(([, entry]) => isMap(entry))) : {},
        now,
        document,
      ),
    all.write,
  );
};

interface AnyField {
  readonly read: (stored: unknown, now: Date, document: Fields) => unknown;
  readonly write: (value: never) => unknown;
}
export type Shape = Record<string, AnyField>;
type ValuesOf<S> = { -readonly [K in keyof S]: S[K] extends Field<infer T> ? T : never };

function readValues<S extends Shape>(shape: S, document: Fields, now: Date): ValuesOf<S> {
  const values: Fields = {};
  for (const key in shape) values[key] = shape[key]!.read(document[key], now, document);
  return values as ValuesOf<S>;
}

function writeValues<S extends Shape>(shape: S, values: ValuesOf<S>): Fields {
  const document: Fields = {};
  for (const key in shape) {
    const stored = shape[key]!.write(values[key] as never);
    if (stored !== undefined) document[key] = stored;
  }
  return document;
}

/** A map inside a document, with the same care as a record. */
class PartOf<S extends Shape> extends Field<ValuesOf<S>> {
  constructor(readonly shape: S) {
    super(
      (stored, now) => readValues(shape, isMap(stored) ? stored : {}, now),
      (values) => writeValues(shape, values),
    );
  }

  /** Null when no map is stored. */
  get orNull(): Field<ValuesOf<S> | null> {
    return new Field(
      (stored, now, document) => (isMap(stored) ? this.read(stored, now, document) : null),
      (values) => (values ? this.write(values) : null),
    );
  }
}
export const part = <S extends Shape>(shape: S) => new PartOf(shape);

/** Elements that are no maps are skipped. */
export const listOf = <T>(element: Field<T>) =>
  new Field<T[]>(
    (stored, now, document) =>
      Array.isArray(stored) ? stored.filter(isMap).map((entry) => element.read(entry, now, document)) : [],
    (values) => values.map(element.write),
  );

/** Keys such as uids, each with a value of one kind. */
export const mapOf = <T>(element: Field<T>) =>
  new Field<Record<string, T>>(
    (stored, now, document) =>
      isMap(stored)
        ? Object.fromEntries(
            Object.entries(stored).map(([key, entry]) => [key, element.read(entry, now, document)]),
          )
        : {},
    (values) => Object.fromEntries(Object.entries(values).map(([key, value]) => [key, element.write(value)])),
  );

/** A stored document, declared once: its type, its lenient reader and its writers. */
export class RecordKind<S extends Shape> {
  constructor(readonly shape: S) {}

  /**
   * Never fails: missing or wrong values read as their default. A new record begins with all of them,
   * `{ ...device.read(id, {}, now), marka }`; only what is stored is handed over, for a `Date` would read as none.
   */
  readonly read = (id: string, document: Fields, now: Date): { id: string } & ValuesOf<S> => {
    const record = readValues(this.shape, document, now) as { id: string } & ValuesOf<S>;
    record.id = id;
    return record;
  };

  /** For a `set`: empty keys that may be absent are left out. The id is the document's name, never a field. */
  whole(record: ValuesOf<S>): Fields {
    return writeValues(this.shape, record);
  }

  /** For a `merge` or an `update`: a key that became empty is removed. */
  changes<K extends keyof S & string>(record: Pick<ValuesOf<S>, K>, ...keys: K[]): Fields {
    return Object.fromEntries(
      keys.map((key) => {
        const stored = this.shape[key]!.write(record[key] as never);
        return [key, stored === undefined ? removed : stored];
      }),
    );
  }

  /**
   * For an `update` by an editor: what somebody changed and nothing else, so that he doesn't put back what others
   * have changed since he opened it. Keys that only make sense together are given as a group.
   */
  edited(before: ValuesOf<S>, after: ValuesOf<S>, ...groups: (keyof S & string)[][]): Fields {
    const isChanged = (key: string) => {
      const write = this.shape[key]!.write;
      return !isEqual(write(before[key] as never), write(after[key] as never));
    };
    const keys = Object.keys(this.shape).filter((key) =>
      (groups.find((group) => group.includes(key)) ?? [key]).some(isChanged),
    );
    return this.changes(after, ...keys);
  }
}

function isEqual(a: unknown, b: unknown): boolean {
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((one, i) => isEqual(one, b[i]));
  if (!isMap(a) || !isMap(b)) return a === b;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && isEqual(a[key], b[key]));
}

export const record = <S extends Shape>(shape: S) => new RecordKind(shape);

export type RecordOf<R> = R extends RecordKind<infer S> ? { id: string } & ValuesOf<S> : never;
export type PartValue<P> = P extends Field<infer T> ? T : never;
