import { expect, test } from 'vitest';
import { isMap } from '#/model/record';
import { callables, dailies, triggers } from '#cloud/functions/all';

/** Callable functions and triggers are handled, daily work has its hour. */
const runs = (one: unknown) => isMap(one) && 'name' in one && ('handle' in one || 'at' in one);

test('what is written for the server is run by it', () => {
  const modules = import.meta.glob<object>(['./**/*.ts', '!**/*.test.ts'], { eager: true });
  const written = Object.values(modules).flatMap((module) => Object.values(module).flat().filter(runs));
  const run: unknown[] = [...callables, ...triggers, ...dailies];
  expect(written.length).toBeGreaterThanOrEqual(run.length);
  expect(written.filter((one) => !run.includes(one))).toEqual([]);
});
