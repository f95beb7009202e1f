import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { applyPriceAndCostRights, stockCard, stockCardCostsFromMap } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import { followCard, openProduct } from '#/stock/card/openedProduct';
import { priceEditingRole } from '#/stock/card/priceEditingRole';
import { type ProductForm, productFromForm } from '#/stock/card/productForm';
import { goodsInWrites } from '#/stock/goodsIn/goodsInWrites';
import { archiveWrite, changedStockCardWrites, newStockCardWrites } from '#/stock/stockCardWrites';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { openGuard } from '#cloud/local/rules/guard';
import { person, rulesText } from '#cloud/rules/testRules';

/** A business behind its access rules, whose people work on one product. */
async function openDepot(profile = {}) {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, stokFiyatTasindi: true, ...profile },
      team: [
        { userName: 'depocu', name: 'Can Er', departments: ['depo'] },
        { userName: 'muhasebeci', name: 'Hülya Ak', departments: ['muhasebe'] },
      ],
    }),
    { triggers: [followStockCard] },
  );
  const guard = openGuard(cloud.store, rulesText('firestore.rules'));
  const stored = (path: string) => cloud.stored(`users/patron/${path}`);

  function as(uid: string) {
    const read = (id: string) => readUserProfile(id, cloud.stored(`users/${id}`)!);
    const repository = repositoryFor(read(uid), read('patron'));
    const { rights } = repository;
    const roles = priceEditingRole(rights);

    async function save(writes: readonly Write[]) {
      const check: NonNullable<Parameters<typeof cloud.store.commit>[1]>['check'] = (...all) =>
        guard.write(...all, person(uid));
      cloud.store.commit(writes.map(wireWrite), { by: uid, check });
      if (!depot.isServerBusy) await cloud.write(uid);
    }
    function card() {
      const [found] = applyPriceAndCostRights(
        [stockCard.read('vana', stored('stok/vana')!, new Date())],
        rights,
        new Map([['vana', stockCardCostsFromMap(stored('stokMaliyetleri/vana') ?? {})]]),
        new Map([['vana', Number(stored('stokFiyatlari/vana')?.satisFiyati ?? 0)]]),
      );
      return found!;
    }
    const entered = { ...roles, id: 'vana', isQuantityLocked: !rights.isOwner, by: repository.actorName };
    return {
      card,
      create: (typed: Partial<ProductForm>) => {
        const form = { ...openProduct(undefined).form, ad: 'Vana', ...typed };
        const made = productFromForm(form, { ...entered, opened: undefined, isQuantityLocked: false });
        return save(newStockCardWrites(made, repository));
      },
      change: (typed: Partial<ProductForm>, opened = openProduct(card())) => {
        const changed = productFromForm({ ...opened.form, ...typed }, { ...entered, opened: opened.card });
        return save(changedStockCardWrites({ ...roles, card: changed, opened: opened.card! }, repository));
      },
      takeIn: (quantity: number, price: number, paid: number) =>
        save(
          goodsInWrites({ id: 'gider', card: card(), quantity, price, paid, now: new Date() }, repository),
        ),
      archive: (archive: boolean) => save([archiveWrite('vana', archive, repository)]),
    };
  }
  const movements = () =>
    cloud
      .documentsIn('users/patron/stokHareketleri')
      .map(({ tur, miktar, sonra, aciklama }) => [tur, miktar, sonra, aciklama].join(' ').trim());
  const depot = { as, stored, movements, isServerBusy: false };
  return depot;
}

test('what the depot enters waits for accounting, which prices it and leaves the shelf alone', async () => {
  const { as, stored, movements } = await openDepot();
  await as('depocu').create({ miktar: '5', satisFiyati: '999' });
  expect(stored('stok/vana')).toMatchObject({
    onay: 'bekliyor',
    kaynak: 'depo',
    isteyen: 'Can Er',
    miktar: 5,
  });
  expect([stored('stokFiyatlari/vana'), stored('stokMaliyetleri/vana')?.alisFiyati]).toEqual([
    undefined,
    undefined,
  ]);
  await as('depocu').change({ kritik: '2' });
  expect(stored('stok/vana')).toMatchObject({ onay: 'bekliyor', kritik: 2 });

  // The depot has the card open, without a connection, while accounting changes it.
  const opened = openProduct(as('depocu').card());
  await as('muhasebeci').change({
    kategori: 'Tesisat',
    satisFiyati: '150',
    alisFiyati: '100',
    miktar: '77',
  });
  await as('depocu').change({ kritik: '3' }, opened);
  expect(stored('stok/vana')).toMatchObject({
    kategori: 'Tesisat',
    kritik: 3,
    onay: '',
    onaylayan: 'Hülya Ak',
    isteyen: 'Can Er',
    miktar: 5,
  });
  expect(stored('stokFiyatlari/vana')).toMatchObject({ satisFiyati: 150 });
  expect(stored('stokMaliyetleri/vana')).toMatchObject({ alisFiyati: 100 });
  expect(movements()).toEqual(['acilis 5 5']);
});

test('a corrected quantity and goods that come in meanwhile both count', async () => {
  const { as, stored, movements } = await openDepot();
  await as('patron').create({ miktar: '10', alisFiyati: '100' });
  const counting = openProduct(as('patron').card());
  const typed = { ...counting, form: { ...counting.form, miktar: '12' } };
  await as('depocu').takeIn(5, 0, 900);
  await as('patron').change({}, followCard(typed, as('patron').card()));
  expect(stored('stok/vana')).toMatchObject({ miktar: 17 });
  // Only the owner pays from the cash book.
  expect(stored('kasa/gider')).toBeUndefined();
  expect(movements().sort()).toEqual(['acilis 10 10', 'giris 5 15', 'sayim 2 17 Sayım: 10 → 12']);

  // An editor that nobody typed into shows what lies there now, and changes none of it.
  const idle = followCard(openProduct({ ...as('patron').card(), miktar: 3 }), as('patron').card());
  expect(idle.form.miktar).toBe('17');
  await as('patron').change({ ad: 'Küresel vana' }, idle);
  expect(stored('stok/vana')).toMatchObject({ ad: 'Küresel vana', miktar: 17 });
  expect(movements()).toHaveLength(3);
});

test.each([
  ['one after the other', false],
  ['both before the server books the first', true],
])('goods come in with their price and what was paid for them: %s', async (_, isServerBusy) => {
  const depot = await openDepot();
  const { as, stored } = depot;
  depot.isServerBusy = isServerBusy;
  await as('patron').create({ miktar: '10', alisFiyati: '100' });
  depot.isServerBusy = false;
  await as('patron').takeIn(10, 200, 2400);
  expect(stored('stok/vana')).toMatchObject({ miktar: 20 });
  expect(stored('stokMaliyetleri/vana')).toMatchObject({ alisFiyati: 200, ortalamaMaliyet: 150 });
  expect(stored('kasa/gider')).toMatchObject({
    gider: true,
    tutar: 2400,
    kategori: 'Malzeme alımı',
    aciklama: 'Vana stok girişi',
  });
});

test('a product leaves the lists and comes back as it was', async () => {
  const { as, stored } = await openDepot();
  await as('patron').create({ satisFiyati: '150' });
  const before = stored('stok/vana');
  await as('depocu').archive(true);
  expect(stored('stok/vana')).toMatchObject({ aktif: false, arsivleyen: 'Can Er' });
  await as('depocu').archive(false);
  expect(stored('stok/vana')).toEqual(before);
  await as('patron').change({ satisFiyati: '' });
  expect(stored('stokFiyatlari/vana')).toEqual({ satisFiyati: 0 });
});
