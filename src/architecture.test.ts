import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

/** The house: a file may use its own floor and those before it. */
const subjects = [
  'stock',
  'materials',
  'notify',
  'cash',
  'quotes',
  'customers',
  'field',
  'contracts',
  'payroll',
  'jobs',
  'purchasing',
  'reports',
  'settings',
];
const floors = ['kit/text', 'model', 'platform', 'kit', 'data', 'account', ...subjects, 'app'];
const floorOf = (path: string) => (path.startsWith('kit/text/') ? 0 : floors.indexOf(path.split('/')[0]!));

/** Subjects open each other's pages whatever the order: those are loaded when they are opened. */
const isDoor = (path: string, target: string) =>
  subjects.includes(path.split('/')[0]!) && subjects.some((subject) => target === `#/${subject}/pages`);
/** Against the order. This list only gets shorter. */
const known = [
  'customers/card/JobsSection.tsx → #/jobs/actions/showJobActions',
  'quotes/list/QuoteListPage.tsx → #/customers/choice/pickCustomer',
];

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
      const upwards =
        target.startsWith('#/') && !isDoor(path, target) && floorOf(target.slice(2)) > floorOf(path);
      const outside = target.startsWith('#cloud/') || target.startsWith('node:');
      if (upwards || outside) wrong.push(`${path} → ${target}`);
    }
  }
  expect(wrong.sort()).toEqual(known);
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
