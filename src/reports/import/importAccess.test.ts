import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { stockCard } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { customerImportBatches } from '#/reports/import/customers/customerImportBatches';
import type { CustomerImportRow } from '#/reports/import/customers/customerRows';
import { stockUpload } from '#/reports/import/stock/stockUploads';
import { undoStockUpload, writeStockImportBatch } from '#/reports/import/stock/writeStockImportBatch';
import { deleteCustomers } from '#cloud/functions/customers/deleteCustomers';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { openGuard } from '#cloud/local/rules/guard';
import { person, rulesText } from '#cloud/rules/testRules';

/** A business with its access rules and all that its server does by itself. */
async function openOwner(profile: Fields) {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile }));
  const guard = openGuard(cloud.store, rulesText('firestore.rules'));
  const owner = readUserProfile('patron', cloud.stored('users/patron')!);
  const check: NonNullable<Parameters<typeof cloud.store.commit>[1]>['check'] = (...all) =>
    guard.write(...all, person('patron'));
  return {
    repository: repositoryFor(owner),
    remove: (sent: Fields) => cloud.call(deleteCustomers, 'patron', sent),
    documentsIn: (name: string) => cloud.documentsIn(`users/patron/${name}`),
    async commit(writes: readonly Write[]) {
      cloud.store.commit(writes.map(wireWrite), { by: 'patron', check });
      await cloud.write('patron');
    },
  };
}

test.each([{ isletme: false }, { isletme: true, stokFiyatTasindi: true }])(
  'an owner may import and take back, and nothing is left on the shelf or owed: %o',
  async (profile) => {
    const { repository, documentsIn, commit, remove } = await openOwner(profile);
    const fields = { ad: 'Vana', miktar: 5, alisFiyati: 10, satisFiyati: 20 };
    const cards = [stockCard.read('vana', fields, new Date())];
    await writeStockImportBatch({ cards, uploadId: 'u', repository, onWritten: () => {}, commit });
    const stored = documentsIn('stok').map((one) => stockCard.read('vana', one, new Date()));
    await undoStockUpload(stockUpload(stored, 'u')!.untouched, repository, commit);
    expect(documentsIn('stok')).toMatchObject([{ miktar: 0, aktif: false }]);
    expect(documentsIn('stokHareketleri').map(({ tur, miktar }) => [tur, miktar])).toEqual([
      ['acilis', 5],
      ['duzeltme', -5],
    ]);

    const row: CustomerImportRow = {
      row: 2,
      state: 'yeni',
      ad: 'Ali Er',
      tel: '',
      adres: '',
      not: '',
      isletme: false,
      balance: 500,
      isBalanceUnreadable: false,
    };
    const ids = ['aktarim', 'ali', 'borc'];
    const [batch] = customerImportBatches({
      rows: [row],
      withBalances: true,
      repository,
      now: new Date(),
      newId: () => ids.shift()!,
    });
    await commit(batch!.writes);
    expect(documentsIn('isler')).toMatchObject([{ musteriId: 'ali', kalan: 500, odenen: 0 }]);
    await remove({ musteriIdler: ['ali'], acilisBakiyesiyle: true });
    expect([...documentsIn('musteriler'), ...documentsIn('isler')]).toEqual([]);
  },
);
