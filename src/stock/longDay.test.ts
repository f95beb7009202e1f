import { expect, test } from 'vitest';
import { DataRepository } from '#/data/repository';
import { jobFinishWrites } from '#/field/finish/jobFinishWrites';
import { unsavedCompletion } from '#/field/finish/unsavedCompletion';
import { sumOf } from '#/kit/text/numbers';
import { leftoverReturnFields } from '#/materials/technician/leftoverReturn';
import { jobCostEntry } from '#/model/jobCostEntry';
import { type MaterialLine, materialLines, newMaterialLine } from '#/model/materialLine';
import { deliveryConfirmedFields, handOverFields, returnReceiptFields } from '#/model/materialRequestSteps';
import { quote } from '#/model/quote';
import { movementSummary, quantityChangeFields, stockCard, stockCardCostsFromMap } from '#/model/stockCard';
import { countLineFields, newStockCountToMap } from '#/model/stockCountWrites';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { stockMovement, stockMovementCost, withMovementCosts } from '#/model/stockMovement';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { vehicleLinesToCount } from '#/stock/count/countLines';
import { goodsInWrites } from '#/stock/goodsIn/goodsInWrites';
import { buildInventoryReport } from '#/stock/report/inventoryReport';
import { buildJobProfitReport } from '#/stock/report/jobProfitReport';
import { buildStockStatusReport } from '#/stock/report/stockStatusReport';
import { buildTechnicianConsumptionReport } from '#/stock/report/technicianConsumptionReport';
import { changedStockCardWrites, newStockCardWrites } from '#/stock/stockCardWrites';
import { countStep } from '#cloud/functions/stock/countStep';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { followStockCost } from '#cloud/functions/stock/followStockCost';
import type { Trigger } from '#cloud/functions/trigger';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const vana = (miktar: number) => newMaterialLine({ ad: 'Vana', miktar, birim: 'adet', stokId: 'vana' });
const silikon = (miktar: number) => newMaterialLine({ ad: 'Silikon', miktar, birim: '', stokId: null });

test('after a long day shelf, vehicle, movements and all reports tell the same', async () => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [
        { userName: 'ali', name: 'Ali', departments: ['usta'] },
        { userName: 'can', name: 'Can', departments: ['depo'] },
      ],
      documents: {
        'stok/vana': { ad: 'Vana', birim: 'adet' },
        'teklifler/t1': { durum: 'kabul', randevuId: 'r1', iscilik: 5000 },
        'randevular/r1': {
          tur: 'is',
          durum: 'basladi',
          zaman: new Date(),
          teklifId: 't1',
          musteriAd: 'Ece',
          atananUid: 'ali',
        },
      },
    }),
  );
  const root = 'users/patron';
  const profile = (id: string) => readUserProfile(id, cloud.stored(`users/${id}`)!);
  const repository = new DataRepository('patron', () => ({
    person: profile('patron'),
    business: profile('patron'),
  }));
  const merge = (by: string, path: string, fields: Fields) =>
    cloud.write(by, { path: `${root}/${path}`, merge: fields });
  const all = (name: string) =>
    cloud.store
      .query({ parent: root, query: { from: [{ collectionId: name }] } })
      .map(({ path }) => ({ id: path.slice(path.lastIndexOf('/') + 1), fields: cloud.stored(path)! }));
  const cards = () =>
    all('stok').map(({ id, fields }) => ({
      ...stockCard.read(id, fields, new Date()),
      ...stockCardCostsFromMap(cloud.stored(`${root}/stokMaliyetleri/${id}`) ?? {}),
    }));
  const vehicle = () => stockCustodyFromMap('ali', cloud.stored(`${root}/zimmetler/ali`) ?? {}, new Date());
  const later = async () => {
    await new Promise((resolve) => setTimeout(resolve, 2));
    cloud.now = new Date();
  };

  // Ten at 100, ten at 200: one costs 150.
  for (const [id, price] of [
    ['g1', 100],
    ['g2', 200],
  ] as const) {
    const entered = { id, card: cards()[0]!, quantity: 10, price, paid: 0, now: new Date() };
    await cloud.write('patron', ...goodsInWrites(entered, repository));
  }

  // Eight leave with the technician for a job that was sold; he uses five, and says later that it was four.
  const can = { uid: 'can', name: 'Can' };
  const kalemler = materialLines.write([vana(8), silikon(5)]);
  const list = { tur: 'liste', durum: 'hazir', ustaUid: 'ali', ustaAd: 'Ali', randevuId: 'r1', kalemler };
  await merge('can', 'malzemeTalepleri/liste', list);
  await merge('can', 'malzemeTalepleri/liste', handOverFields(can, new Date()));
  await merge('ali', 'malzemeTalepleri/liste', deliveryConfirmedFields(new Date()));
  const finish = (used: MaterialLine[]) => {
    const typed = { randevuId: 'r1', musteriAd: 'Ece', teklifId: 't1', tarih: Date.now() };
    const completion = unsavedCompletion.read({ ...typed, kullanim: { liste: used } }, new Date(), {});
    return cloud.write('ali', ...jobFinishWrites(completion, { uid: 'ali', name: 'Ali' }, repository));
  };
  await finish([vana(5), silikon(2)]);
  await finish([vana(4), silikon(2)]);

  // Two come back, and both places are counted: one piece is missing on the shelf, one of each in the vehicle.
  const back = leftoverReturnFields(
    { holderId: 'ali', lines: [vana(2)], reason: 'Artan malzeme' },
    { uid: 'ali', name: 'Ali' },
    new Date(),
  );
  await cloud.write('ali', { path: `${root}/malzemeTalepleri/iade`, set: back });
  await merge('can', 'malzemeTalepleri/iade', returnReceiptFields({ backToStock: true }, can, new Date()));
  await later();
  const by = { uid: 'patron', name: 'Patron' };
  const counts = {
    depo: { place: 'depo' as const, lines: { vana: vana(0) }, found: { vana: 13 } },
    arac: {
      place: { holderId: 'ali', name: 'Ali' },
      lines: vehicleLinesToCount(vehicle()),
      found: Object.fromEntries(
        Object.entries(vehicle().kalemler).map(([key, { miktar }]) => [key, miktar - 1]),
      ),
    },
  };
  for (const [id, { place, lines, found }] of Object.entries(counts)) {
    const set = newStockCountToMap({ place, category: '', lines, by });
    await cloud.write('patron', { path: `${root}/sayimlar/${id}`, set });
    for (const [key, sayilan] of Object.entries(found))
      await merge('patron', `sayimlar/${id}`, countLineFields(key, { sayilan, sebep: 'kayip' }));
    for (const islem of ['gonder', 'onayaGonder'])
      await cloud.call(countStep, 'patron', { sayimId: id, islem });
    await later();
  }

  const shelf = cards();
  expect(shelf).toMatchObject([{ miktar: 13, rezerve: 0, ortalamaMaliyet: 150 }]);
  expect(vehicle().lines.map(({ ad, miktar }) => [ad, miktar])).toEqual([
    ['Silikon', 2],
    ['Vana', 1],
  ]);

  const costs = all('stokHareketMaliyetleri').map(
    ({ id, fields }) => [id, stockMovementCost.read(id, fields, new Date())] as const,
  );
  const movements = withMovementCosts(
    all('stokHareketleri').map(({ id, fields }) => stockMovement.read(id, fields, new Date())),
    new Map(costs),
  );
  const moved = (place: string) =>
    sumOf(
      movements.filter(({ konum }) => konum === place),
      ({ miktar }) => miktar,
    );
  expect([moved('depo'), moved('arac')]).toEqual([13, 1]);

  const lastCell = ({ sheet }: { sheet: readonly (readonly unknown[])[] }) => sheet.at(-1)!.at(-1);
  expect(lastCell(buildStockStatusReport(shelf, [vehicle()], true))).toBe(14 * 150);
  expect(lastCell(buildInventoryReport(shelf, movements, new Date()))).toBe(13 * 150);
  expect(lastCell(buildTechnicianConsumptionReport(movements))).toBe(4 * 150);
  const work = all('isMaliyetleri').map(({ id, fields }) => jobCostEntry.read(id, fields, new Date()));
  const sale = quote.read('t1', cloud.stored(`${root}/teklifler/t1`)!, new Date());
  expect(lastCell(buildJobProfitReport(work, [sale], repository.business))).toBe(5000 - 4 * 180);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('what lay there before it had a price keeps that price when more is bought', async () => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'can', name: 'Can', departments: ['depo'] }],
      documents: { 'zimmetler/ali': { kalemler: { s_arac: { ad: 'Boru', miktar: 20, stokId: 'arac' } } } },
    }),
  );
  const root = 'users/patron';
  const profile = readUserProfile('patron', cloud.stored(root)!);
  const repository = new DataRepository('patron', () => ({ person: profile, business: profile }));
  const costs = (id: string) => cloud.stored(`${root}/stokMaliyetleri/${id}`) ?? {};
  const card = (id: string) => ({
    ...stockCard.read(id, cloud.stored(`${root}/stok/${id}`)!, new Date()),
    ...stockCardCostsFromMap(costs(id)),
  });
  const price = (id: string, alisFiyati: number) => {
    const [opened, role] = [card(id), { pricesHidden: false, accountingOnly: false }];
    const change = { ...role, opened, card: { ...opened, alisFiyati } };
    return cloud.write('patron', ...changedStockCardWrites(change, repository));
  };
  const enter = (id: string, miktar: number) => {
    const sonHareket = movementSummary('acilis', 'Can', { receipt: id });
    return cloud.write('can', { path: `${root}/stok/${id}`, set: { ad: id, miktar, sonHareket } });
  };
  const buy = async (id: string) => {
    const entered = { id: `g_${id}`, card: card(id), quantity: 10, price: 130, paid: 0, now: new Date() };
    await cloud.write('patron', ...goodsInWrites(entered, repository));
    return costs(id).ortalamaMaliyet;
  };

  await enter('raf', 20);
  await price('raf', 100);
  expect(await buy('raf')).toBe(110);

  await enter('arac', 0);
  await price('arac', 100);
  expect(await buy('arac')).toBe(110);

  // Its quantity was found later. And while nothing is there, the price list alone tells what one costs.
  await enter('bulunan', 0);
  await price('bulunan', 90);
  await price('bulunan', 100);
  expect(costs('bulunan')).not.toHaveProperty('ortalamaMaliyet');
  const found = quantityChangeFields(20, movementSummary('sayim', 'Can'));
  await cloud.write('can', { path: `${root}/stok/bulunan`, update: found });
  expect(await buy('bulunan')).toBe(110);

  // The invoice brings the new price before its goods are there.
  await enter('fatura', 20);
  await price('fatura', 100);
  await cloud.write('patron', { path: `${root}/stokMaliyetleri/fatura`, merge: { alisFiyati: 130 } });
  expect(await buy('fatura')).toBe(110);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a purchase price that was a slip leaves the cost of what is here, in depot and vehicles', async () => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      documents: {
        'zimmetler/ali': { kalemler: { s_filtre: { ad: 'Filtre', miktar: 5, stokId: 'filtre' } } },
      },
    }),
  );
  const root = 'users/patron';
  const profile = readUserProfile('patron', cloud.stored(root)!);
  const repository = new DataRepository('patron', () => ({ person: profile, business: profile }));
  const costs = () => cloud.stored(`${root}/stokMaliyetleri/filtre`) ?? {};
  const made = { ...stockCard.read('filtre', { ad: 'Filtre' }, new Date()), miktar: 20, alisFiyati: 4500 };
  const correct = (opened: typeof made, alisFiyati: number) => {
    const role = { pricesHidden: false, accountingOnly: false, correctsCost: true };
    return changedStockCardWrites({ ...role, opened, card: { ...opened, alisFiyati } }, repository);
  };

  // Both were written without a connection, and arrive together.
  await Promise.all([
    cloud.write('patron', ...newStockCardWrites(made, repository)),
    cloud.write('patron', ...correct(made, 450)),
  ]);
  expect(costs()).toMatchObject({ alisFiyati: 450, ortalamaMaliyet: 450 });
  const [correction] = cloud.documentsIn(`${root}/stokHareketleri`).filter(({ tur }) => tur === 'maliyet');
  expect(correction).toMatchObject({ miktar: 0, sonra: 20, yapan: repository.actorName });

  // Sold out, its next price is the only one that counts.
  await cloud.write('', { path: `${root}/stok/filtre`, update: { miktar: 0 } });
  await cloud.write('', { path: `${root}/zimmetler/ali`, delete: true });
  await cloud.write('patron', ...correct({ ...made, alisFiyati: 450 }, 45));
  expect(costs()).toMatchObject({ alisFiyati: 45, ortalamaMaliyet: 0 });
  expect(costs()).not.toHaveProperty('dogruMaliyet');
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a slip that is put right before its goods are booked costs nothing either', async () => {
  const later: (() => Promise<void>)[] = [];
  const comesLater: Trigger = {
    ...followStockCard,
    handle: async (event, at) => void later.push(() => followStockCard.handle(event, at)),
  };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile: { isletme: true } }), {
    triggers: [comesLater, followStockCost],
  });
  const profile = readUserProfile('patron', cloud.stored('users/patron')!);
  const repository = new DataRepository('patron', () => ({ person: profile, business: profile }));
  const opened = { ...stockCard.read('filtre', { ad: 'Filtre' }, new Date()), miktar: 20, alisFiyati: 4500 };
  const corrected = { opened, card: { ...opened, alisFiyati: 450 }, correctsCost: true };
  await cloud.write('patron', ...newStockCardWrites(opened, repository));
  const role = { pricesHidden: false, accountingOnly: false };
  await cloud.write('patron', ...changedStockCardWrites({ ...role, ...corrected }, repository));
  for (const book of later) await book();
  expect(cloud.stored('users/patron/stokMaliyetleri/filtre')).toMatchObject({ ortalamaMaliyet: 450 });
});
