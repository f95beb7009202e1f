import { expect, test } from 'vitest';
import { departmentCombinationNotes, toggleDepartment } from '#/account/team/departmentChoice';
import type { Department } from '#/model/rights';

test.each<[string[], Department, string[]]>([
  [['depo'], 'usta', ['usta']],
  [['usta'], 'mudur', ['mudur']],
  [['patron', 'depo'], 'satis', ['patron', 'depo', 'satis']],
  [['patron', 'depo'], 'depo', ['patron']],
  [['patron'], 'usta', ['usta']],
])('%j, then %s: %j', (chosen, tapped, expected) => {
  expect(toggleDepartment(chosen, tapped)).toEqual(expected);
});

test('the owner hears which duties would check each other', () => {
  const notes = departmentCombinationNotes(['muhasebe', 'satis', 'mudur']);
  expect(notes.map((note) => note.split(':')[0])).toEqual(['Müdür ve satış', 'Satış ve muhasebe']);
  expect(departmentCombinationNotes(['depo', 'satis'])).toEqual([]);
});
