import { expect, test } from 'vitest';
import {
  date,
  dateOrNow,
  decimalOr,
  listOf,
  mapOf,
  oneOf,
  part,
  type RecordOf,
  record,
  text,
  texts,
  truth,
  whole,
} from '#/model/record';
import { stored } from '#/model/samples.test.support';
import { removed } from '#/model/writes';

const line = part({ ad: text, miktar: decimalOr(1), not: text.leftOutWhenEmpty });
const sample = record({
  ad: text,
  tutar: whole,
  durum: oneOf(['taslak', 'kabul'], 'taslak'),
  iptal: truth.leftOutWhenEmpty,
  tarih: dateOrNow,
  bitis: date,
  satirlar: listOf(line),
  ekip: mapOf(part({ ad: text })),
  etiketler: texts.leftOutWhenEmpty,
  imza: part({ ad: text }).orNull,
});
const now = new Date('2026-03-01T09:00:00Z');

test('whatever is stored, a record is read', () => {
  const empty = {
    id: 'a',
    ad: '',
    tutar: 0,
    durum: 'taslak',
    iptal: false,
    tarih: now,
    bitis: null,
    satirlar: [],
    ekip: {},
    etiketler: [],
    imza: null,
  };
  expect(sample.read('a', {}, now)).toEqual(empty);
  const wrong = {
    ad: 5,
    tutar: '12',
    durum: 'yok',
    iptal: 'true',
    tarih: 1772355600,
    bitis: '2026-01-01',
    satirlar: { ad: 'x' },
    ekip: [1],
    etiketler: 'a',
    imza: 'x',
    fazla: 1,
  };
  expect(sample.read('a', wrong, now)).toEqual(empty);
  const odd = sample.read(
    'a',
    { tutar: -2.9, satirlar: [1, { ad: 'Boru' }], ekip: { u1: 3 }, etiketler: ['a', 1] },
    now,
  );
  expect(odd).toMatchObject({
    tutar: -2,
    satirlar: [{ ad: 'Boru', miktar: 1 }],
    ekip: { u1: { ad: '' } },
    etiketler: ['a'],
  });
  expect(sample.read('a', { bitis: stored('2026-05-01T00:00:00Z') }, now).bitis).toEqual(
    new Date('2026-05-01T00:00:00Z'),
  );
});

test('a whole document leaves out what is empty, a change removes it', () => {
  const value: RecordOf<typeof sample> = sample.read(
    'a',
    { ad: 'Ece', satirlar: [{ ad: 'Boru', not: '' }] },
    now,
  );
  expect(sample.whole(value)).toEqual({
    ad: 'Ece',
    tutar: 0,
    durum: 'taslak',
    tarih: now,
    bitis: null,
    satirlar: [{ ad: 'Boru', miktar: 1 }],
    ekip: {},
    imza: null,
  });
  expect(sample.changes(value, 'ad', 'iptal', 'bitis')).toEqual({ ad: 'Ece', iptal: removed, bitis: null });
});

test('an editor writes what was changed, with what belongs to it', () => {
  const before = sample.read(
    'a',
    { ad: 'Boru', iptal: true, bitis: stored('2026-05-01T00:00:00Z'), satirlar: [{ ad: 'x', miktar: 2 }] },
    now,
  );
  expect(sample.edited(before, { ...before, bitis: new Date(before.bitis!) })).toEqual({});
  expect(sample.edited(before, { ...before, ad: 'Vana', iptal: false })).toEqual({
    ad: 'Vana',
    iptal: removed,
  });
  const more = before.satirlar.map((one) => ({ ...one, miktar: 3 }));
  expect(sample.edited(before, { ...before, satirlar: more })).toEqual({
    satirlar: [{ ad: 'x', miktar: 3 }],
  });
  const longer = { ...before, satirlar: [...before.satirlar, ...before.satirlar] };
  expect(sample.edited(before, longer, ['satirlar', 'tutar'])).toEqual({
    satirlar: [
      { ad: 'x', miktar: 2 },
      { ad: 'x', miktar: 2 },
    ],
    tutar: 0,
  });
});
