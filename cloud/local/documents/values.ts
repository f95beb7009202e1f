import { isMap } from '#/model/record';
import { checkFieldName, pathOfName, refuse } from '#cloud/local/documents/names';
import type { Micros, WireFields, WireValue } from '#cloud/local/documents/types';
import { limits } from '#cloud/local/limits';

/**
 * A copy in the one form that is kept: lists and maps always with their content, times in microseconds.
 * Whatever is no value is refused.
 */
export function checkedFields(fields: unknown, depth = 0): WireFields {
  if (fields === undefined) return {};
  if (!isMap(fields)) refuse('The fields of a document must be a map.');
  const checked: WireFields = {};
  for (const name of Object.keys(fields)) {
    checkFieldName(name);
    checked[name] = checkedValue(fields[name], depth);
  }
  return checked;
}

/** `depth` counts the maps and lists around the value. */
export function checkedValue(value: unknown, depth = 0): WireValue {
  const kinds = isMap(value) ? Object.keys(value) : [];
  if (kinds.length !== 1) refuse('A value must have exactly one type.');
  const kind = kinds[0]!;
  const content = (value as { [kind: string]: unknown })[kind];
  switch (kind) {
    case 'nullValue':
      return { nullValue: null };
    case 'booleanValue':
      return typeof content === 'boolean' ? { booleanValue: content } : wrong(kind);
    case 'integerValue':
      return { integerValue: checkedInteger(content) };
    case 'doubleValue':
      return { doubleValue: checkedDouble(content) };
    case 'timestampValue':
      return { timestampValue: checkedTime(content) };
    case 'stringValue':
      return typeof content === 'string' ? { stringValue: content } : wrong(kind);
    case 'bytesValue':
      return typeof content === 'string'
        ? { bytesValue: Buffer.from(content, 'base64').toString('base64') }
        : wrong(kind);
    case 'referenceValue':
      pathOfName(content);
      return { referenceValue: content as string };
    case 'geoPointValue':
      return { geoPointValue: checkedPoint(content) };
    case 'arrayValue':
      return { arrayValue: { values: checkedList(content, depth + 1) } };
    case 'mapValue':
      return { mapValue: { fields: checkedMap(content, depth + 1) } };
    default:
      return refuse(`Unknown type of value: ${kind.slice(0, 100)}`);
  }
}

const wrong = (kind: string): never => refuse(`Not a possible ${kind}.`);

function checkedInteger(content: unknown): string {
  if (!/^-?\d{1,19}$/.test(String(content))) wrong('integerValue');
  const number = BigInt(String(content));
  return BigInt.asIntN(64, number) === number ? String(number) : wrong('integerValue');
}

function checkedDouble(content: unknown): number | 'NaN' | 'Infinity' | '-Infinity' | '-0' {
  if (content === 'NaN' || content === 'Infinity' || content === '-Infinity' || content === '-0')
    return content;
  if (typeof content !== 'number') return wrong('doubleValue');
  return doubleContent(content);
}

/** JSON has no words for these numbers. */
export function doubleContent(number: number): number | 'NaN' | 'Infinity' | '-Infinity' | '-0' {
  if (Number.isFinite(number)) return Object.is(number, -0) ? '-0' : number;
  return String(number) as 'NaN' | 'Infinity' | '-Infinity';
}

function checkedPoint(content: unknown): { latitude: number; longitude: number } {
  const { latitude = 0, longitude = 0 } = isMap(content) ? content : wrong('geoPointValue');
  const possible = Math.abs(Number(latitude)) <= 90 && Math.abs(Number(longitude)) <= 180;
  return possible ? { latitude: Number(latitude), longitude: Number(longitude) } : wrong('geoPointValue');
}

function checkedList(content: unknown, depth: number): WireValue[] {
  if (depth > limits.documentLevels) refuse(`A document may be ${limits.documentLevels} levels deep.`);
  const values = isMap(content) ? (content.values ?? []) : undefined;
  if (!Array.isArray(values)) return wrong('arrayValue');
  return values.map((value) =>
    isMap(value) && 'arrayValue' in value
      ? refuse('A list can not hold a list directly.')
      : checkedValue(value, depth),
  );
}

function checkedMap(content: unknown, depth: number): WireFields {
  if (depth > limits.documentLevels) refuse(`A document may be ${limits.documentLevels} levels deep.`);
  return isMap(content) ? checkedFields(content.fields, depth) : wrong('mapValue');
}

const timeForm = /^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d)(?:\.(\d{1,9}))?(Z|[+-]\d\d:\d\d)$/;

/** Always 27 characters in UTC, so that times compare as texts. */
export function checkedTime(content: unknown): string {
  const [, second, fraction = '', zone] = timeForm.exec(String(content)) ?? wrong('timestampValue');
  const millis = Date.parse(`${second}${zone}`);
  const whole = Number.isNaN(millis) ? '' : new Date(millis).toISOString();
  if (whole.length !== 24 || whole.startsWith('0000')) wrong('timestampValue');
  return `${whole.slice(0, 19)}.${fraction.padEnd(6, '0').slice(0, 6)}Z`;
}

export function timeOfMicros(micros: Micros): string {
  const millis = Math.floor(micros / 1000);
  return `${new Date(millis).toISOString().slice(0, 23)}${String(micros - millis * 1000).padStart(3, '0')}Z`;
}

export const microsOfTime = (time: string): Micros =>
  Date.parse(`${time.slice(0, 23)}Z`) * 1000 + Number(time.slice(23, 26));

/** What a document counts against the limit of 1 MiB. */
export const sizeOfFields = (fields: WireFields): number =>
  Object.entries(fields).reduce((sum, [name, value]) => sum + Buffer.byteLength(name) + 1 + sizeOf(value), 0);

function sizeOf(value: WireValue): number {
  if ('stringValue' in value) return Buffer.byteLength(value.stringValue) + 1;
  if ('nullValue' in value || 'booleanValue' in value) return 1;
  if ('bytesValue' in value) return Buffer.byteLength(value.bytesValue, 'base64');
  if ('referenceValue' in value) return Buffer.byteLength(value.referenceValue) + 16;
  if ('geoPointValue' in value) return 16;
  if ('arrayValue' in value)
    return (value.arrayValue.values ?? []).reduce((sum, one) => sum + sizeOf(one), 0);
  if ('mapValue' in value) return sizeOfFields(value.mapValue.fields ?? {});
  return 8;
}
