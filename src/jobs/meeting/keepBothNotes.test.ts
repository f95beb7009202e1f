import { expect, test } from 'vitest';
import { keepBothNotes } from '#/jobs/meeting/keepBothNotes';

test.each([
  ['nobody else wrote', 'Balkon', 'Balkon, 12 m', 'Balkon', 'Balkon, 12 m'],
  ['the note was taken away', 'Balkon', '', 'Balkon', ''],
  ['only the other wrote', 'Balkon', 'Balkon', 'Arka cephe', 'Arka cephe'],
  ['both wrote the first words', '', '12 m boru', 'Balkon yasak', 'Balkon yasak\n12 m boru'],
  ['both went on writing', 'Balkon', 'Balkon\n12 m boru', 'Balkon yasak', 'Balkon yasak\n12 m boru'],
  ['both wrote it anew', 'Balkon', 'Çatı', 'Arka cephe', 'Arka cephe\nÇatı'],
])('%s', (_, opened, typed, latest, kept) => {
  expect(keepBothNotes(opened, typed, latest)).toBe(kept);
});
