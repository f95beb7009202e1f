import { describe, expect, test } from 'vitest';
import type { StoredDocument, WireFields } from '#cloud/local/documents/types';
import { openGuard } from '#cloud/local/rules/guard';

const stored: WireFields = {
  ad: { stringValue: 'Ayşe' },
  adet: { integerValue: '3' },
  oran: { doubleValue: 3 },
  bos: { nullValue: null },
  gun: { timestampValue: '2020-12-30T08:15:00.250Z' },
  liste: { arrayValue: { values: [{ stringValue: 'a' }, { stringValue: 'b' }] } },
  ekip: { mapValue: { fields: { u1: { mapValue: { fields: { ad: { stringValue: 'Usta' } } } } } } },
};
const document = (path: string): StoredDocument => ({ path, fields: stored, createTime: 1, updateTime: 1 });
const documents = { get: (path: string) => (path.includes('yok') ? undefined : document(path)) };

const rules = (condition: string, functions = '') => `
rules_version = '2';
service cloud.firestore {
  match /databases/{database}/documents {
    ${functions}
    match /kayit/{id} { allow get: if ${condition}; }
  }
}`;

/** "yes", "no" or "fails": whether the condition and its opposite let a reader through. */
function outcome(condition: string, functions?: string) {
  const passes = (text: string) => {
    try {
      openGuard(documents, rules(text, functions)).read('kayit/k1', undefined);
      return true;
    } catch (error) {
      if ((error as { status?: string }).status !== 'PERMISSION_DENIED') throw error;
      return false;
    }
  };
  if (passes(condition)) return 'yes';
  return passes(`!(${condition})`) ? 'no' : 'fails';
}

describe('conditions', () => {
  test.each([
    // precedence and numbers
    ['1 + 2 * 3 == 7 && 7 / 2 == 3 && 7.0 / 2 == 3.5 && -7 % 4 == -3', 'yes'],
    [
      'resource.data.adet == resource.data.oran && resource.data.adet is int && resource.data.oran is float',
      'yes',
    ],
    ['9223372036854775807 + 1 > 0', 'fails'],
    ['1 < "2"', 'fails'],
    ['1 == "1"', 'no'],
    // a side that fails is forgiven when the other one decides
    ['resource.data.yok == 1 || true', 'yes'],
    ['true || resource.data.yok == 1', 'yes'],
    ['resource.data.yok == 1 || false', 'fails'],
    ['resource.data.yok == 1 && false', 'no'],
    ['resource.data.yok == 1 && true', 'fails'],
    ['resource.data.ad || true', 'yes'],
    ['resource.data.ad ? true : true', 'fails'],
    // maps, lists, sets
    ['resource.data.get("yok", 5) == 5 && resource.data.get(["ekip", "u1", "ad"], "") == "Usta"', 'yes'],
    ['resource.data.get(["ekip", "u2", "ad"], "yok") == "yok" && !("u2" in resource.data.ekip)', 'yes'],
    ['resource.data["ad"] == "Ayşe" && resource.data.liste[1] == "b" && resource.data.bos == null', 'yes'],
    ['resource.data.liste[2] == null', 'fails'],
    ['resource.data.liste.hasOnly(["a", "b", "c"]) && !resource.data.liste.hasAll(["a", "c"])', 'yes'],
    ['["c", "b"].hasAny(resource.data.liste) && ["a", "a"].toSet().size() == 1', 'yes'],
    [
      '{"a": 1, "b": 2, "c": 3}.diff({"b": 2, "c": 4, "d": 5}).affectedKeys() == ["a", "c", "d"].toSet()',
      'yes',
    ],
    [
      '{"a": 1, "b": 2}.diff({"b": 2}).unchangedKeys().hasOnly(["b"]) && {"a": {"b": 1}} == {"a": {"b": 1.0}}',
      'yes',
    ],
    // texts and times
    ['"a1b2".matches("[a-z0-9]+") && !"a1b2\\n".matches("[a-z0-9]+") && !"xa1".matches("a1")', 'yes'],
    ['resource.data.gun.toMillis() == 1609316100250 && resource.data.gun.hours() == 8', 'yes'],
    ['timestamp.date(2020, 12, 30) + duration.value(495, "m") < resource.data.gun', 'yes'],
    ['resource.data.gun < request.time && request.auth == null && request.method == "get"', 'yes'],
    // other documents
    ['get(/databases/$(database)/documents/kayit/$("k" + string(2))).data.ad == "Ayşe" && id == "k1"', 'yes'],
    [
      'exists(/databases/(default)/documents/yok/a) || get(/databases/$(database)/documents/yok/a) != null',
      'no',
    ],
    ['get(/databases/$(database)/documents/kayit/$("a/b")).data.adet == 3', 'fails'],
  ])('%s: %s', (condition, expected) => expect(outcome(condition)).toBe(expected));

  test('functions see their values, their "let" and the path around them', () => {
    const functions = `
      function twice(n) { let sum = n + n; return sum; }
      function all(n) { let n2 = twice(n); let n4 = twice(n2); return [n, n2, n4, database]; }`;
    expect(outcome('all(1) == [1, 2, 4, "(default)"]', functions)).toBe('yes');
  });

  test('more than 10 documents or 1,000 steps refuse, whatever stands beside them', () => {
    const reads = (count: number) =>
      Array.from({ length: count }, (_, n) => `exists(/databases/$(database)/documents/kayit/d${n % 11})`);
    expect(outcome(reads(10).join(' && '))).toBe('yes');
    expect(outcome(`${reads(11).join(' && ')} || true`)).toBe('fails');
    expect(outcome([...reads(10), ...reads(10)].join(' && '))).toBe('yes');
    expect(outcome(`${Array(400).fill('1 == 1').join(' && ')} || true`)).toBe('fails');
  });
});

describe('what the language lacks is refused at the start, with its place', () => {
  test.each([
    [
      'request.time.plusYears(1) == null',
      /^firestore\.rules:6:52: .+ doesn't know this method yet \(.+\), at "plusYears"/,
    ],
    ['request.query.limit < 5', 'firestore.rules:6:47: requests are not known to have this, at "query"'],
    ['hashing.md5("a") == null', 'this name is not known, at "hashing"'],
    ['owner == 1', 'this name is not known, at "owner"'],
    ['isOwner()', 'this function is not known, at "isOwner"'],
    ['"a".matches("(?=a)a")', 'this pattern is not the same everywhere'],
    ['"a".matches(id)', 'written out in quotes'],
    ['1 is whole', '"whole" is no type'],
    ['exists(/databases/a, 1)', 'this takes 1 values, not 2'],
    ['1 ===  1', 'expected a value, at "="'],
    ['true; let a = 1', 'expected match, function or allow, at "let"'],
    ['firestore.exists(/databases/a)', 'this function is not known'],
  ])('%s', (condition, message) => {
    expect(() => openGuard(documents, rules(condition))).toThrow(message);
  });

  const chain = (length: number) =>
    Array.from({ length }, (_, n) => `function f${n}() { return ${n ? `f${n - 1}()` : 'true'}; }`).join('\n');
  test.each([
    ['function a() { return b(); } function b() { return a(); }', 'may not call itself'],
    [chain(21), 'too deeply'],
    [
      `function a() { ${Array.from({ length: 11 }, (_, n) => `let v${n} = 1;`).join(' ')} return true; }`,
      'at most 10',
    ],
    ['match /a/{rest=**} { match /b/{c} { allow read; } }', 'nothing may follow'],
  ])('%.40s', (functions, message) => {
    expect(() => openGuard(documents, rules('true', functions))).toThrow(message);
  });
  test('20 calls deep is fine', () => expect(outcome('f19()', chain(20))).toBe('yes'));
});
