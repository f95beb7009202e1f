import { expect, test } from 'vitest';
import { at } from '#/jobs/dispatch/sampleJob.test.support';
import { timeWithLocative } from '#/jobs/dispatch/timeWithLocative';

test("the ending follows the number that is said last: 14:30'da", () => {
  for (const text of "09:00'da 10:00'da 12:00'de 13:00'te 14:00'te 20:00'de 00:00'da 10:15'te 16:40'ta 18:50'de".split(
    ' ',
  )) {
    expect(timeWithLocative(at(text.slice(0, 5)))).toBe(text);
  }
});
