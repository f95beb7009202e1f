import type { WireFields, WireValue } from '#cloud/local/documents/types';

/** The value at a field path, of the document's own fields only. */
export function fieldAt(fields: WireFields, path: string[]): WireValue | undefined {
  let value: WireValue | undefined;
  let map: WireFields | undefined = fields;
  for (const segment of path) {
    value = map && Object.hasOwn(map, segment) ? map[segment] : undefined;
    map = innerFields(value);
  }
  return value;
}

/** Sets the value at a field path, or takes it away. Only for a copy: kept documents never change. */
export function putField(fields: WireFields, path: string[], value: WireValue | undefined): void {
  let map = fields;
  for (const segment of path.slice(0, -1)) {
    let inner = Object.hasOwn(map, segment) ? innerFields(map[segment]) : undefined;
    if (!inner) {
      if (!value) return;
      inner = {};
      map[segment] = { mapValue: { fields: inner } };
    }
    map = inner;
  }
  const name = path.at(-1)!;
  if (value) map[name] = value;
  else delete map[name];
}

export function copyOfFields(fields: WireFields): WireFields {
  const copy: WireFields = {};
  for (const name in fields) {
    const inner = innerFields(fields[name]);
    copy[name] = inner ? { mapValue: { fields: copyOfFields(inner) } } : fields[name]!;
  }
  return copy;
}

const innerFields = (value: WireValue | undefined) =>
  value && 'mapValue' in value ? value.mapValue.fields : undefined;
