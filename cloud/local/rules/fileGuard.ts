import { compileRules } from '#cloud/local/rules/compile';
import { type Documents, judge } from '#cloud/local/rules/guard';
import { authOf, Judgement, Reads } from '#cloud/local/rules/judgement';
import type { Method } from '#cloud/local/rules/parse';
import { PlainMap, Timestamp, type Value } from '#cloud/local/rules/values';
import type { SignedIn } from '#cloud/local/signedIn';

export interface FileFacts {
  size: number;
  contentType: string;
  /** The uploader's own entries ("customMetadata" on the phone). */
  metadata: { [key: string]: string };
}

/** Judges what a person asks of the stored files. `existing` is the file that stands at the path now. */
export interface FileGuard {
  read(path: string, by: SignedIn | undefined): void;
  write(path: string, by: SignedIn | undefined, file: FileFacts, existing: FileFacts | undefined): void;
  delete(path: string, by: SignedIn | undefined, existing: FileFacts | undefined): void;
  list(prefix: string, by: SignedIn | undefined): void;
}

/** Documents that the rules of the hosted storage may read for one file. */
const mostReads = 2;

/** Throws `RulesError` when the rules hold anything that isn't understood. */
export function openFileGuard(documents: Documents, rules: string): FileGuard {
  const blocks = compileRules('firebase.storage', rules, 'storage.rules');

  function ask(
    method: Method,
    path: string,
    by: SignedIn | undefined,
    existing?: FileFacts,
    coming?: FileFacts,
  ) {
    const visit = {
      auth: authOf(by),
      time: new Timestamp(Date.now() * 1000),
      reads: new Reads((path) => documents.get(path), mostReads),
      most: mostReads,
    };
    const segments = ['b', 'bucket', 'o', ...path.split('/').filter(Boolean)];
    const judgement = new Judgement(
      visit,
      method,
      segments,
      fileValue(path, existing),
      coming && fileValue(path, coming),
    );
    judge(judgement, blocks, `${method} ${path}`);
  }

  return {
    read: (path, by) => ask('get', path, by),
    write: (path, by, file, existing) => ask(existing ? 'update' : 'create', path, by, existing, file),
    delete: (path, by, existing) => ask('delete', path, by, existing),
    list: (prefix, by) => ask('list', prefix, by),
  };
}

function fileValue(path: string, file: FileFacts | undefined): Value {
  if (!file) return null;
  return new PlainMap({
    name: path,
    size: BigInt(file.size),
    contentType: file.contentType,
    metadata: new PlainMap(file.metadata),
  });
}
