import type { StoredDocument } from '#cloud/local/documents/types';
import type { Block } from '#cloud/local/rules/compile';
import type { Method, PathPart } from '#cloud/local/rules/parse';
import {
  exhausted,
  failure,
  fromJson,
  Path,
  PlainMap,
  type RuleMap,
  StoredMap,
  type Timestamp,
  type Value,
} from '#cloud/local/rules/values';
import type { SignedIn } from '#cloud/local/signedIn';

export const documentsRoot = 'databases/(default)/documents/';

/** The documents that rules read for one request of a person; each is fetched and counted once. */
export class Reads {
  private readonly found = new Map<string, Value>();
  constructor(
    private readonly fetch: (path: string, after: boolean) => StoredDocument | undefined,
    private readonly most: number,
  ) {}

  /** What has been read: with other documents there the answers might be others. */
  get paths(): string[] {
    return [...this.found.keys()];
  }

  get(path: string, after: boolean): Value {
    const key = after ? `${path} after` : path;
    let document = this.found.get(key);
    if (document === undefined) {
      if (this.found.size >= this.most) throw exhausted;
      document = documentValue(this.fetch(path, after));
      this.found.set(key, document);
    }
    return document;
  }
}

/** What all questions of one request share. */
export interface Visit {
  auth: Value;
  time: Timestamp;
  reads: Reads;
  /** How many documents one question may read; `reads` holds the limit of all together. */
  most: number;
}

export function authOf(by: SignedIn | undefined): Value {
  return by ? new PlainMap({ uid: by.uid, token: fromJson(by.claims) }) : null;
}

/** One question to the rules: may this person do that with this document or file? */
export class Judgement {
  steps = 0;
  captures: (Value | undefined)[] = [];
  readonly request: RuleMap;
  private readonly asked = new Set<string>();

  constructor(
    private readonly visit: Visit,
    private readonly method: Method,
    /** `undefined` as the last segment: a list, whose documents have no names yet. */
    private readonly segments: (string | undefined)[],
    readonly resource: Value,
    coming?: Value,
  ) {
    this.request = new PlainMap({
      auth: visit.auth,
      method,
      path: new Path(segments.join('/')),
      time: visit.time,
      ...(coming === undefined ? {} : { resource: coming }),
    });
  }

  /** One rule that says yes is enough; a rule that fails says no. */
  allows(blocks: Block[], from = 0, captures: (Value | undefined)[] = []): boolean {
    return blocks.some((block) => {
      const found = match(block.path, this.segments, from);
      if (!found) return false;
      const known = [...captures, ...found.captures];
      if (found.end < this.segments.length) return this.allows(block.blocks, found.end, known);
      this.captures = known;
      return block.rules.some(({ methods, condition }) => {
        if (!methods.includes(this.method)) return false;
        try {
          return condition(this, []) === true;
        } catch (reason) {
          if (reason === failure) return false;
          throw reason;
        }
      });
    });
  }

  document(path: Value, after: boolean): Value {
    if (!(path instanceof Path) || !path.text.startsWith(documentsRoot)) throw failure;
    this.asked.add(after ? `${path.text} after` : path.text);
    if (this.asked.size > this.visit.most) throw exhausted;
    return this.visit.reads.get(path.text.slice(documentsRoot.length), after);
  }
}

export function documentValue(document: StoredDocument | undefined): Value {
  if (!document) return null;
  return new PlainMap({
    data: new StoredMap(document.fields),
    id: document.path.slice(document.path.lastIndexOf('/') + 1),
    __name__: new Path(documentsRoot + document.path),
  });
}

function match(path: PathPart[], segments: (string | undefined)[], from: number) {
  const captures: (Value | undefined)[] = [];
  let end = from;
  for (const part of path) {
    if ('literal' in part) {
      if (segments[end] !== part.literal) return undefined;
    } else if (part.rest) {
      const rest = segments.slice(end);
      captures.push(rest.includes(undefined) ? undefined : new Path(rest.join('/')));
      return { captures, end: segments.length };
    } else {
      if (end >= segments.length) return undefined;
      captures.push(segments[end]);
    }
    end++;
  }
  return { captures, end };
}
