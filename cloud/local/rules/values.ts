import type { Micros, WireFields, WireValue } from '#cloud/local/documents/types';
import { checkedTime, microsOfTime } from '#cloud/local/documents/values';

/** A value in a rule: whole numbers are `bigint`, decimals `number`; the two compare as numbers. */
export type Value =
  | null
  | boolean
  | bigint
  | number
  | string
  | Value[]
  | Timestamp
  | Duration
  | Path
  | Opaque
  | RuleSet
  | RuleMap
  | MapDiff;

/** Thrown when a rule can't be worked out: a missing field, a wrong type. `||` and `&&` may still save it. */
export const failure = { reason: 'a rule could not be worked out' };
/** Thrown when a request passes one of the language's limits: nothing saves it. */
export const exhausted = { reason: 'the rules need too many steps or documents' };

export class Timestamp {
  constructor(readonly micros: Micros) {}
}
export class Duration {
  constructor(readonly micros: Micros) {}
}
export class Path {
  /** Without the slash in front: "databases/(default)/documents/users/abc". */
  constructor(readonly text: string) {}
}
/** Bytes and places on the map: they can be stored, compared and asked for their type. */
export class Opaque {
  constructor(
    readonly type: 'bytes' | 'latlng',
    readonly text: string,
  ) {}
}
export class RuleSet {
  readonly items: Value[] = [];
  constructor(items: Value[]) {
    for (const item of items) if (!contains(this.items, item)) this.items.push(item);
  }
}

export interface RuleMap {
  readonly isMap: true;
  /** `undefined` when the map lacks the key. */
  read(key: string): Value | undefined;
  keys(): string[];
}

export class PlainMap implements RuleMap {
  readonly isMap = true;
  constructor(private readonly entries: { [key: string]: Value }) {}
  read(key: string) {
    return Object.hasOwn(this.entries, key) ? this.entries[key] : undefined;
  }
  keys() {
    return Object.keys(this.entries);
  }
}

/** A stored map. Fields are translated when a rule asks for them: most never are. */
export class StoredMap implements RuleMap {
  readonly isMap = true;
  private readonly known = new Map<string, Value>();
  constructor(private readonly fields: WireFields) {}
  read(key: string) {
    let value = this.known.get(key);
    if (value === undefined && Object.hasOwn(this.fields, key)) {
      value = fromWire(this.fields[key]!);
      this.known.set(key, value);
    }
    return value;
  }
  keys() {
    return Object.keys(this.fields);
  }
}

/** The document of a list that isn't read yet: only what the query fixes is known. */
export class FixedFields implements RuleMap {
  readonly isMap = true;
  constructor(private readonly fixed: ReadonlyMap<string, WireValue>) {}
  read(key: string) {
    const value = this.fixed.get(key);
    if (!value) throw failure;
    return fromWire(value);
  }
  keys(): never {
    throw failure;
  }
}

/** What `diff` finds between two maps. */
export class MapDiff {
  constructor(
    private readonly now: RuleMap,
    private readonly before: RuleMap,
  ) {}
  added() {
    return this.now.keys().filter((key) => this.before.read(key) === undefined);
  }
  removed() {
    return this.before.keys().filter((key) => this.now.read(key) === undefined);
  }
  changed() {
    return this.now.keys().filter((key) => this.isKept(key) === false);
  }
  unchanged() {
    return this.now.keys().filter((key) => this.isKept(key) === true);
  }
  private isKept(key: string) {
    const before = this.before.read(key);
    return before === undefined ? undefined : equals(this.now.read(key)!, before);
  }
}

export function isMap(value: Value): value is RuleMap {
  return typeof value === 'object' && value !== null && 'isMap' in value;
}

export function fromWire(value: WireValue): Value {
  if ('stringValue' in value) return value.stringValue;
  if ('integerValue' in value) return BigInt(value.integerValue);
  if ('booleanValue' in value) return value.booleanValue;
  if ('nullValue' in value) return null;
  if ('timestampValue' in value) return new Timestamp(microsOfTime(checkedTime(value.timestampValue)));
  if ('doubleValue' in value) return Number(value.doubleValue);
  if ('mapValue' in value) return new StoredMap(value.mapValue.fields ?? {});
  if ('arrayValue' in value) return (value.arrayValue.values ?? []).map(fromWire);
  if ('referenceValue' in value) return new Path(value.referenceValue.replace(/^projects\/[^/]*\//, ''));
  if ('bytesValue' in value) return new Opaque('bytes', value.bytesValue);
  const { latitude = 0, longitude = 0 } = value.geoPointValue;
  return new Opaque('latlng', `${latitude} ${longitude}`);
}

/** The claims of a sign-in, as `request.auth.token` shows them. */
export function fromJson(value: unknown): Value {
  if (Array.isArray(value)) return value.map(fromJson);
  if (typeof value === 'number') return Number.isSafeInteger(value) ? BigInt(value) : value;
  if (typeof value === 'string' || typeof value === 'boolean') return value;
  if (typeof value !== 'object' || value === null) return null;
  return new PlainMap(Object.fromEntries(Object.entries(value).map(([key, item]) => [key, fromJson(item)])));
}

export function equals(a: Value, b: Value): boolean {
  if (a === b) return true;
  if (isNumber(a) && isNumber(b)) return Number(a) === Number(b);
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (Array.isArray(a)) {
    return Array.isArray(b) && a.length === b.length && a.every((item, index) => equals(item, b[index]!));
  }
  if (isMap(a)) {
    if (!isMap(b)) return false;
    const keys = a.keys();
    return (
      keys.length === b.keys().length &&
      keys.every((key) => {
        const other = b.read(key);
        return other !== undefined && equals(a.read(key)!, other);
      })
    );
  }
  if (a instanceof Timestamp) return b instanceof Timestamp && a.micros === b.micros;
  if (a instanceof Duration) return b instanceof Duration && a.micros === b.micros;
  if (a instanceof Path) return b instanceof Path && a.text === b.text;
  if (a instanceof Opaque) return b instanceof Opaque && a.type === b.type && a.text === b.text;
  if (a instanceof RuleSet) {
    return b instanceof RuleSet && a.items.length === b.items.length && containsAll(a.items, b.items);
  }
  return false;
}

export function isNumber(value: Value): value is bigint | number {
  return typeof value === 'bigint' || typeof value === 'number';
}

export function contains(items: Value[], value: Value): boolean {
  return items.includes(value) || (typeof value !== 'string' && items.some((item) => equals(item, value)));
}

export function containsAll(items: Value[], wanted: Value[]): boolean {
  return wanted.every((value) => contains(items, value));
}
