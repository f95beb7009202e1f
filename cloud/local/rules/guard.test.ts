import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { nameOfPath } from '#cloud/local/documents/names';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { WireFields, WireWrite } from '#cloud/local/documents/types';
import { openGuard } from '#cloud/local/rules/guard';
import { person, rulesText } from '#cloud/rules/testRules';

const folder = mkdtempSync(join(tmpdir(), 'guard-'));
const file = openDatabaseFile(folder);
afterAll(() => {
  file.close();
  rmSync(folder, { recursive: true });
});

const text = (stringValue: string) => ({ stringValue });
const int = (value: number) => ({ integerValue: String(value) });
const set = (path: string, fields: WireFields): WireWrite => ({ update: { name: nameOfPath(path), fields } });

const store = openDocumentStore(file);
const guard = openGuard(store, rulesText('firestore.rules'));
const commit = (uid: string, ...writes: WireWrite[]) =>
  store.commit(writes, { by: uid, check: (...all) => guard.write(...all, person(uid)) });

store.commit([
  set('users/b', {
    rol: text('usta'),
    isletme: { booleanValue: true },
    ekip: { mapValue: { fields: { u: { mapValue: {} } } } },
  }),
  set('users/u', {
    rol: text('calisan'),
    isletmeUid: text('b'),
    departmanlar: { arrayValue: { values: [text('depo')] } },
  }),
  set('users/b/isler/j', { odenen: int(0), kalan: int(500) }),
  set('users/b/stokMaliyetleri/k', { alisFiyati: int(80) }),
  set('users/b/stok/k', { miktar: int(5) }),
]);

test('a payment that is sent again is refused whole', () => {
  const payment: WireWrite[] = [
    {
      update: { name: nameOfPath('users/b/isler/j') },
      updateMask: {},
      updateTransforms: [{ fieldPath: 'odenen', increment: int(200) }],
    },
    set('users/b/tahsilatlar/t', { isId: text('j'), tutar: int(200) }),
  ];
  commit('b', ...payment);
  expect(() => commit('b', ...payment)).toThrow('Refused by the access rules: users/b/tahsilatlar/t');
  expect(store.get('users/b/isler/j')?.fields.odenen).toEqual(int(200));
});

test('guessing what is stored gets the same answer, right or wrong', () => {
  for (const price of [79, 80]) {
    expect(() => commit('u', set('users/b/stokMaliyetleri/k', { alisFiyati: int(price) }))).toThrow(
      'Refused',
    );
  }
  expect(() => commit('u', { verify: nameOfPath('users/b/stokMaliyetleri/k') })).toThrow('Refused');
  expect(() => commit('u', { delete: nameOfPath('users/b/stokMaliyetleri/yok') })).toThrow('Refused');
});

test('the server’s time in a document is the time of the request', () => {
  const take = (miktar: number, updateTransforms: WireWrite['updateTransforms']) =>
    commit('u', {
      ...set('users/b/stok/k', {
        miktar: int(miktar),
        sonHareket: { mapValue: { fields: { tur: text('giris') } } },
      }),
      updateMask: { fieldPaths: ['miktar', 'sonHareket.tur'] },
      updateTransforms,
    });
  take(6, [{ fieldPath: 'sonHareket.an', setToServerValue: 'REQUEST_TIME' }]);
  expect(() => take(7, [])).toThrow('Refused');
  expect(store.get('users/b/stok/k')?.fields.miktar).toEqual(int(6));
});

test('a query of nothing certain, or of too much, is refused', () => {
  const query = (where: object) => () =>
    guard.query(
      { parent: 'users/b', query: { from: [{ collectionId: 'kasa' }], where: where as never } },
      person('b'),
    );
  const field = { fieldPath: 'x' };
  const oneOf = (count: number) => ({
    fieldFilter: {
      field,
      op: 'IN',
      value: { arrayValue: { values: Array.from({ length: count }, (_, n) => int(n)) } },
    },
  });
  expect(query(oneOf(30))).not.toThrow();
  expect(query(oneOf(0))).toThrow('Refused');
  expect(query({ ...oneOf(1), compositeFilter: { op: 'OR', filters: [oneOf(1)] } })).toThrow('ambiguous');
  expect(query({ compositeFilter: { op: 'AND', filters: Array(8).fill(oneOf(30)) } })).toThrow('Refused');
  expect(() =>
    guard.query(
      { parent: '', query: { from: [{ collectionId: 'kasa', allDescendants: true }] } },
      person('b'),
    ),
  ).toThrow('Refused');
});
