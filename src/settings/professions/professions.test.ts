import { expect, test } from 'vitest';
import { searchKeyTr } from '#/kit/text/turkish';
import { profession } from '#/model/profession';
import { professionMatchRank, rankProfessionTemplates } from '#/model/serviceCategories/professionMatch';
import { activityFieldCandidates, activityFieldNames } from '#/settings/professions/activityFields';
import { professionForm, professionOf } from '#/settings/professions/professionForm';
import { professionSuggestions } from '#/settings/professions/professionSuggestions';

test.each([
  ['klimacı', 'Klima', 0],
  ['kombi servisi', 'Kombi', 0],
  ['servis', 'Genel teknik servis', 1],
  ['boyacılar', 'Boya ve badana', 0],
  ['kaynak', 'Demir doğrama ve kaynak', 1],
  ['split', 'Klima', 2],
  ['lima', 'Klima', 3],
  ['ısıtma', 'Klima', 5],
  ['m', 'Klima', undefined],
  ['çatı', 'Klima', undefined],
])('"%s" finds %s at rank %s', (typed, name, rank) => {
  const trade = rankProfessionTemplates('').find((one) => one.name === name)!;
  expect(professionMatchRank(searchKeyTr(typed), trade)).toBe(rank);
});

const own = profession.read('ari', { ad: 'Arıcılık' }, new Date(0));
const lift = profession.read('asansor', { ad: 'Asansör ve platform' }, new Date(0));

test('a business is offered what it has not chosen yet, nothing twice', () => {
  const names = (typed: string, chosen: string[]) =>
    activityFieldCandidates(typed, chosen, [own, lift]).map((field) => `${field.name}/${field.group}`);
  expect(names('asan', [])).toEqual(['Asansör ve platform/Elektrik / Enerji']);
  expect(names('asan', ['asansor'])).toEqual([]);
  expect(names('', ['akilli-ev']).slice(0, 3)).toEqual([
    'Alçı ve asma tavan/Yapı / Tadilat',
    'Ankastre/Beyaz eşya / Elektronik',
    'Arıcılık/',
  ]);
  expect(names('', [])).toHaveLength(77);
});

test('fields are called by their shared name, else the ready-made one, else their id', () => {
  expect(activityFieldNames(['asansor', 'klima', 'x9'], [own, lift])).toEqual([
    'Asansör ve platform',
    'Klima',
    'x9',
  ]);
});

test('administrators find professions first and then what could become one', () => {
  const found = professionSuggestions('asan', [own, lift], new Set());
  expect(found.map(({ name, detail }) => `${name}: ${detail}`)).toEqual(['Asansör ve platform: Ekli · ']);
  const [template] = professionSuggestions('klima', [own, lift], new Set());
  expect(template).toMatchObject({
    id: 'klima',
    detail: 'Şablon · Isıtma / Soğutma · 5 tür · 22 marka',
    template: { key: 'klima' },
  });
  expect(professionSuggestions('a', [own, lift], new Set())).toHaveLength(12);
  expect(professionSuggestions(' ', [own, lift], new Set())).toEqual([]);
});

test('a profession keeps what its form cannot show, and always offers other brands', () => {
  const now = new Date(1_780_000_000_999);
  const form = { ...professionForm(), ad: ' Soba ', markalar: 'Baymak, Vaillant, Baymak' };
  expect(professionOf(form, undefined, now)).toMatchObject({
    id: '',
    ad: 'Soba',
    markalar: ['Baymak', 'Vaillant', 'Diğer'],
    islemler: ['Bakım', 'Montaj', 'Arıza', 'Keşif'],
    bakimAy: 12,
    sira: 1_780_000_000,
  });
  const monthly = { ...lift, bakimAy: 1, sira: 38 };
  expect(professionOf(professionForm(monthly), monthly, now)).toEqual(monthly);
});
