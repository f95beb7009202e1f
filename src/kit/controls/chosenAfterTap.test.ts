import { expect, test } from 'vitest';
import { chosenAfterTap } from '#/kit/controls/chosenAfterTap';

const one = { multiSelect: false, keepOneSelected: false };
const exactlyOne = { multiSelect: false, keepOneSelected: true };
const several = { multiSelect: true, keepOneSelected: true };

test.each([
  { rules: one, selected: ['%10'], tap: '%20', chosen: ['%20'] },
  { rules: one, selected: ['%10'], tap: '%10', chosen: [] },
  { rules: exactlyOne, selected: ['%10'], tap: '%10', chosen: ['%10'] },
  { rules: several, selected: ['%10'], tap: '%20', chosen: ['%10', '%20'] },
  { rules: several, selected: ['%10'], tap: '%10', chosen: [] },
])('$selected, tap on $tap: $chosen', ({ rules, selected, tap, chosen }) => {
  const before = new Set(selected);
  expect([...chosenAfterTap(before, tap, rules)]).toEqual(chosen);
  expect([...before]).toEqual(selected);
});
