import {
  contains,
  containsAll,
  Duration,
  equals,
  failure,
  isMap,
  isNumber,
  MapDiff,
  Opaque,
  Path,
  RuleSet,
  Timestamp,
  type Value,
} from '#cloud/local/rules/values';

type Method = (...args: Value[]) => Value;
type MethodsOf<Type> = { [name: string]: (self: Type, ...args: Value[]) => Value };

function itemsOf(value: Value | undefined): Value[] {
  if (Array.isArray(value)) return value;
  if (value instanceof RuleSet) return value.items;
  throw failure;
}
function textOf(value: Value | undefined): string {
  if (typeof value === 'string') return value;
  throw failure;
}
function numberOf(value: Value | undefined): number {
  if (value !== undefined && isNumber(value)) return Number(value);
  throw failure;
}
const wholeNumber = (value: number) => (Number.isFinite(value) ? BigInt(value) : fail());

const ofItems: MethodsOf<Value> = {
  size: (self) => BigInt(itemsOf(self).length),
  hasAll: (self, wanted) => containsAll(itemsOf(self), itemsOf(wanted)),
  hasAny: (self, wanted) => itemsOf(wanted).some((value) => contains(itemsOf(self), value)),
  hasOnly: (self, allowed) => containsAll(itemsOf(allowed), itemsOf(self)),
};
const ofLists: MethodsOf<Value[]> = {
  ...ofItems,
  concat: (self, other) => (Array.isArray(other) ? [...self, ...other] : fail()),
  removeAll: (self, other) => (Array.isArray(other) ? self.filter((item) => !contains(other, item)) : fail()),
  join: (self, separator) => self.map(textOf).join(textOf(separator)),
  toSet: (self) => new RuleSet(self),
};
const ofSets: MethodsOf<RuleSet> = {
  ...ofItems,
  union: (self, other) => new RuleSet([...self.items, ...setItems(other)]),
  intersection: (self, other) => new RuleSet(self.items.filter((item) => contains(setItems(other), item))),
  difference: (self, other) => new RuleSet(self.items.filter((item) => !contains(setItems(other), item))),
};
const ofTexts: MethodsOf<string> = {
  size: (self) => BigInt([...self].length),
  lower: (self) => self.toLowerCase(),
  upper: (self) => self.toUpperCase(),
  trim: (self) => self.trim(),
};
const ofTimes: MethodsOf<Timestamp> = {
  toMillis: ({ micros }) => wholeNumber(Math.floor(micros / 1000)),
  seconds: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCSeconds()),
  minutes: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCMinutes()),
  hours: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCHours()),
  day: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCDate()),
  month: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCMonth() + 1),
  year: ({ micros }) => wholeNumber(new Date(micros / 1000).getUTCFullYear()),
};
const ofDurations: MethodsOf<Duration> = {
  seconds: ({ micros }) => wholeNumber(Math.trunc(micros / 1e6)),
};
const ofDiffs: MethodsOf<MapDiff> = {
  addedKeys: (self) => new RuleSet(self.added()),
  removedKeys: (self) => new RuleSet(self.removed()),
  changedKeys: (self) => new RuleSet(self.changed()),
  unchangedKeys: (self) => new RuleSet(self.unchanged()),
  affectedKeys: (self) => new RuleSet([...self.added(), ...self.removed(), ...self.changed()]),
};
const ofMaps: MethodsOf<Value> = {
  keys: (self) => mapOf(self).keys(),
  values: (self) =>
    mapOf(self)
      .keys()
      .map((key) => mapOf(self).read(key)!),
  size: (self) => BigInt(mapOf(self).keys().length),
  diff: (self, other) => new MapDiff(mapOf(self), mapOf(other)),
  get: (self, key, otherwise) => {
    let value: Value | undefined = self;
    for (const step of Array.isArray(key) ? key : [key]) {
      value = mapOf(value).read(textOf(step));
      if (value === undefined) return otherwise!;
    }
    return value;
  },
};

function fail(): never {
  throw failure;
}
function setItems(value: Value | undefined): Value[] {
  return value instanceof RuleSet ? value.items : fail();
}
function mapOf(value: Value | undefined) {
  return value !== undefined && isMap(value) ? value : fail();
}

/** How many arguments each method takes. `matches` isn't here: its pattern is made ready beforehand. */
export const methodArguments: ReadonlyMap<string, number> = new Map(
  [ofLists, ofSets, ofTexts, ofTimes, ofDurations, ofDiffs, ofMaps].flatMap((methods) =>
    Object.entries(methods).map(([name, method]) => [name, name === 'get' ? 2 : method.length - 1] as const),
  ),
);

export function callMethod(self: Value, name: string, args: Value[]): Value {
  const method = (methodsOf(self) as { [name: string]: Method | undefined })[name];
  return method ? method(self, ...args) : fail();
}

function methodsOf(self: Value): unknown {
  if (typeof self === 'string') return ofTexts;
  if (Array.isArray(self)) return ofLists;
  if (self instanceof RuleSet) return ofSets;
  if (self instanceof MapDiff) return ofDiffs;
  if (self instanceof Timestamp) return ofTimes;
  if (self instanceof Duration) return ofDurations;
  return isMap(self) ? ofMaps : {};
}

const units: { [unit: string]: number } = { w: 6048e8, d: 864e8, h: 36e8, m: 6e7, s: 1e6, ms: 1e3 };

/** Functions of the language itself; those that read documents are the evaluator's. */
export const functions: { [name: string]: { takes: number; call: Method } } = {
  int: {
    takes: 1,
    call: (value) => {
      if (typeof value === 'string') return /^-?\d+$/.test(value) ? BigInt(value) : fail();
      return wholeNumber(Math.trunc(numberOf(value)));
    },
  },
  float: {
    takes: 1,
    call: (value) => {
      if (typeof value === 'string') return /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : fail();
      return numberOf(value);
    },
  },
  string: {
    takes: 1,
    call: (value) => (typeof value === 'object' && value !== null ? fail() : String(value)),
  },
  'timestamp.value': { takes: 1, call: (millis) => new Timestamp(numberOf(millis) * 1000) },
  'timestamp.date': {
    takes: 3,
    call: (year, month, day) =>
      new Timestamp(Date.UTC(numberOf(year), numberOf(month) - 1, numberOf(day)) * 1000),
  },
  'duration.value': {
    takes: 2,
    call: (amount, unit) => new Duration(numberOf(amount) * (units[textOf(unit)] ?? fail())),
  },
};

const types: { [type: string]: (value: Value) => boolean } = {
  bool: (value) => typeof value === 'boolean',
  int: (value) => typeof value === 'bigint',
  float: (value) => typeof value === 'number',
  number: isNumber,
  string: (value) => typeof value === 'string',
  list: Array.isArray,
  set: (value) => value instanceof RuleSet,
  map: isMap,
  timestamp: (value) => value instanceof Timestamp,
  duration: (value) => value instanceof Duration,
  path: (value) => value instanceof Path,
  bytes: (value) => value instanceof Opaque && value.type === 'bytes',
  latlng: (value) => value instanceof Opaque && value.type === 'latlng',
};
export const typeTest = (name: string) => (Object.hasOwn(types, name) ? types[name] : undefined);

type Operator = (left: Value, right: Value) => Value;

function compare(test: (difference: number) => boolean): Operator {
  return (left, right) => {
    if (isNumber(left) && isNumber(right))
      return test(left < right ? -1 : left > right ? 1 : equals(left, right) ? 0 : Number.NaN);
    if (typeof left === 'string' && typeof right === 'string') {
      return test(Buffer.compare(Buffer.from(left), Buffer.from(right)));
    }
    if (left instanceof Timestamp && right instanceof Timestamp) return test(left.micros - right.micros);
    if (left instanceof Duration && right instanceof Duration) return test(left.micros - right.micros);
    return fail();
  };
}

const largest = 2n ** 63n;

/** Whole numbers stay whole, and a sum that leaves 64 bits fails. */
function calculate(
  whole: (a: bigint, b: bigint) => bigint,
  decimal: (a: number, b: number) => number,
): Operator {
  return (left, right) => {
    if (typeof left === 'bigint' && typeof right === 'bigint') {
      const result = whole(left, right);
      return result >= -largest && result < largest ? result : fail();
    }
    return decimal(numberOf(left), numberOf(right));
  };
}
const addNumbers = calculate(
  (a, b) => a + b,
  (a, b) => a + b,
);
const subtractNumbers = calculate(
  (a, b) => a - b,
  (a, b) => a - b,
);

export const operators: { [sign: string]: Operator } = {
  '==': equals,
  '!=': (left, right) => !equals(left, right),
  '<': compare((difference) => difference < 0),
  '<=': compare((difference) => difference <= 0),
  '>': compare((difference) => difference > 0),
  '>=': compare((difference) => difference >= 0),
  '+': (left, right) => {
    if (typeof left === 'string' && typeof right === 'string') return left + right;
    if (right instanceof Duration) {
      if (left instanceof Timestamp) return new Timestamp(left.micros + right.micros);
      if (left instanceof Duration) return new Duration(left.micros + right.micros);
    }
    return addNumbers(left, right);
  },
  '-': (left, right) => {
    if (left instanceof Timestamp) {
      if (right instanceof Timestamp) return new Duration(left.micros - right.micros);
      if (right instanceof Duration) return new Timestamp(left.micros - right.micros);
    }
    if (left instanceof Duration && right instanceof Duration)
      return new Duration(left.micros - right.micros);
    return subtractNumbers(left, right);
  },
  '*': calculate(
    (a, b) => a * b,
    (a, b) => a * b,
  ),
  '/': calculate(
    (a, b) => (b ? a / b : fail()),
    (a, b) => a / b,
  ),
  '%': calculate(
    (a, b) => (b ? a % b : fail()),
    (a, b) => a % b,
  ),
  in: (left, right) => {
    if (isMap(right)) return right.read(textOf(left)) !== undefined;
    return contains(itemsOf(right), left);
  },
};
