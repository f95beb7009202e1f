const decimalTr = new Intl.NumberFormat('tr-TR', { maximumFractionDigits: 3 });

/** `Math.round` takes -2.5 to -2; amounts and quantities go to -3. */
export function roundAwayFromZero(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0;
}

export const sumOf = <T>(all: readonly T[], amountOf: (one: T) => number): number =>
  all.reduce((total, one) => total + amountOf(one), 0);

export const roundToThousandths = (value: number) => roundAwayFromZero(value * 1000) / 1000;

/** 1234.5 is "1.234,5". */
export function formatNumberTr(value: number): string {
  const text = decimalTr.format(value);
  return text === '-0' ? '0' : text;
}

/** Whole quantities have no thousands point, broken ones do: "1250", but "1.250,5". */
export function formatQuantity(quantity: number): string {
  const rounded = roundToThousandths(quantity);
  return Number.isInteger(rounded) ? String(rounded) : formatNumberTr(rounded);
}

/** In what a part of a kilo, litre or metre is said and typed. */
export const smallUnits: ReadonlyMap<string, { unit: string; factor: number }> = new Map([
  ['kg', { unit: 'gr', factor: 1000 }],
  ['litre', { unit: 'ml', factor: 1000 }],
  ['metre', { unit: 'cm', factor: 100 }],
]);

/** Says 0.25 kg as "250 gr". */
export function formatQuantityWithUnit(unit: string, quantity: number): string {
  const small = smallUnits.get(unit);
  return small && quantity > 0 && quantity < 1
    ? `${formatQuantity(quantity * small.factor)} ${small.unit}`
    : `${formatQuantity(quantity)} ${unit}`;
}

/** Keeps the unit as it is, and the number alone when there is none. */
export function formatQuantityAndUnit(quantity: number, unit: string): string {
  return `${formatQuantity(quantity)} ${unit.trim()}`.trimEnd();
}

/** What an editable field starts with: never a thousands point, so that it reads back as typed. */
export function formatDecimalTr(value: number): string {
  return String(roundToThousandths(value)).replace('.', ',');
}

/** "%12,3"; the sign stands before the number: "%-3,3". */
export function formatPercentTr(value: number): string {
  const tenths = roundAwayFromZero(value * 10);
  return `%${String(tenths / 10).replace('.', ',')}`;
}

/**
 * For the few fields where people weigh and measure, and for rates: a point is a comma, "1.250" is 1,25. All other
 * quantities are read by `parseMoneyText`. Null when it is no number.
 */
export function parseQuantityText(typed: string): number | null {
  const text = typed.trim().replace(',', '.');
  return /^-?(\d+\.?\d*|\.\d+)$/.test(text) ? Number(text) : null;
}
