import { expect, test } from 'vitest';
import { departmentNotes, toggleDepartment } from '#/account/team/departmentChoice';
import type { Department } from '#/model/departments';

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
  const notes = departmentNotes(['muhasebe', 'satis', 'mudur']);
  expect(notes.map((note) => note.split(':')[0])).toEqual(['Müdür ve satış', 'Satış ve muhasebe']);
  expect(departmentNotes(['depo', 'satis'])).toEqual([]);
});

test('who goes to customers and gets another duty leaves open jobs to others, and what he earned has to be written', () => {
  const notes = [
    expect.stringContaining('atanmamış işlere düşer'),
    expect.stringContaining('hak edişi ya da primi'),
  ];
  expect([departmentNotes(['depo'], ['usta']), departmentNotes(['ofis'], ['satis'])]).toEqual([notes, notes]);
  expect(departmentNotes(['depo'], ['ofis'])).toEqual([]);
});

test('who ticks the technicians’ duty reads why the others are gone', () => {
  expect(departmentNotes(['usta'], ['usta'])).toEqual(['Teknik servis başka departmanla birlikte verilmez.']);
});
