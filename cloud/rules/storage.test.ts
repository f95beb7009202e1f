/*
 * Asks the storage rules who may read, list, write and delete files at sample paths, then how one
 * upload fares as its facts change. The file guard is opened over the same in-memory cloud that
 * holds the business's people. In the table, `who` puts each question for each person and joins
 * the letters of those allowed.
 */
import { expect, test } from 'vitest';
import { type FileFacts, openFileGuard } from '#cloud/local/rules/fileGuard';
import { testBusiness } from '#cloud/rules/testBusiness';
import { allowed, person, rulesText } from '#cloud/rules/testRules';

const { cloud, who } = testBusiness();
const guard = openFileGuard(cloud, rulesText('storage.rules'));
/**
 * `changed` is spread last and replaces whole values: `{ metadata: {} }` leaves no `yukleyen` at
 * all.
 */
const photo = (yukleyen: string, changed: Partial<FileFacts> = {}): FileFacts => ({
  size: 1_536_000,
  contentType: 'image/jpeg',
  metadata: { yukleyen },
  ...changed,
});

// Letters must stand in the order of `people`, since `who` joins them so: 'BTm' would fail where
// 'BmT' passes.
test.each([
  ['isler/j/1.jpg', 'BmseoudapTH', 'BmseoaTH', 'BmseoaTH'],
  ['isler/bitis_r/1.jpg', 'BmseoudapTH', 'BmseoudapTH', 'BmeoTH'],
  ['isler/eksik_r/1.jpg', 'BmseoudapTH', 'BmseoudapTH', 'BmeoTH'],
  ['belgeler/d_1.jpg', 'BmseoudapTH', 'BT', 'BT'],
  ['faturalar/1.pdf', '', '', ''],
  ['isler/1.jpg', '', '', ''],
])('%s', (file, reads, writes, deletes) => {
  const path = (business: string) => `users/${business}/${file}`;
  const may = (ask: (uid: string, business: string) => void) =>
    who((uid, business) => allowed(() => ask(uid, business)));
  // Writes are new files under the asker's own name, while deletes concern a photo by 'x', so
  // these letters show rights that don't rest on being the uploader.
  expect({
    reads: may((uid, business) => guard.read(path(business), person(uid))),
    lists: may((uid, business) => guard.list(path(business), person(uid))),
    writes: may((uid, business) => guard.write(path(business), person(uid), photo(uid), undefined)),
    deletes: may((uid, business) => guard.delete(path(business), person(uid), photo('x'))),
    strangers: may((uid, business) => guard.read(path(business === 'b' ? 'tek' : 'b'), person(uid))),
  }).toEqual({ reads, lists: '', writes, deletes, strangers: '' });
});

test('a photo carries its uploader’s name, who alone replaces or takes it back', () => {
  const path = 'users/b/isler/bitis_r/1.jpg';
  const writes = (file: FileFacts, existing?: FileFacts) =>
    allowed(() => guard.write(path, person('usta'), file, existing));
  expect(writes(photo('usta'), photo('usta'))).toBe(true);
  expect(writes(photo('usta'), photo('mudur'))).toBe(false);
  expect(writes(photo('mudur'))).toBe(false);
  expect(writes(photo('usta', { metadata: {} }))).toBe(false);
  // The default size of 1,536,000 passed above, so the limit includes that number and one more is
  // refused.
  expect(writes(photo('usta', { size: 1_536_001 }))).toBe(false);
  expect(writes(photo('usta', { contentType: 'image/svg+xml' }))).toBe(false);
  // As an uploader 'usta' may delete here, though his letter `u` is missing from the deletes of
  // `bitis_r` in the table.
  expect(allowed(() => guard.delete(path, person('usta'), photo('usta')))).toBe(true);
  expect(allowed(() => guard.read(path, undefined))).toBe(false);
  expect(allowed(() => guard.read('yedekler/b/1.json.gz', person('b')))).toBe(false);
});
