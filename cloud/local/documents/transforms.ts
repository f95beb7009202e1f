import { compareValues, equalValues, isNumber, numberOf } from '#cloud/local/documents/compareValues';
import { refuse } from '#cloud/local/documents/names';
import type { WireTransform, WireValue } from '#cloud/local/documents/types';
import { checkedValue, doubleContent } from '#cloud/local/documents/values';

/** What a field holds after a transform; `answer` is what the client is told of it. */
export function transformed(
  old: WireValue | undefined,
  transform: WireTransform,
  now: string,
  depth: number,
): { value: WireValue; answer: WireValue } {
  if (transform.setToServerValue === 'REQUEST_TIME') return told({ timestampValue: now });
  if (transform.increment) return told(sum(old, numberIn(transform.increment)));
  if (transform.minimum) return told(chosen(old, numberIn(transform.minimum), -1));
  if (transform.maximum) return told(chosen(old, numberIn(transform.maximum), 1));

  const stored = old && 'arrayValue' in old ? old.arrayValue.values! : [];
  const { appendMissingElements: added, removeAllFromArray: removed } = transform;
  if (!added && !removed) refuse('Unknown transform of a field.');
  const list = checkedValue({ arrayValue: added ?? removed }, depth) as {
    arrayValue: { values: WireValue[] };
  };
  const elements = list.arrayValue.values;
  const values = added ? [...stored] : stored.filter((one) => !holds(elements, one));
  if (added) for (const element of elements) if (!holds(values, element)) values.push(element);
  // The client works lists out itself.
  return { value: { arrayValue: { values } }, answer: { nullValue: null } };
}

const told = (value: WireValue) => ({ value, answer: value });

const holds = (values: WireValue[], wanted: WireValue) => values.some((value) => equalValues(value, wanted));

function numberIn(operand: unknown) {
  const value = checkedValue(operand);
  return isNumber(value) ? value : refuse('Only a number can be added or compared.');
}

const [lowest, highest] = [-(2n ** 63n), 2n ** 63n - 1n];

function sum(old: WireValue | undefined, operand: WireValue & ReturnType<typeof numberIn>): WireValue {
  if (!old || !isNumber(old)) return operand;
  if ('integerValue' in old && 'integerValue' in operand) {
    const exact = BigInt(old.integerValue) + BigInt(operand.integerValue);
    return { integerValue: String(exact < lowest ? lowest : exact > highest ? highest : exact) };
  }
  return { doubleValue: doubleContent(numberOf(old) + numberOf(operand)) };
}

function chosen(old: WireValue | undefined, operand: ReturnType<typeof numberIn>, sign: 1 | -1): WireValue {
  if (!old || !isNumber(old) || Number.isNaN(numberOf(operand))) return operand;
  if (Number.isNaN(numberOf(old))) return old;
  return compareValues(operand, old) * sign > 0 ? operand : old;
}
