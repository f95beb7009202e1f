import type { CommitResult, StoredDocument } from '#cloud/local/documents/types';
import { timeOfMicros } from '#cloud/local/documents/values';

/** `root` stands before each path: "projects/…/databases/(default)/documents". */
export function documentOf(root: string, { path, fields, createTime, updateTime }: StoredDocument) {
  return {
    name: `${root}/${path}`,
    fields,
    createTime: timeOfMicros(createTime),
    updateTime: timeOfMicros(updateTime),
  };
}

export function commitAnswer({ time, results }: CommitResult) {
  return {
    writeResults: results.map(({ updateTime, transformResults }) => ({
      updateTime: timeOfMicros(updateTime),
      ...(transformResults && { transformResults }),
    })),
    commitTime: timeOfMicros(time),
  };
}
