import { expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { demoCompany } from '#cloud/local/demo/company';
import { openTestCloud } from '#cloud/local/functions/testCloud';

/** Keys that name another document, and the collection it lies in; "" = people. */
const references: { [key: string]: string } = {
  musteriId: 'musteriler',
  cihazId: 'cihazlar',
  stokId: 'stok',
  tedarikciId: 'tedarikciler',
  teklifId: 'teklifler',
  isId: 'isler',
  satisciUid: '',
  atananUid: '',
  ustaUid: '',
};

test('every record of the demo names people and records that exist', () => {
  const { writes } = demoCompany(new Date());
  const paths = new Set(writes.map((write) => write.path));
  const broken: string[] = [];
  for (const write of writes) {
    const [, business] = write.path.split('/');
    const fields: Fields = 'set' in write ? write.set : {};
    for (const [key, collection] of Object.entries(references)) {
      const id = fields[key];
      const meant = collection ? `users/${business}/${collection}/${id}` : `users/${id}`;
      if (id && !paths.has(meant)) broken.push(`${write.path} ${key}: ${meant}`);
    }
  }
  expect(broken).toEqual([]);
});

test('planting sets nothing in motion', async () => {
  const cloud = await openTestCloud(demoCompany(new Date()));
  expect(cloud.stored('users/patron')).toMatchObject({ firmaAdi: 'Poyraz İklimlendirme', isletme: true });
  expect(await cloud.accounts.getUser('usta1')).toBeDefined();
  expect(cloud.messages()).toEqual([]);
});
