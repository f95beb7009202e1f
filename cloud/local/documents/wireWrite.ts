import { FieldChange, type Fields, type Write } from '#/model/writes';
import { putField } from '#cloud/local/documents/fields';
import { nameOfPath, writeFieldPath } from '#cloud/local/documents/names';
import { isPlainMap, toWire } from '#cloud/local/documents/plainValues';
import type { WireFields, WireTransform, WireWrite } from '#cloud/local/documents/types';

/** A write as the store takes it. `create` fails when the document exists. */
export function wireWrite(write: Write | { path: string; create: Fields }): WireWrite {
  const name = nameOfPath(write.path);
  if ('delete' in write) return { delete: name };
  if ('update' in write) return wireUpdate(name, write.update);
  if ('merge' in write) {
    const { values, leaves, marks } = parted(write.merge);
    const fieldPaths = [...leaves, ...marks.filter(isRemoval).map(({ path }) => path)].map(writeFieldPath);
    return {
      update: { name, fields: values },
      updateMask: { fieldPaths },
      updateTransforms: transformsOf(marks),
    };
  }
  const { values, marks } = parted('set' in write ? write.set : write.create);
  if (marks.some(isRemoval)) throw new TypeError('Only a merge or an update can remove a field.');
  const whole: WireWrite = { update: { name, fields: values }, updateTransforms: transformsOf(marks) };
  return 'create' in write ? { ...whole, currentDocument: { exists: false } } : whole;
}

/** Keys reach into maps ("ekip.uid"); a map as value replaces the stored one. */
function wireUpdate(name: string, update: Fields): WireWrite {
  const fields: WireFields = {};
  const fieldPaths: string[] = [];
  const allMarks: Mark[] = [];
  for (const [key, value] of Object.entries(update)) {
    const path = key.split('.');
    const last = path.at(-1)!;
    const { values, marks } = parted({ [last]: value }, path.slice(0, -1));
    if (marks.some((mark) => isRemoval(mark) && mark.path.length > path.length)) {
      throw new TypeError(`An update removes a field by its own key, not inside of ${key}.`);
    }
    allMarks.push(...marks);
    if (value instanceof FieldChange && value.kind !== 'removed') continue;
    fieldPaths.push(writeFieldPath(path));
    putField(fields, path, values[last]);
  }
  return {
    update: { name, fields },
    updateMask: { fieldPaths },
    updateTransforms: transformsOf(allMarks),
    currentDocument: { exists: true },
  };
}

/** A change that stands in the place of a value. */
interface Mark {
  path: string[];
  change: FieldChange;
}

const isRemoval = ({ change }: Mark) => change.kind === 'removed';

/** Parts values from marks. `leaves` are the paths of the values, down through all maps. */
function parted(
  fields: Fields,
  at: string[] = [],
): { values: WireFields; leaves: string[][]; marks: Mark[] } {
  const values: WireFields = {};
  const leaves: string[][] = [];
  const marks: Mark[] = [];
  for (const [name, value] of Object.entries(fields)) {
    const path = [...at, name];
    if (value instanceof FieldChange) {
      marks.push({ path, change: value });
    } else if (isPlainMap(value) && Object.keys(value).length > 0) {
      const inner = parted(value, path);
      leaves.push(...inner.leaves);
      marks.push(...inner.marks);
      if (Object.keys(inner.values).length > 0) values[name] = { mapValue: { fields: inner.values } };
    } else {
      leaves.push(path);
      values[name] = toWire(value);
    }
  }
  return { values, leaves, marks };
}

const transformsOf = (marks: Mark[]): WireTransform[] =>
  marks
    .filter((mark) => !isRemoval(mark))
    .map(({ path, change }) => transformOf(writeFieldPath(path), change));

function transformOf(fieldPath: string, { kind, value }: FieldChange): WireTransform {
  if (kind === 'serverTime') return { fieldPath, setToServerValue: 'REQUEST_TIME' };
  if (kind === 'plus') return { fieldPath, increment: toWire(value) };
  const values = (value as unknown[]).map(toWire);
  return kind === 'union'
    ? { fieldPath, appendMissingElements: { values } }
    : { fieldPath, removeAllFromArray: { values } };
}
