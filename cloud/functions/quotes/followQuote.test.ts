import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { lineItem } from '#/model/lineItem';
import { quote, quoteToMap } from '#/model/quote';
import type { Fields } from '#/model/writes';
import { documentNumber } from '#cloud/functions/numbers/documentNumber';
import { followQuote } from '#cloud/functions/quotes/followQuote';
import { firstStockCost } from '#cloud/functions/stock/firstStockCost';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const line = (stokId: string | null, miktar: number, birimFiyat: number) =>
  lineItem.write(lineItem.read({ stokId, ad: stokId ?? 'Elle', miktar, birimFiyat }, new Date(0), {}));
const labour = (birimFiyat: number, kalemId = 'montaj') => ({
  iscilik: birimFiyat,
  iscilikKalemleri: [{ kalemId, ad: 'Montaj', birim: 'iş', adet: 1, birimFiyat }],
});

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, gizliTasindi: true },
      team: [{ userName: 'ece', name: 'Ece Ak', departments: ['satis'] }],
      documents: {
        'gizli/teklif': { onayEsigi: 5000 },
        'iscilik/fiyatlar': { kalemler: [{ id: 'montaj', ad: 'Montaj', birim: 'iş', fiyat: 900 }] },
        'musteriler/m1': { ad: 'Ayşe', aday: true },
        'stok/vida': { ad: 'vida', miktar: 9 },
        'stokFiyatlari/vida': { satisFiyati: 600 },
        'stokMaliyetleri/vida': { ortalamaMaliyet: 333 },
        'stok/conta': {},
        'stok/eski': { satisFiyati: 600, aktif: false },
      },
    }),
    { triggers: [followQuote, firstStockCost] },
  );
});
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const save = async (id: string, fields: Fields) => {
  const base = { onay: 'bekliyor', hazirlayanUid: 'ece', musteriId: 'm1' };
  const map = quoteToMap(quote.read(id, { ...base, ...fields }, cloud.now));
  await cloud.write('ece', { path: `users/patron/teklifler/${id}`, merge: map });
  return stored(id);
};
const stored = (id: string) => cloud.stored(`users/patron/teklifler/${id}`)!;

describe('without anybody’s approval goes', () => {
  test.each<[string, Fields, string]>([
    ['a small quote', { malzemeler: [line(null, 1, 4999)] }, 'sinirAlti'],
    ['a quote at the limit: no', { malzemeler: [line(null, 1, 5000)] }, 'bekliyor'],
    ['a discount: no', { malzemeler: [line(null, 1, 900)], indirim: 1 }, 'bekliyor'],
    ['goods at their price', { malzemeler: [line('vida', 1, 600)] }, 'sinirAlti'],
    ['goods that have lost a digit: no', { malzemeler: [line('vida', 1, 60)] }, 'bekliyor'],
    [
      'a small sale at the price of yesterday: no',
      { tur: 'perakende', malzemeler: [line('vida', 1, 599)] },
      'bekliyor',
    ],
    ['goods of a card that was put away', { malzemeler: [line('eski', 1, 60)] }, 'sinirAlti'],
    ['labour at the listed price', labour(900), 'sinirAlti'],
    ['labour at another price: no', labour(850), 'bekliyor'],
    ['labour typed by hand: no', labour(900, ''), 'bekliyor'],
    ['labour without its lines: no', { iscilik: 900 }, 'bekliyor'],
    ['a large sale at list price', { tur: 'perakende', malzemeler: [line('vida', 20, 600)] }, 'sinirAlti'],
    ['a large sale below it: no', { tur: 'perakende', malzemeler: [line('vida', 20, 599)] }, 'bekliyor'],
    [
      'a large sale with a discount: no',
      { tur: 'perakende', malzemeler: [line('vida', 20, 600)], indirim: 3000 },
      'bekliyor',
    ],
    [
      'a large sale that an approver has seen: no',
      { tur: 'perakende', malzemeler: [line('vida', 20, 600)], onaylayanUid: 'patron' },
      'bekliyor',
    ],
    [
      'a sale that takes goods back to be cheaper: no',
      { tur: 'perakende', malzemeler: [line('vida', 20, 600), line('vida', -19, 600)] },
      'bekliyor',
    ],
    [
      'a boiler at the price of a screw: no',
      { tur: 'perakende', malzemeler: [{ ...(line('vida', 20, 600) as Fields), ad: 'Kombi' }] },
      'bekliyor',
    ],
    [
      'a whole box at the price of a piece: no',
      { tur: 'perakende', malzemeler: [{ ...(line('vida', 20, 600) as Fields), birim: 'koli' }] },
      'bekliyor',
    ],
    ['goods without a price: no', { tur: 'perakende', malzemeler: [line('conta', 20, 600)] }, 'bekliyor'],
    ['a quote that an approver has seen: no', { onaylayanUid: 'patron' }, 'bekliyor'],
  ])('%s', async (_, fields, approval) => {
    expect((await save('t1', fields)).onay).toBe(approval);
  });

  test('no labour below zero, where no price list tells', async () => {
    await cloud.write('', { path: 'users/patron/iscilik/fiyatlar', delete: true });
    const cheaper = {
      iscilik: -8000,
      iscilikKalemleri: [{ ad: 'Montaj', adet: -1, birimFiyat: 8000 }],
    };
    expect((await save('t1', { malzemeler: [line(null, 1, 9000)], ...cheaper })).onay).toBe('bekliyor');
  });

  test('everything in a one-person account', async () => {
    const own = await openTestCloud(buildBusiness({ owner: 'tek' }));
    const sale = { tur: 'perakende', onay: 'bekliyor', indirim: 5, durum: 'kabul', no: 0 };
    await own.write('tek', { path: 'users/tek/teklifler/s1', set: sale });
    expect(own.stored('users/tek/teklifler/s1')).toEqual({ ...sale, onay: 'sinirAlti' });
  });
});

test('an approval holds for the prices that the approver saw', async () => {
  await save('t1', { malzemeler: [line(null, 1, 9000)] });
  await cloud.write('patron', {
    path: 'users/patron/teklifler/t1',
    update: { onay: 'onaylandi', onaylayanUid: 'patron', toplam: 9000 },
  });
  expect(stored('t1').onay).toBe('onaylandi');
  expect(cloud.messages().at(-1)).toMatchObject({ uid: 'ece', baslik: 'Teklifin onaylandı' });

  // Approved without a connection, while the lines changed.
  await save('t2', { malzemeler: [line(null, 1, 7000)] });
  await cloud.write('patron', {
    path: 'users/patron/teklifler/t2',
    update: { onay: 'onaylandi', onaylayanUid: 'patron', toplam: 9000 },
  });
  expect(stored('t2')).toMatchObject({ onay: 'bekliyor', toplam: 7000 });
  expect(cloud.messages().filter((one) => one.hedef === 'teklif:t2' && one.uid === 'ece')).toEqual([]);
});

test('a draft that its customer signed was sent, and a new version that ends unseen brings back the offer before it', async () => {
  const yes = { ad: 'Ayşe', tarih: cloud.now, kaynak: 'link' };
  const sign = (id: string) =>
    cloud.write('', { path: `users/patron/teklifler/${id}`, update: { musteriOnay: yes } });
  await save('t1', { onay: 'onaylandi' });
  await sign('t1');
  expect(stored('t1').durum).toBe('gonderildi');

  await save('t1', { onay: 'onaylandi', durum: 'revize', sonrakiId: 'r1' });
  await save('r1', { oncekiId: 't1', revizyon: 1 });
  // Made without a connection, and refused: it never took the offer's place.
  await save('late', { oncekiId: 't1', revizyon: 1 });
  await cloud.write('patron', { path: 'users/patron/teklifler/late', delete: true });
  expect(stored('t1')).toMatchObject({ durum: 'revize', sonrakiId: 'r1' });
  await cloud.write('patron', { path: 'users/patron/teklifler/r1', delete: true });
  expect(stored('t1')).toMatchObject({ durum: 'gonderildi', sonrakiId: null, musteriOnay: { ad: 'Ayşe' } });

  const replaceAndCancel = async (id: string, link: Fields, state: Fields = {}) => {
    await cloud.write('ece', { path: `users/patron/musteriLinkleri/${id}`, set: link });
    await save('t1', { onay: 'onaylandi', durum: 'revize', sonrakiId: id });
    await save(id, { oncekiId: 't1', revizyon: 2, ...state });
    await save(id, { oncekiId: 't1', revizyon: 2, durum: 'iptal' });
    return stored('t1').durum;
  };
  expect(await replaceAndCancel('r2', { anahtar: 'gizli' })).toBe('gonderildi');
  const sent = { onay: 'onaylandi', durum: 'gonderildi' };
  expect(await replaceAndCancel('r4', { anahtar: 'gizli' }, sent)).toBe('revize');
  // Her customer has read the new one, though nobody said that it went out.
  expect(await replaceAndCancel('r3', { anahtar: 'gizli', ilkAcilis: cloud.now })).toBe('revize');
});

describe('the number', () => {
  test('is given to what was written without a connection, and stays', async () => {
    expect(await cloud.call(documentNumber, 'ece', { tur: 'teklif' })).toMatchObject({ no: 1 });
    expect((await save('t1', {})).no).toBe(2);
    expect((await save('t1', { no: 0 })).no).toBe(2);
    expect((await save('t2', { no: 7 })).no).toBe(7);
    expect((await save('t2', { no: 0 })).no).toBe(7);
    expect((await save('t2', { no: 2 })).no).toBe(7);
    expect((await save('t2-r1', { revizyon: 1, oncekiId: 't2' })).no).toBe(7);
    expect((await save('t3', {})).no).toBe(3);
  });

  test('of a quote that two people revise at once differs', async () => {
    await save('t1', { no: 7 });
    const revise = (id: string, no: number) => save(id, { no, revizyon: 1, oncekiId: 't1' });
    expect(await revise('ece', 7)).toMatchObject({ no: 7, revizyon: 1 });
    expect(await revise('can', 0)).toMatchObject({ no: 7, revizyon: 2 });
    expect(await save('ece2', { no: 7, revizyon: 2, oncekiId: 'ece' })).toMatchObject({ revizyon: 3 });
    expect(await save('ece', { no: 7, revizyon: 1, not: 'Balkon' })).toMatchObject({ revizyon: 1 });
  });

  test('that two phones of a business without a team have counted at once differs', async () => {
    await cloud.write('patron', { path: 'users/patron', update: { isletme: false, sonTeklifNo: 6 } });
    const lastNumber = () => cloud.stored('users/patron')!.sonTeklifNo;
    expect(await save('ali', { no: 7 })).toMatchObject({ no: 7 });
    expect(lastNumber()).toBe(7);
    expect(await save('cem', { no: 7 })).toMatchObject({ no: 8 });
    expect(lastNumber()).toBe(8);
    // His phone sends it once more, for it has heard nothing.
    expect(await save('cem', { no: 7 })).toMatchObject({ no: 8 });
    expect(await save('ali', { no: 7, not: 'Balkon' })).toMatchObject({ no: 7 });
    expect(await save('ali-r1', { no: 7, revizyon: 1, oncekiId: 'ali' })).toMatchObject({ no: 7 });
    // Sent without a connection: its customer reads 8 on his paper.
    expect(await save('can', { no: 8, durum: 'gonderildi' })).toMatchObject({ no: 8 });
  });
});

describe('costs', () => {
  const costs = (id: string) => cloud.stored(`users/patron/teklifMaliyetleri/${id}`);
  const price = (id: string, merge: Fields) =>
    cloud.write('', { path: `users/patron/stokMaliyetleri/${id}`, merge });

  test('stand apart, and are those of the day on which the quote is accepted', async () => {
    const lines = [line('vida', 2.5, 600), line('conta', 3, 10)];
    const leaked = lines.map((one) => ({ ...(one as Fields), birimMaliyet: 90 }));
    const saved = await save('t1', { malzemeler: leaked });
    expect(saved.malzemeler).toEqual(lines);
    expect(costs('t1')).toMatchObject({
      toplam: 833,
      maliyetsiz: 1,
      kalemler: [
        { stokId: 'vida', ad: 'vida', birimMaliyet: 333 },
        { stokId: 'conta', ad: 'conta', birimMaliyet: 0 },
      ],
    });

    await price('vida', { ortalamaMaliyet: 400 });
    await save('t1', { malzemeler: lines, durum: 'kabul' });
    expect(costs('t1')).toMatchObject({ toplam: 1000, maliyetsiz: 1 });
    // Its day is set already, so nobody hears of this yes, and nothing else follows from it.
    await save('t2', { malzemeler: [line('vida', 1, 600)], durum: 'gonderildi', randevuId: 'r1' });
    await cloud.write('', { path: 'users/patron/teklifler/t2', update: { durum: 'kabul' } });
    // The last one has left the shelf, and the next costs more.
    await cloud.write('', { path: 'users/patron/stok/vida', update: { miktar: 0 } });
    await price('vida', { alisFiyati: 500 });
    await save('t1', { malzemeler: lines, durum: 'kabul', odenen: 100 });
    expect(await cloud.repeatEvents()).toEqual([]);
    expect([costs('t1')?.toplam, costs('t2')?.toplam]).toEqual([1000, 400]);

    // Sold before anybody knew its price: the first one counts.
    const { guncelleme } = costs('t1')!;
    for (const alisFiyati of [7, 9]) await price('conta', { alisFiyati });
    expect(costs('t1')).toMatchObject({ toplam: 1021, maliyetsiz: 0, guncelleme });
    // More of both, before the depot has handed them over.
    await save('t1', { malzemeler: [line('vida', 3, 600), line('conta', 4, 10)], durum: 'kabul' });
    expect(costs('t1')?.toplam).toBe(3 * 400 + 4 * 7);

    await cloud.write('patron', { path: 'users/patron/teklifler/t1', delete: true });
    expect(costs('t1')).toBeUndefined();
  });

  test('of a sale are those of what lay there, and stay when other goods join it', async () => {
    const sell = (...malzemeler: unknown[]) => save('t1', { tur: 'perakende', durum: 'kabul', malzemeler });
    // Handed over at once: the shelf is empty before anybody works it out.
    await cloud.write('', { path: 'users/patron/stok/vida', update: { miktar: 0 } });
    await price('vida', { alisFiyati: 500 });
    // Only an older sale's own line knows what this one has cost.
    const conta = { ...(line('conta', 1, 100) as Fields), birimMaliyet: 90 };
    await sell(line('vida', 1, 600), conta);
    expect(costs('t1')).toMatchObject({ toplam: 423, maliyetsiz: 0 });

    await price('vida', { ortalamaMaliyet: 400 });
    await sell(line('vida', 2, 600), line('conta', 1, 100));
    expect(costs('t1')).toMatchObject({ toplam: 756, maliyetsiz: 0 });
  });
});

test('an accepted quote makes a prospect a customer; a cancelled sale calls its goods back', async () => {
  const request = (tur: string, durum: string) => ({ teklifId: 't1', tur, durum });
  const requests = {
    acik: request('satis', 'hazir'),
    verilen: request('satis', 'teslim'),
    is: request('liste', 'hazir'),
  };
  for (const [id, set] of Object.entries(requests)) {
    await cloud.write('ece', { path: `users/patron/malzemeTalepleri/${id}`, set });
  }
  await save('t1', { durum: 'kabul' });
  expect(cloud.stored('users/patron/musteriler/m1')).toEqual({ ad: 'Ayşe' });

  await save('t1', { durum: 'iptal' });
  const state = (id: string) => cloud.stored(`users/patron/malzemeTalepleri/${id}`)?.durum;
  expect(Object.keys(requests).map(state)).toEqual(['iptal', 'iptal', 'hazir']);
});
