import { expect, test } from 'vitest';
import { changedFields } from '#/account/useKeptForm';

test('an hour that was chosen for the proposed day is kept with that day: tomorrow another one is proposed', () => {
  const first = { day: new Date('2026-03-21T00:00:00+03:00'), hour: 10, note: '' };
  const changesOf = (form: Partial<typeof first>) =>
    changedFields({ first, form: { ...first, ...form }, together: ['day', 'hour'] });
  expect(changesOf({ hour: 14 })).toEqual({ day: first.day, hour: 14 });
  expect(changesOf({ note: 'Zil bozuk', day: new Date(first.day) })).toEqual({ note: 'Zil bozuk' });
});
