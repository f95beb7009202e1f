import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

/** The house: a file may use its own floor and those before it. */
const floors = [
  ['kit/text'],
  ['model'],
  ['platform'],
  ['kit'],
  ['data'],
  ['account'],
  [
    'customers',
    'quotes',
    'jobs',
    'field',
    'stock',
    'materials',
    'cash',
    'purchasing',
    'contracts',
    'payroll',
    'notify',
    'reports',
    'settings',
  ],
  ['app'],
];
const floorOf = (path: string) =>
  path.startsWith('kit/text/') ? 0 : floors.findIndex((folders) => folders.includes(path.split('/')[0]!));

const root = fileURLToPath(new URL('..', import.meta.url));
const filesBelow = (folder: string) =>
  readdirSync(`${root}${folder}`, { recursive: true, encoding: 'utf8' }).filter((path) =>
    /\.tsx?$/.test(path),
  );
const importsOf = (path: string) =>
  [...readFileSync(`${root}${path}`, 'utf8').matchAll(/(?:from|import)\s*\(?\s*'([^']+)'/g)].map(
    (match) => match[1]!,
  );

test('the arrows of the house point one way', () => {
  const wrong: string[] = [];
  for (const path of filesBelow('src')) {
    if (!path.includes('/') || path.includes('.test.')) continue;
    expect(floorOf(path), `src/${path} stands on no floor`).toBeGreaterThanOrEqual(0);
    for (const target of importsOf(`src/${path}`)) {
      const upwards = target.startsWith('#/') && floorOf(target.slice(2)) > floorOf(path);
      const outside = target.startsWith('#cloud/') || target.startsWith('node:');
      if (upwards || outside) wrong.push(`${path} → ${target}`);
    }
  }
  expect(wrong).toEqual([]);
});

test('the server shares rules and texts with the phone, never its screens', () => {
  const wrong = filesBelow('cloud').flatMap((path) =>
    importsOf(`cloud/${path}`)
      .filter(
        (target) => target.startsWith('#/') && !/^#\/(model|kit\/text|platform\/deployment)/.test(target),
      )
      .map((target) => `${path} → ${target}`),
  );
  expect(wrong).toEqual([]);
});

test('only the data layer talks to the database client', () => {
  const users = filesBelow('src').filter((path) => importsOf(`src/${path}`).includes('firebase/firestore'));
  expect(users.filter((path) => !path.startsWith('data/'))).toEqual([]);
});
