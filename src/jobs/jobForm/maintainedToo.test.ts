import { expect, test } from 'vitest';
import { maintainedTooQuestion, maybeMaintainedToo } from '#/jobs/jobForm/maintainedToo';
import { device } from '#/model/device';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const trades = { chosen: ['klima', 'kombi'], professions: [] };
const one = (id: string, meslekId: string, sonBakim: string, more: Fields = {}) =>
  device.read(id, { meslekId, tur: 'Klima', bakimAy: 6, sonBakim: stored(sonBakim), ...more }, now);

/** On 2 January 2027 the customer's three air conditioners are due, or nearly. */
const salon = one('salon', 'klima', '2026-07-06');
const mutfak = one('mutfak', 'klima', '2026-07-06', { bekletBitis: stored('2027-01-16'), konum: 'Mutfak' });
const depo = one('depo', 'klima', '2026-08-02T18:00Z', { konum: 'Depo' });
const boiler = one('kombi', 'kombi', '2026-01-10', { bakimAy: 12 });
const thermostat = one('termostat', '', '2026-01-10', { bakimAy: 0, tur: 'Termostat' });
const baker = [salon, mutfak, depo];
const purifiers = ['a', 'b'].map((id) => one(id, 'su-aritma', '2026-07-06'));
const early = one('erken', 'su-aritma', '2026-12-20', { bakimAy: 9 });

const asked = (cihazId: string | null, islemler: string[], devices = baker, tarih = '2027-01-02T09:00Z') =>
  maybeMaintainedToo({ cihazId, islemler, tarih: new Date(tarih) }, devices, trades).map(({ id }) => id);

test.each<[string, string[], string[]]>([
  ['the others that are due within a month, also put off', asked('salon', ['Bakım']), ['mutfak', 'depo']],
  ['all, where the job names none', asked(null, ['Bakım']), ['salon', 'mutfak', 'depo']],
  ['work that its trade counts as maintenance', asked('a', ['Filtre değişimi'], purifiers), ['b']],
  [
    'a new one was put in, the old ones were looked after',
    asked('salon', ['Montaj', 'Bakım']),
    ['mutfak', 'depo'],
  ],
  ['a repair', asked('salon', ['Arıza']), []],
  ['an installation', asked('salon', ['Klima montajı', 'Kurulum']), []],
  ['another trade', asked('kombi', ['Yıllık bakım'], [boiler, ...baker]), []],
  ['its own trade', asked('salon', ['Bakım'], [boiler, ...baker]), ['mutfak', 'depo']],
  ['work at one of two trades, nobody knows which', asked(null, ['Bakım'], [boiler, salon]), []],
  [
    'a kind of work that only one of two trades offers',
    asked(null, ['Yıllık bakım'], [boiler, salon]),
    ['kombi'],
  ],
  [
    'a kind of work that both trades offer',
    asked(null, ['Yıllık bakım'], [boiler, one('kazan', 'kalorifer', '2026-07-06')]),
    [],
  ],
  [
    'work that only one of two trades has',
    asked(null, ['Filtre değişimi'], [boiler, ...purifiers]),
    ['a', 'b'],
  ],
  [
    'two trades, each with its own word',
    asked(null, ['Kombi bakımı', 'Filtre değişimi', 'Arıza'], [boiler, salon, ...purifiers]),
    ['kombi', 'a', 'b'],
  ],
  ['a new air conditioner beside a boiler', asked(null, ['Klima montajı'], [boiler, salon]), []],
  ['a boiler with its thermostat', asked(null, ['Yıllık bakım'], [thermostat, boiler]), ['kombi']],
  [
    'the only one of its trade, due in autumn',
    asked(null, ['Arıza', 'Filtre değişimi'], [early, boiler]),
    ['erken'],
  ],
  ['one of two, due in autumn', asked(null, ['Filtre değişimi'], [early, ...purifiers]), ['a', 'b']],
  ['the only one beside the named one', asked('salon', ['Bakım'], [salon, { ...depo, bakimAy: 12 }]), []],
  ['due later', asked('salon', ['Bakım'], [salon, one('yeni', 'klima', '2026-08-03')]), []],
  [
    'never reminded of',
    asked('salon', ['Bakım'], [salon, one('x', 'klima', '2026-01-01', { bakimAy: 0 })]),
    [],
  ],
  ['written late, maintained since', asked('salon', ['Bakım'], baker, '2026-06-30T09:00Z'), []],
  [
    'maintained on that day already',
    asked('salon', ['Bakım'], [salon, one('x', 'klima', '2027-01-02', { bakimAy: 1 })]),
    [],
  ],
  ['a device that is gone', asked('silinen', ['Bakım']), []],
])('asked after maintenance: %s', (_, found, expected) => {
  expect(found).toEqual(expected);
});

test('the question names each device with its place', () => {
  expect(maintainedTooQuestion([mutfak, depo], true)).toMatchObject({
    title: 'Bunların da bakımı yapıldı mı?',
    text: 'klima · Mutfak\nklima · Depo\n\nYapıldıysa müşteriye yeniden hatırlatılmaz.',
  });
  expect(maintainedTooQuestion([depo], true).title).toBe('Bunun da bakımı yapıldı mı?');
  expect(maintainedTooQuestion(baker, false).title).toBe('Bunların bakımı mı yapıldı?');
});
