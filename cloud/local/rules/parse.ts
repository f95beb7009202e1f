/** What a rules file says, before it is made runnable. `at` is the place in the text, for messages. */
export type Expression = { at: number } & (
  | { kind: 'literal'; value: null | boolean | bigint | number | string }
  | { kind: 'name'; name: string }
  | { kind: 'list'; items: Expression[] }
  | { kind: 'map'; entries: { key: string; value: Expression }[] }
  | { kind: 'path'; segments: (string | Expression)[] }
  | { kind: 'member'; of: Expression; name: string }
  | { kind: 'index'; of: Expression; index: Expression }
  | { kind: 'call'; name: string; args: Expression[] }
  | { kind: 'method'; of: Expression; name: string; args: Expression[] }
  | { kind: 'unary'; op: '!' | '-'; of: Expression }
  | { kind: 'binary'; op: string; left: Expression; right: Expression }
  | { kind: 'is'; of: Expression; type: string }
  | { kind: 'choice'; test: Expression; yes: Expression; no: Expression }
);

export interface FunctionText {
  at: number;
  name: string;
  parameters: string[];
  bindings: { at: number; name: string; value: Expression }[];
  result: Expression;
}
export type PathPart = { literal: string } | { capture: string; rest: boolean };
export interface MatchText {
  at: number;
  path: PathPart[];
  functions: FunctionText[];
  matches: MatchText[];
  allows: { at: number; methods: Method[]; condition: Expression | undefined }[];
}

const simpleMethods = ['get', 'list', 'create', 'update', 'delete'] as const;
export type Method = (typeof simpleMethods)[number];
const methodGroups: { [word: string]: readonly Method[] } = {
  read: ['get', 'list'],
  write: ['create', 'update', 'delete'],
  ...Object.fromEntries(simpleMethods.map((method) => [method, [method]])),
};

/** A rules file that can't be taken: the server doesn't start with it. */
export class RulesError extends Error {}

const token =
  /(?:\s|\/\/[^\n]*|\/\*[\s\S]*?\*\/)*(?:(?<word>[A-Za-z_]\w*)|(?<number>\d+(?:\.\d+)?)|(?<text>'(?:[^'\\\n]|\\.)*'|"(?:[^"\\\n]|\\.)*")|(?<sign>&&|\|\||==|!=|<=|>=|[^\s]))?/y;

/** Operators from loosest to tightest. */
const levels = [
  ['||'],
  ['&&'],
  ['==', '!='],
  ['in', 'is'],
  ['<', '<=', '>', '>='],
  ['+', '-'],
  ['*', '/', '%'],
];
const escapes: { [letter: string]: string } = { n: '\n', r: '\r', t: '\t' };

export class Parser {
  private at = 0;
  private end = 0;
  private kind: 'word' | 'number' | 'text' | 'sign' | 'end' = 'end';
  private value = '';

  constructor(
    private readonly text: string,
    private readonly file: string,
  ) {
    this.advance(0);
  }

  /** `service cloud.firestore { … }`: the blocks inside. */
  service(name: string): MatchText[] {
    this.take('rules_version');
    this.take('=');
    if (this.word('text') !== '2') this.refuse('only rules version 2 is understood');
    this.take(';');
    this.take('service');
    for (const part of name.split(/(\.)/)) this.take(part);
    this.take('{');
    const matches: MatchText[] = [];
    while (!this.has('}')) matches.push(this.match());
    if (this.kind !== 'end') this.refuse('nothing may follow the service');
    return matches;
  }

  refuse(reason: string, at = this.at): never {
    const before = this.text.slice(0, at).split('\n');
    const word = /^(\w+|\S?)/.exec(this.text.slice(at))![0];
    throw new RulesError(
      `${this.file}:${before.length}:${before.at(-1)!.length + 1}: ${reason}, at "${word || 'end of file'}"`,
    );
  }

  private match(): MatchText {
    const at = this.at;
    this.take('match');
    const block: MatchText = { at, path: this.matchPath(), functions: [], matches: [], allows: [] };
    this.take('{');
    while (!this.has('}')) {
      if (this.value === 'match') block.matches.push(this.match());
      else if (this.value === 'function') block.functions.push(this.function());
      else if (this.value === 'allow') block.allows.push(this.allow());
      else this.refuse('expected match, function or allow');
    }
    return block;
  }

  private matchPath(): PathPart[] {
    const path: PathPart[] = [];
    while (this.value === '/') {
      const segment = /\/(?:([\w.-]+)|\{(\w+)(=\*\*)?\})/y;
      segment.lastIndex = this.at;
      const found = segment.exec(this.text);
      if (!found) this.refuse('this path segment is not understood');
      const [, literal, capture, rest] = found;
      path.push(literal ? { literal } : { capture: capture!, rest: Boolean(rest) });
      this.advance(segment.lastIndex);
    }
    if (!path.length) this.refuse('expected a path');
    return path;
  }

  private allow(): MatchText['allows'][number] {
    const at = this.at;
    this.take('allow');
    const methods: Method[] = [];
    do {
      const group = methodGroups[this.value];
      if (!group) this.refuse('unknown kind of request');
      methods.push(...group);
      this.advance();
    } while (this.has(','));
    let condition: Expression | undefined;
    if (this.has(':')) {
      this.take('if');
      condition = this.expression();
    }
    this.take(';');
    return { at, methods, condition };
  }

  private function(): FunctionText {
    const at = this.at;
    this.take('function');
    const name = this.word();
    const parameters: string[] = [];
    this.take('(');
    while (!this.has(')')) {
      if (parameters.length) this.take(',');
      parameters.push(this.word());
    }
    this.take('{');
    const bindings: FunctionText['bindings'] = [];
    while (this.value === 'let') {
      this.advance();
      const place = this.at;
      const variable = this.word();
      this.take('=');
      bindings.push({ at: place, name: variable, value: this.expression() });
      this.take(';');
    }
    this.take('return');
    const result = this.expression();
    this.take(';');
    this.take('}');
    return { at, name, parameters, bindings, result };
  }

  private expression(): Expression {
    const at = this.at;
    const test = this.operation(0);
    if (!this.has('?')) return test;
    const yes = this.expression();
    this.take(':');
    return { at, kind: 'choice', test, yes, no: this.expression() };
  }

  private operation(level: number): Expression {
    const signs = levels[level];
    if (!signs) return this.unary();
    let left = this.operation(level + 1);
    while (this.kind !== 'text' && signs.includes(this.value)) {
      const { at, value: op } = this;
      this.advance();
      left =
        op === 'is'
          ? { at, kind: 'is', of: left, type: this.word() }
          : { at, kind: 'binary', op, left, right: this.operation(level + 1) };
    }
    return left;
  }

  private unary(): Expression {
    const at = this.at;
    if (this.has('!')) return { at, kind: 'unary', op: '!', of: this.unary() };
    if (this.has('-')) return { at, kind: 'unary', op: '-', of: this.unary() };
    let value = this.primary();
    for (;;) {
      const place = this.at;
      if (this.has('[')) {
        value = { at: place, kind: 'index', of: value, index: this.expression() };
        this.take(']');
      } else if (this.has('.')) {
        const { at } = this;
        const name = this.word();
        value = this.has('(')
          ? { at, kind: 'method', of: value, name, args: this.list(')') }
          : { at, kind: 'member', of: value, name };
      } else return value;
    }
  }

  private primary(): Expression {
    const { at, kind, value } = this;
    if (kind === 'number') {
      this.advance();
      return { at, kind: 'literal', value: value.includes('.') ? Number(value) : BigInt(value) };
    }
    if (kind === 'text') {
      this.advance();
      return { at, kind: 'literal', value };
    }
    if (kind === 'word') {
      this.advance();
      if (value === 'true' || value === 'false') return { at, kind: 'literal', value: value === 'true' };
      if (value === 'null') return { at, kind: 'literal', value: null };
      return this.has('(')
        ? { at, kind: 'call', name: value, args: this.list(')') }
        : { at, kind: 'name', name: value };
    }
    if (value === '/') return this.path();
    if (this.has('(')) {
      const inner = this.expression();
      this.take(')');
      return inner;
    }
    if (this.has('[')) return { at, kind: 'list', items: this.list(']') };
    if (this.has('{')) {
      const entries: { key: string; value: Expression }[] = [];
      while (!this.has('}')) {
        if (entries.length) this.take(',');
        const key = this.word('text');
        this.take(':');
        entries.push({ key, value: this.expression() });
      }
      return { at, kind: 'map', entries };
    }
    this.refuse('expected a value');
  }

  private path(): Expression {
    const at = this.at;
    const segments: (string | Expression)[] = [];
    while (this.value === '/' && this.kind === 'sign') {
      const segment = /\/(?:(\$\()|([\w.-]+|\(\w+\)))/y;
      segment.lastIndex = this.at;
      const found = segment.exec(this.text);
      if (!found) this.refuse('this path segment is not understood');
      this.advance(segment.lastIndex);
      if (found[2]) segments.push(found[2]);
      else {
        segments.push(this.expression());
        this.take(')');
      }
    }
    return { at, kind: 'path', segments };
  }

  private list(end: string): Expression[] {
    const items: Expression[] = [];
    while (!this.has(end)) {
      if (items.length) this.take(',');
      items.push(this.expression());
    }
    return items;
  }

  private word(kind: 'word' | 'text' = 'word'): string {
    const word = this.value;
    if (this.kind !== kind) this.refuse(kind === 'word' ? 'expected a name' : 'expected a text in quotes');
    this.advance();
    return word;
  }

  /** Steps over the sign or word if it comes next. */
  private has(sign: string): boolean {
    const here = this.value === sign && this.kind !== 'text' && this.kind !== 'end';
    if (here) this.advance();
    return here;
  }

  private take(sign: string) {
    if (!this.has(sign)) this.refuse(`expected "${sign}"`);
  }

  private advance(from = this.end) {
    token.lastIndex = from;
    const { word, number, text, sign } = token.exec(this.text)!.groups!;
    const found = word ?? number ?? text ?? sign ?? '';
    this.end = token.lastIndex;
    this.at = this.end - found.length;
    this.kind = word ? 'word' : number ? 'number' : text ? 'text' : sign ? 'sign' : 'end';
    this.value = text
      ? text.slice(1, -1).replace(/\\(.)/g, (_, letter: string) => escapes[letter] ?? letter)
      : found;
  }
}
