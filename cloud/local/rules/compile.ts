import type { Judgement } from '#cloud/local/rules/judgement';
import { callMethod, functions, methodArguments, operators, typeTest } from '#cloud/local/rules/methods';
import {
  type Expression,
  type FunctionText,
  type MatchText,
  type Method,
  Parser,
  type PathPart,
} from '#cloud/local/rules/parse';
import { exhausted, failure, isMap, Path, PlainMap, type Value } from '#cloud/local/rules/values';

/** An expression made runnable. `frame` holds the arguments and `let` values of the running function. */
export type Code = (judgement: Judgement, frame: Value[]) => Value;

export interface Block {
  path: PathPart[];
  rules: { methods: Method[]; condition: Code }[];
  blocks: Block[];
}

/** Limits of the hosted cloud, so that it takes every file that we take. */
const limits = { bindings: 10, parameters: 7, callDepth: 20, nesting: 10, bytes: 256 * 1024 };

interface Compiled {
  parameters: number;
  callDepth: number;
  code: Code;
}
interface Scope {
  outer?: Scope;
  /** Names of the path, by their place in `judgement.captures`. */
  captures: string[];
  functions: Map<string, FunctionText | Compiled | 'being read'>;
}
interface Surroundings {
  scope: Scope;
  locals: string[];
  /** Depth of the deepest call seen so far. */
  calls: { depth: number };
}

const documentReaders = {
  'cloud.firestore': ['get', 'exists', 'getAfter', 'existsAfter'],
  'firebase.storage': ['firestore.get', 'firestore.exists'],
} as const;
export type Service = keyof typeof documentReaders;

const requestKeys = ['auth', 'method', 'path', 'resource', 'time'];

/** Reads a rules file and makes it runnable, or refuses it with file, line and word. */
export function compileRules(service: Service, text: string, file: string): Block[] {
  const parser: Parser = new Parser(text, file);
  if (Buffer.byteLength(text) > limits.bytes) parser.refuse('the file is larger than 256 KB');
  return parser.service(service).map((match) => compileBlock(match, undefined, 1));

  function compileBlock(match: MatchText, outer: Scope | undefined, nesting: number): Block {
    if (nesting > limits.nesting) parser.refuse('blocks are nested too deeply', match.at);
    const names = match.path.flatMap((part) => ('capture' in part ? part.capture : []));
    const scope: Scope = { outer, captures: [...(outer?.captures ?? []), ...names], functions: new Map() };
    const open = match.path.findIndex((part) => 'capture' in part && part.rest);
    if (open >= 0 && (open < match.path.length - 1 || match.matches.length)) {
      parser.refuse('nothing may follow a part that takes the rest of the path', match.at);
    }
    for (const text of match.functions) {
      if (scope.functions.has(text.name)) parser.refuse('this function exists already', text.at);
      scope.functions.set(text.name, text);
    }
    for (const text of match.functions) findFunction(scope, text.name, text.at);
    return {
      path: match.path,
      rules: match.allows.map(({ methods, condition }) => ({
        methods,
        condition: condition ? compile(condition, { scope, locals: [], calls: { depth: 0 } }) : () => true,
      })),
      blocks: match.matches.map((inner) => compileBlock(inner, scope, nesting + 1)),
    };
  }

  function findFunction(scope: Scope | undefined, name: string, at: number): Compiled | undefined {
    if (!scope) return undefined;
    const found = scope.functions.get(name);
    if (!found) return findFunction(scope.outer, name, at);
    if (found === 'being read') parser.refuse('a function may not call itself, nor in a circle', at);
    if ('code' in found) return found;
    scope.functions.set(name, 'being read');
    const compiled = compileFunction(found, scope);
    scope.functions.set(name, compiled);
    return compiled;
  }

  function compileFunction(text: FunctionText, scope: Scope): Compiled {
    if (text.parameters.length > limits.parameters)
      parser.refuse('a function takes at most 7 values', text.at);
    if (text.bindings.length > limits.bindings) parser.refuse('a function has at most 10 "let"', text.at);
    const surroundings: Surroundings = { scope, locals: [], calls: { depth: 0 } };
    const add = (name: string, at: number) => {
      if ([...surroundings.locals, ...scope.captures].includes(name)) parser.refuse('this name is taken', at);
      surroundings.locals.push(name);
    };
    for (const name of text.parameters) add(name, text.at);
    const bindings = text.bindings.map(({ name, value, at }) => {
      const code = compile(value, surroundings);
      add(name, at);
      return code;
    });
    const result = compile(text.result, surroundings);
    const callDepth = surroundings.calls.depth + 1;
    if (callDepth > limits.callDepth) parser.refuse('functions call each other too deeply', text.at);
    return {
      parameters: text.parameters.length,
      callDepth,
      code: (judgement, frame) => {
        for (const binding of bindings) frame.push(binding(judgement, frame));
        return result(judgement, frame);
      },
    };
  }

  /** Every step counts towards the limit of one judgement, so no rule grows past what the hosted cloud runs. */
  function compile(expression: Expression, surroundings: Surroundings): Code {
    const code = translate(expression, surroundings);
    return (judgement, frame) => {
      if (++judgement.steps > 1000) throw exhausted;
      return code(judgement, frame);
    };
  }

  function translate(expression: Expression, surroundings: Surroundings): Code {
    const inner = (part: Expression) => compile(part, surroundings);
    switch (expression.kind) {
      case 'literal': {
        const { value } = expression;
        return () => value;
      }
      case 'name':
        return variable(expression.name, expression.at, surroundings);
      case 'list': {
        const items = expression.items.map(inner);
        return (judgement, frame) => items.map((item) => item(judgement, frame));
      }
      case 'map': {
        const entries = expression.entries.map(({ key, value }) => [key, inner(value)] as const);
        return (judgement, frame) =>
          new PlainMap(Object.fromEntries(entries.map(([key, value]) => [key, value(judgement, frame)])));
      }
      case 'path': {
        const segments = expression.segments.map((part) => (typeof part === 'string' ? part : inner(part)));
        return (judgement, frame) =>
          new Path(
            segments
              .map((part) => (typeof part === 'string' ? part : segmentOf(part(judgement, frame))))
              .join('/'),
          );
      }
      case 'member': {
        const { of, name, at } = expression;
        if (of.kind === 'name' && of.name === 'request' && !requestKeys.includes(name)) {
          parser.refuse('requests are not known to have this', at);
        }
        const map = inner(of);
        return (judgement, frame) => readKey(map(judgement, frame), name);
      }
      case 'index': {
        const of = inner(expression.of);
        const index = inner(expression.index);
        return (judgement, frame) => {
          const list = of(judgement, frame);
          const key = index(judgement, frame);
          if (typeof key === 'string') return readKey(list, key);
          const item = Array.isArray(list) && typeof key === 'bigint' ? list[Number(key)] : undefined;
          if (item === undefined) throw failure;
          return item;
        };
      }
      case 'call':
        return call(expression.name, expression.args, expression.at, surroundings);
      case 'method':
        return method(expression, surroundings);
      case 'unary': {
        const of = inner(expression.of);
        if (expression.op === '!') return (judgement, frame) => !truth(of(judgement, frame));
        return (judgement, frame) => operators['-']!(0n, of(judgement, frame));
      }
      case 'is': {
        const test = typeTest(expression.type);
        if (!test) parser.refuse(`"${expression.type}" is no type`, expression.at);
        const of = inner(expression.of);
        return (judgement, frame) => test(of(judgement, frame));
      }
      case 'choice': {
        const [test, yes, no] = [inner(expression.test), inner(expression.yes), inner(expression.no)];
        return (judgement, frame) => (truth(test(judgement, frame)) ? yes : no)(judgement, frame);
      }
      case 'binary': {
        const [left, right] = [inner(expression.left), inner(expression.right)];
        if (expression.op === '||') return eitherSide(left, right, true);
        if (expression.op === '&&') return eitherSide(left, right, false);
        const operator = operators[expression.op]!;
        return (judgement, frame) => operator(left(judgement, frame), right(judgement, frame));
      }
    }
  }

  function variable(name: string, at: number, { scope, locals }: Surroundings): Code {
    const local = locals.indexOf(name);
    if (local >= 0) return (_, frame) => frame[local]!;
    const capture = scope.captures.lastIndexOf(name);
    if (capture >= 0) {
      return ({ captures }) => {
        const value = captures[capture];
        // A list asks for documents that aren't named, so their ids are not known.
        if (value === undefined) throw failure;
        return value;
      };
    }
    if (name === 'request') return ({ request }) => request;
    if (name === 'resource') return ({ resource }) => resource;
    return parser.refuse('this name is not known', at);
  }

  function call(name: string, args: Expression[], at: number, surroundings: Surroundings): Code {
    const values = args.map((argument) => compile(argument, surroundings));
    const expect = (count: number) => {
      if (args.length !== count) parser.refuse(`this takes ${count} values, not ${args.length}`, at);
    };
    const own = findFunction(surroundings.scope, name, at);
    if (own) {
      expect(own.parameters);
      surroundings.calls.depth = Math.max(surroundings.calls.depth, own.callDepth);
      return (judgement, frame) =>
        own.code(
          judgement,
          values.map((value) => value(judgement, frame)),
        );
    }
    if ((documentReaders[service] as readonly string[]).includes(name)) {
      expect(1);
      const [path] = values as [Code];
      const after = name.endsWith('After');
      const only = /exists/.test(name);
      return (judgement, frame) => {
        const found = judgement.document(path(judgement, frame), after);
        return only ? found !== null : found;
      };
    }
    const builtIn = Object.hasOwn(functions, name) ? functions[name] : undefined;
    if (!builtIn) return parser.refuse('this function is not known', at);
    expect(builtIn.takes);
    return (judgement, frame) => builtIn.call(...values.map((value) => value(judgement, frame)));
  }

  function method(expression: Expression & { kind: 'method' }, surroundings: Surroundings): Code {
    const { of, name, args, at } = expression;
    if (of.kind === 'name' && ['firestore', 'timestamp', 'duration'].includes(of.name)) {
      return call(`${of.name}.${name}`, args, at, surroundings);
    }
    const subject = compile(of, surroundings);
    if (name === 'matches' || name === 'replace') {
      const [pattern, text] = args.map((part) => {
        if (part.kind === 'literal' && typeof part.value === 'string') return part.value;
        return parser.refuse('patterns are written out in quotes', part.at);
      });
      const expected = name === 'matches' ? 1 : 2;
      if (args.length !== expected) parser.refuse(`this takes ${expected} values, not ${args.length}`, at);
      if (text && /[$\\]/.test(text)) parser.refuse('the new text can only be plain text', at);
      const expression =
        text === undefined ? patternOf(`^(?:${pattern})$`, 'u', at) : patternOf(pattern!, 'gu', at);
      return (judgement, frame) => {
        const self = subject(judgement, frame);
        if (typeof self !== 'string') throw failure;
        return text === undefined ? expression.test(self) : self.replaceAll(expression, text);
      };
    }
    const takes = methodArguments.get(name);
    if (takes === undefined)
      parser.refuse("the local server doesn't know this method yet (cloud/local/rules/methods.ts)", at);
    if (takes !== args.length) parser.refuse(`this takes ${takes} values, not ${args.length}`, at);
    const values = args.map((argument) => compile(argument, surroundings));
    return (judgement, frame) =>
      callMethod(
        subject(judgement, frame),
        name,
        values.map((value) => value(judgement, frame)),
      );
  }

  /** The hosted cloud matches with RE2: what that lacks, or reads in another way, is refused here. */
  function patternOf(pattern: string, flags: string, at: number): RegExp {
    if (/\(\?(?!:)|\\[^\W_dDwWnrt]|\\_/.test(pattern))
      parser.refuse('this pattern is not the same everywhere', at);
    try {
      return new RegExp(pattern, flags);
    } catch {
      return parser.refuse('this pattern is not valid', at);
    }
  }
}

function truth(value: Value): boolean {
  if (typeof value !== 'boolean') throw failure;
  return value;
}

/** `a || b` and `a && b`: a side that fails is forgiven when the other one decides alone. */
function eitherSide(left: Code, right: Code, decisive: boolean): Code {
  return (judgement, frame) => {
    let failed = false;
    try {
      if (truth(left(judgement, frame)) === decisive) return decisive;
    } catch (reason) {
      if (reason !== failure) throw reason;
      failed = true;
    }
    const value = truth(right(judgement, frame));
    if (failed && value !== decisive) throw failure;
    return value;
  };
}

function readKey(map: Value, key: string): Value {
  const value = isMap(map) ? map.read(key) : undefined;
  if (value === undefined) throw failure;
  return value;
}

function segmentOf(value: Value): string {
  if (value instanceof Path) return value.text;
  if (typeof value !== 'string' || value === '' || value.includes('/')) throw failure;
  return value;
}
