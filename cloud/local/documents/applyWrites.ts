import { isDeepStrictEqual } from 'node:util';
import { copyOfFields, fieldAt, putField } from '#cloud/local/documents/fields';
import {
  checkDocumentPath,
  checkFieldName,
  parseFieldPath,
  pathOfName,
  refuse,
} from '#cloud/local/documents/names';
import { transformed } from '#cloud/local/documents/transforms';
import type {
  Change,
  Micros,
  StoredDocument,
  WireFields,
  WireValue,
  WireWrite,
  WriteResult,
} from '#cloud/local/documents/types';
import { checkedFields, checkedTime, sizeOfFields, timeOfMicros } from '#cloud/local/documents/values';
import { limits } from '#cloud/local/limits';
import { PreconditionFailure } from '#cloud/local/status';

/** The moment that a commit's server times show. The phone's dates have no smaller unit than milliseconds. */
export const requestTime = (time: Micros): Micros => time - (time % 1000);

/** Works out what a batch changes, without keeping anything. Later writes see what earlier ones did. */
export function applyWrites(
  writes: WireWrite[],
  read: (path: string) => StoredDocument | undefined,
  time: Micros,
): { changes: Change[]; results: WriteResult[] } {
  const now = timeOfMicros(requestTime(time));
  const touched = new Map<string, { before: StoredDocument | undefined; fields: WireFields | undefined }>();
  const written = writes.map((write) => {
    const path = checkDocumentPath(
      pathOfName(write?.update ? write.update.name : (write?.delete ?? write?.verify)),
    );
    const before = touched.has(path) ? touched.get(path)!.before : read(path);
    const fields = touched.has(path) ? touched.get(path)!.fields : before?.fields;
    checkPrecondition(write, path, fields && (fields === before?.fields ? before.updateTime : time));
    if (write.verify) return { path, answers: [] };
    const { after, answers } = write.update
      ? updated(write, fields, now, touched.has(path))
      : { after: undefined, answers: [] };
    touched.set(path, { before, fields: after });
    return { path, answers };
  });

  const changes: Change[] = [];
  for (const [path, { before, fields }] of touched) {
    // A write that changes nothing is no change: triggers that write what already stands there come to rest.
    if (isDeepStrictEqual(before?.fields, fields)) continue;
    if (fields) checkSize(path, fields);
    const after = fields && { path, fields, createTime: before?.createTime ?? time, updateTime: time };
    changes.push({ path, before, after });
  }
  const changed = new Set(changes.map(({ path }) => path));
  const results = written.map(({ path, answers }) => ({
    updateTime: changed.has(path) ? time : ((touched.get(path)?.before ?? read(path))?.updateTime ?? time),
    ...(answers.length > 0 && { transformResults: answers }),
  }));
  return { changes, results };
}

function checkPrecondition(
  { currentDocument: wanted }: WireWrite,
  path: string,
  updateTime: Micros | undefined,
) {
  if (wanted?.exists === true && updateTime === undefined) {
    throw new PreconditionFailure('NOT_FOUND', 'No document to update', path);
  }
  if (wanted?.exists === false && updateTime !== undefined) {
    throw new PreconditionFailure('ALREADY_EXISTS', 'Document already exists', path);
  }
  if (wanted?.updateTime === undefined) return;
  if (updateTime === undefined || checkedTime(wanted.updateTime) !== timeOfMicros(updateTime)) {
    throw new PreconditionFailure('FAILED_PRECONDITION', 'The document has changed meanwhile', path);
  }
}

/** `isFresh`: the batch itself has made the old fields, and nobody else holds them. */
function updated(write: WireWrite, old: WireFields = {}, now: string, isFresh: boolean) {
  const given = checkedFields(write.update!.fields);
  const after = write.updateMask ? (isFresh ? old : copyOfFields(old)) : given;
  for (const text of listOf(write.updateMask?.fieldPaths)) {
    const path = checkedPath(text);
    putField(after, path, fieldAt(given, path));
  }
  const answers: WireValue[] = [];
  for (const transform of listOf(write.updateTransforms)) {
    const path = checkedPath(transform?.fieldPath);
    const { value, answer } = transformed(fieldAt(after, path), transform, now, path.length - 1);
    putField(after, path, value);
    answers.push(answer);
  }
  return { after, answers };
}

function listOf<T>(list: T[] | undefined): T[] {
  return list === undefined || Array.isArray(list) ? (list ?? []) : refuse('A list was expected.');
}

function checkedPath(text: unknown): string[] {
  const path = parseFieldPath(text);
  if (path.length > limits.documentLevels + 1)
    refuse(`A document may be ${limits.documentLevels} levels deep.`);
  path.forEach(checkFieldName);
  return path;
}

function checkSize(path: string, fields: WireFields) {
  const size = sizeOfFields(fields) + Buffer.byteLength(path) + 48;
  if (size > limits.document) refuse(`The document ${path} would be larger than 1 MiB: ${size} bytes.`);
}
