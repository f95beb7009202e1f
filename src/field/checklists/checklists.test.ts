import { expect, test } from 'vitest';
import { editedChecklist, entriesOf, isChecklistEdited, newEntry } from '#/field/checklists/checklistEdits';
import { checklistSizeText, checklistSummary } from '#/field/checklists/checklistTexts';
import { checklistWrites } from '#/field/checklists/checklistWrites';
import { readyChecklistTemplates } from '#/field/checklists/readyChecklistTemplates';
import type { Checklist, ChecklistItem } from '#/model/checklist';

const item = (baslik: string, more: Partial<ChecklistItem> = {}): ChecklistItem => ({
  baslik,
  tur: 'onay',
  birim: '',
  zorunlu: true,
  ...more,
});
const list = (...maddeler: ChecklistItem[]): Checklist => ({ id: 'k1', ad: 'Kombi', maddeler });

test('an edited list drops empty items, and the unit of what isn’t measured', () => {
  const [pressure, flue] = entriesOf(
    list(item(' Basınç ', { tur: 'olcum', birim: ' bar ' }), item('Baca', { tur: 'olcum', birim: 'ppm' })),
  );
  const entries = [pressure!, { ...flue!, tur: 'onay' as const }, newEntry()];
  expect(editedChecklist('k1', ' Kombi bakımı ', entries)).toEqual({
    id: 'k1',
    ad: 'Kombi bakımı',
    maddeler: [item('Basınç', { tur: 'olcum', birim: 'bar' }), item('Baca')],
  });
  expect(new Set(entries.map(({ key }) => key)).size).toBe(3);
});

test('who renames a list keeps what a colleague has changed in it meanwhile', () => {
  const repository = { path: (...parts: string[]) => parts.join('/') };
  const opened = list(item('Filtre'));
  const write = (edited: Partial<Checklist>) => checklistWrites(repository, opened, { ...opened, ...edited });
  expect(write({ ad: 'Klima' })).toEqual([{ path: 'kontrolListeleri/k1', update: { ad: 'Klima' } }]);
  expect(write({})).toEqual([]);
});

test('leaving asks about a list that was changed, not about one that was only opened', () => {
  const opened = { ...list(item('Filtre'), item('Basınç', { tur: 'olcum', birim: 'bar' })), id: '' };
  const entries = entriesOf(opened);
  expect(isChecklistEdited(opened, opened.ad, entries)).toBe(false);
  expect(isChecklistEdited(opened, 'Klima', entries)).toBe(true);
  expect(isChecklistEdited(opened, opened.ad, [{ ...entries[0]!, zorunlu: false }, entries[1]!])).toBe(true);
  expect(isChecklistEdited(opened, opened.ad, [...entries, newEntry()])).toBe(true);
});

test('a list needs a name and an item', () => {
  const entries = entriesOf(list(item('Filtre')));
  expect(editedChecklist('', '  ', entries)).toBeNull();
  expect(editedChecklist('', 'Klima', [{ ...entries[0]!, baslik: ' ' }])).toBeNull();
});

test.each([
  [
    list(item('Gaz basıncı', { tur: 'olcum' }), item('LPG tüpü', { tur: 'olcum' })),
    '2 ölçüm: gaz basıncı, LPG tüpü',
  ],
  [list(item('Filtre'), item('Pano', { zorunlu: false })), '1 zorunlu madde'],
  [list(item('Filtre', { zorunlu: false })), undefined],
])('what the technician reads of a list before the job', (one, detail) => {
  expect(checklistSummary(one)).toEqual({
    title: `Kontrol listesi: ${one.maddeler.length} madde`,
    detail,
  });
});

test('the ready templates can be stored as they are', () => {
  const boiler = readyChecklistTemplates[0]!;
  expect(checklistSizeText({ id: '', ad: boiler.ad, maddeler: [...boiler.maddeler] })).toBe(
    '6 madde · 4 zorunlu',
  );
  for (const { ad, maddeler } of readyChecklistTemplates) {
    expect(editedChecklist('', ad, entriesOf({ id: '', ad, maddeler: [...maddeler] }))?.maddeler).toEqual(
      maddeler,
    );
  }
});
