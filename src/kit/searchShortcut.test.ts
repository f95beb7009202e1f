import { expect, test } from 'vitest';
import { isSearchShortcut } from '#/kit/searchShortcut';

const none = { ctrlKey: false, metaKey: false, altKey: false };

test.each([
  { keys: { ...none, key: 'k', ctrlKey: true }, typing: true, opens: true },
  { keys: { ...none, key: 'K', metaKey: true }, typing: false, opens: true },
  { keys: { ...none, key: 'k', ctrlKey: true, altKey: true }, typing: false, opens: false },
  { keys: { ...none, key: 'k' }, typing: false, opens: false },
  { keys: { ...none, key: '/' }, typing: false, opens: true },
  { keys: { ...none, key: '/' }, typing: true, opens: false },
  { keys: { ...none, key: '/', ctrlKey: true }, typing: false, opens: false },
])('$keys while typing: $typing → $opens', ({ keys, typing, opens }) => {
  expect(isSearchShortcut(keys, typing)).toBe(opens);
});
