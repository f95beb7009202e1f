import { compareValues, equalValues, isNumber, numberOf, rankOf } from '#cloud/local/documents/compareValues';
import type { Excerpt, Narrowing } from '#cloud/local/documents/excerpts';
import { fieldAt } from '#cloud/local/documents/fields';
import { parseFieldPath, pathOfName, refuse } from '#cloud/local/documents/names';
import type { FieldFilter, Filter, UnaryFilter, WireValue } from '#cloud/local/documents/types';
import { checkedValue } from '#cloud/local/documents/values';
import { limits } from '#cloud/local/limits';

export type ValueOf = (document: Excerpt) => WireValue | undefined;

/** Reads the field that a query names; "__name__" is the document's own path. */
export function fieldReader(fieldPath: string): ValueOf {
  if (fieldPath === '__name__') return ({ path }) => ({ referenceValue: path });
  const path = parseFieldPath(fieldPath);
  return ({ fields }) => fieldAt(fields, path);
}

/** A value of the query, made comparable with what `fieldReader` reads. */
export function queryValue(fieldPath: string, given: unknown): WireValue {
  const value = checkedValue(given);
  if (fieldPath !== '__name__') return value;
  if ('referenceValue' in value) return { referenceValue: pathOfName(value.referenceValue) };
  if (!('arrayValue' in value)) refuse('A document is compared by its name.');
  return { arrayValue: { values: value.arrayValue.values!.map((one) => queryValue(fieldPath, one)) } };
}

export type Condition = FieldFilter | UnaryFilter;

/** Every single condition of a filter, however it is nested. */
export function conditionsOf(filter: Filter | undefined, level = 0): Condition[] {
  if (level > limits.filterLevels) refuse('The filter is nested too deeply.');
  if (!filter) return [];
  if ('compositeFilter' in filter) {
    return filter.compositeFilter.filters.flatMap((part) => conditionsOf(part, level + 1));
  }
  return ['fieldFilter' in filter ? filter.fieldFilter : filter.unaryFilter];
}

/** Equality and lists leave the order free; all others order the result by their field. */
export const isInequality = ({ op }: Condition): boolean => /^(LESS|GREATER|NOT_|IS_NOT_)/.test(op);

/** What certainly holds for each document of the result, as far as the database file understands it. */
export function narrowingsOf(filter: Filter | undefined): Narrowing[] {
  if (!filter || 'unaryFilter' in filter) return [];
  if ('compositeFilter' in filter) {
    const { op, filters } = filter.compositeFilter;
    return op === 'AND' ? filters.flatMap(narrowingsOf) : [];
  }
  const { field, op, value } = filter.fieldFilter;
  if (field.fieldPath === '__name__') return [];
  const wanted = checkedValue(value);
  const narrowing = (comparison: Narrowing['comparison'], values = [wanted]) => [
    { field: field.fieldPath, comparison, values },
  ];
  if (op === 'EQUAL' || op === 'IN') {
    const values = op === 'IN' ? elementsOf(wanted) : [wanted];
    // The same number can be written in two ways.
    const isExact = values.every((one) => 'stringValue' in one || 'timestampValue' in one);
    return isExact ? narrowing('in', values) : [];
  }
  if ('timestampValue' in wanted && op.startsWith('GREATER_')) return narrowing('>=');
  if ('timestampValue' in wanted && op.startsWith('LESS_')) return narrowing('<=');
  // Of all jobs, few have more than 0 left to pay.
  return ['GREATER_THAN', 'LESS_THAN', 'NOT_EQUAL'].includes(op) ? narrowing('not in') : [];
}

export function predicateOf(filter: Filter): (document: Excerpt) => boolean {
  if (filter && 'compositeFilter' in filter) {
    const { op, filters } = filter.compositeFilter;
    if (!Array.isArray(filters) || filters.length === 0) refuse('A composite filter needs filters.');
    const parts = filters.map(predicateOf);
    if (op === 'AND') return (document) => parts.every((part) => part(document));
    if (op === 'OR') return (document) => parts.some((part) => part(document));
    return refuse(`Unknown operator: ${op}`);
  }
  const condition = filter && ('fieldFilter' in filter ? filter.fieldFilter : filter.unaryFilter);
  const fieldPath = condition?.field?.fieldPath ?? refuse('A filter needs a field.');
  const read = fieldReader(fieldPath);
  const test =
    'value' in condition
      ? testOf(condition.op, queryValue(fieldPath, condition.value))
      : unaryTest(condition.op);
  return (document) => {
    const value = read(document);
    return value !== undefined && test(value);
  };
}

type Test = (stored: WireValue) => boolean;

const isNull: Test = (stored) => 'nullValue' in stored;
const isNoNumber: Test = (stored) => isNumber(stored) && Number.isNaN(numberOf(stored));

function unaryTest(op: UnaryFilter['op']): Test {
  switch (op) {
    case 'IS_NULL':
      return isNull;
    case 'IS_NAN':
      return isNoNumber;
    case 'IS_NOT_NULL':
      return (stored) => !isNull(stored);
    case 'IS_NOT_NAN':
      return (stored) => !isNull(stored) && !isNoNumber(stored);
    default:
      return refuse(`Unknown operator: ${op}`);
  }
}

function testOf(op: FieldFilter['op'], wanted: WireValue): Test {
  const compared = (fits: (difference: number) => boolean): Test => {
    const rank = rankOf(wanted);
    return (stored) => rankOf(stored) === rank && fits(compareValues(stored, wanted));
  };
  switch (op) {
    case 'EQUAL':
      return compared((difference) => difference === 0);
    case 'NOT_EQUAL':
      return (stored) => !isNull(stored) && !equalValues(stored, wanted);
    case 'LESS_THAN':
      return compared((difference) => difference < 0);
    case 'LESS_THAN_OR_EQUAL':
      return compared((difference) => difference <= 0);
    case 'GREATER_THAN':
      return compared((difference) => difference > 0);
    case 'GREATER_THAN_OR_EQUAL':
      return compared((difference) => difference >= 0);
    case 'ARRAY_CONTAINS':
      return (stored) => elementsOf(stored).some((element) => equalValues(element, wanted));
    case 'IN': {
      const values = listOf(wanted, limits.valuesOfIn);
      return (stored) => values.some((value) => equalValues(stored, value));
    }
    case 'ARRAY_CONTAINS_ANY': {
      const values = listOf(wanted, limits.valuesOfIn);
      return (stored) =>
        elementsOf(stored).some((element) => values.some((value) => equalValues(element, value)));
    }
    case 'NOT_IN': {
      const values = listOf(wanted, limits.valuesOfNotIn);
      if (values.some(isNull)) return () => false;
      return (stored) => !isNull(stored) && !values.some((value) => equalValues(stored, value));
    }
    default:
      return refuse(`Unknown operator: ${op}`);
  }
}

const elementsOf = (stored: WireValue) => ('arrayValue' in stored ? stored.arrayValue.values! : []);

/** The hosted cloud takes no longer lists, so ours refuses them as well. */
function listOf(wanted: WireValue, most: number): WireValue[] {
  const values = elementsOf(wanted);
  if (values.length === 0 || values.length > most) refuse(`This filter takes a list of 1 to ${most} values.`);
  return values;
}
