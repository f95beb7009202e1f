import type { WireFields, WireValue } from '#cloud/local/documents/types';

const ranks: { [kind: string]: number } = {
  nullValue: 0,
  booleanValue: 1,
  integerValue: 2,
  doubleValue: 2,
  timestampValue: 3,
  stringValue: 4,
  bytesValue: 5,
  referenceValue: 6,
  geoPointValue: 7,
  arrayValue: 8,
  mapValue: 9,
};

/** The place of a value's type in the order across types; whole and decimal numbers are one type. */
export function rankOf(value: WireValue): number {
  for (const kind in value) return ranks[kind]!;
  return 0;
}

export const equalValues = (a: WireValue, b: WireValue): boolean => compareValues(a, b) === 0;

/** The order of the hosted cloud, over all types. */
export function compareValues(a: WireValue, b: WireValue): number {
  const byType = rankOf(a) - rankOf(b);
  if (byType !== 0) return byType;
  if ('stringValue' in a && 'stringValue' in b) return compareTexts(a.stringValue, b.stringValue);
  if ('timestampValue' in a && 'timestampValue' in b) return compare(a.timestampValue, b.timestampValue);
  if ('booleanValue' in a && 'booleanValue' in b) return compare(a.booleanValue, b.booleanValue);
  if (isNumber(a) && isNumber(b)) return compareNumbers(a, b);
  if ('bytesValue' in a && 'bytesValue' in b) {
    return Buffer.compare(Buffer.from(a.bytesValue, 'base64'), Buffer.from(b.bytesValue, 'base64'));
  }
  if ('referenceValue' in a && 'referenceValue' in b) return comparePaths(a.referenceValue, b.referenceValue);
  if ('geoPointValue' in a && 'geoPointValue' in b) {
    const [left, right] = [a.geoPointValue, b.geoPointValue];
    return compare(left.latitude!, right.latitude!) || compare(left.longitude!, right.longitude!);
  }
  if ('arrayValue' in a && 'arrayValue' in b) return compareLists(a.arrayValue.values!, b.arrayValue.values!);
  if ('mapValue' in a && 'mapValue' in b) return compareMaps(a.mapValue.fields!, b.mapValue.fields!);
  return 0;
}

type NumberValue = Extract<WireValue, { integerValue: string } | { doubleValue: unknown }>;

export const isNumber = (value: WireValue): value is NumberValue =>
  'integerValue' in value || 'doubleValue' in value;

export const numberOf = (value: NumberValue): number =>
  Number('integerValue' in value ? value.integerValue : value.doubleValue);

function compareNumbers(a: NumberValue, b: NumberValue): number {
  const [left, right] = [numberOf(a), numberOf(b)];
  if (Number.isNaN(left) || Number.isNaN(right)) return compare(!Number.isNaN(left), !Number.isNaN(right));
  if (left !== right || Number.isSafeInteger(left)) return compare(left, right);
  // Beyond 2^53 different whole numbers become the same `number`.
  return compare(exact(a), exact(b));
}

const exact = (value: NumberValue) =>
  'integerValue' in value ? BigInt(value.integerValue) : numberOf(value);

function compareLists(a: WireValue[], b: WireValue[]): number {
  for (let i = 0; i < a.length && i < b.length; i++) {
    const difference = compareValues(a[i]!, b[i]!);
    if (difference !== 0) return difference;
  }
  return a.length - b.length;
}

function compareMaps(a: WireFields, b: WireFields): number {
  const [left, right] = [a, b].map((fields) => Object.keys(fields).sort(compareTexts)) as [
    string[],
    string[],
  ];
  for (let i = 0; i < left.length && i < right.length; i++) {
    const difference = compareTexts(left[i]!, right[i]!) || compareValues(a[left[i]!]!, b[right[i]!]!);
    if (difference !== 0) return difference;
  }
  return left.length - right.length;
}

/** In the order of UTF-8 bytes. JavaScript's own order puts "😀" before "ﬁ". */
export function compareTexts(a: string, b: string, weight = utf8Weight): number {
  if (a === b) return 0;
  const shorter = Math.min(a.length, b.length);
  for (let i = 0; i < shorter; i++) {
    const [left, right] = [a.charCodeAt(i), b.charCodeAt(i)];
    if (left !== right) return weight(left) - weight(right);
  }
  return a.length - b.length;
}

/** By segments: "a/b" comes before "a!/b". */
const comparePaths = (a: string, b: string): number => compareTexts(a, b, pathWeight);

const utf8Weight = (unit: number) => (unit >= 0xd800 && unit <= 0xdfff ? unit + 0x10000 : unit);
const pathWeight = (unit: number) => (unit === 0x2f ? -1 : utf8Weight(unit));

const compare = <T extends number | bigint | string | boolean>(a: T, b: T): number =>
  a < b ? -1 : a > b ? 1 : 0;
