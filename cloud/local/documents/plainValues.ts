import type { Fields } from '#/model/writes';
import type { Micros, WireFields, WireValue } from '#cloud/local/documents/types';
import { doubleContent, microsOfTime, timeOfMicros } from '#cloud/local/documents/values';

/** A stored time, to the microsecond. */
export class Timestamp {
  constructor(
    readonly seconds: number,
    readonly nanoseconds: number,
  ) {}

  static ofMicros(micros: Micros): Timestamp {
    const seconds = Math.floor(micros / 1_000_000);
    return new Timestamp(seconds, (micros - seconds * 1_000_000) * 1000);
  }
  toMillis(): number {
    return this.seconds * 1000 + Math.floor(this.nanoseconds / 1_000_000);
  }
  toDate(): Date {
    return new Date(this.toMillis());
  }
}

/** Places and references, which no function of ours looks into: they are only handed on. */
class Untouched {
  constructor(readonly value: WireValue) {}
}

const fieldsToWire = (fields: Fields): WireFields =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, toWire(value)]));

export const readableFields = (fields: WireFields): Fields =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, fromWire(value)]));

export function toWire(value: unknown): WireValue {
  switch (typeof value) {
    case 'string':
      return { stringValue: value };
    case 'boolean':
      return { booleanValue: value };
    case 'number':
      return Number.isSafeInteger(value) && !Object.is(value, -0)
        ? { integerValue: String(value) }
        : { doubleValue: doubleContent(value) };
  }
  if (value === null) return { nullValue: null };
  if (value instanceof Date) return { timestampValue: value.toISOString() };
  if (value instanceof Uint8Array) return { bytesValue: Buffer.from(value).toString('base64') };
  if (value instanceof Untouched) return value.value;
  if (Array.isArray(value)) return { arrayValue: { values: value.map(toWire) } };
  if (isTimestamp(value)) {
    return { timestampValue: timeOfMicros(value.seconds * 1_000_000 + Math.floor(value.nanoseconds / 1000)) };
  }
  if (isPlainMap(value)) return { mapValue: { fields: fieldsToWire(value) } };
  throw new TypeError(`This can't be stored: ${String(value)}`);
}

/** Of any client's make: the phone's, the hosted cloud's or ours. */
const isTimestamp = (value: unknown): value is Timestamp =>
  typeof value === 'object' &&
  value !== null &&
  'toDate' in value &&
  'seconds' in value &&
  'nanoseconds' in value;

export const isPlainMap = (value: unknown): value is Fields => {
  const kind = typeof value === 'object' && value !== null ? Object.getPrototypeOf(value) : undefined;
  return kind === Object.prototype || kind === null;
};

export function fromWire(value: WireValue): unknown {
  if ('stringValue' in value) return value.stringValue;
  if ('integerValue' in value) return Number(value.integerValue);
  if ('doubleValue' in value) return Number(value.doubleValue);
  if ('booleanValue' in value) return value.booleanValue;
  if ('nullValue' in value) return null;
  if ('timestampValue' in value) return Timestamp.ofMicros(microsOfTime(value.timestampValue));
  if ('bytesValue' in value) return Buffer.from(value.bytesValue, 'base64');
  if ('arrayValue' in value) return (value.arrayValue.values ?? []).map(fromWire);
  if ('mapValue' in value) return readableFields(value.mapValue.fields ?? {});
  return new Untouched(value);
}
