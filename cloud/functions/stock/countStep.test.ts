/*
 * Plays whole stock counts against a test cloud and checks what is left on the cards and in the
 * vehicles. A business is built anew before each test; the helpers then write counted figures as a
 * phone would and send the steps through countStep. Most numbers follow one pattern: what the card
 * holds now, less what moved since the counting, gives the expected quantity, and only the
 * difference to the counted one is booked. The order of writes and the short waits matter, because
 * the comparison goes by time.
 */
import { beforeEach, expect, test } from 'vitest';
import { materialLines, newMaterialLine } from '#/model/materialLine';
import { returnReceiptFields } from '#/model/materialRequestSteps';
import { movementSummary, quantityChangeFields } from '#/model/stockCard';
import { countLineFields } from '#/model/stockCountWrites';
import { type Fields, serverTime, type Write } from '#/model/writes';
import { countStep } from '#cloud/functions/stock/countStep';
import { custodyKey } from '#cloud/functions/stock/StockBook';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
/**
 * A line that nobody has counted yet: null means not counted, whereas 0 would mean that nothing
 * was found.
 */
const line = (ad: string) => ({ stokId: ad, ad, birim: 'adet', sayilan: null });
/**
 * For the depot the key of a line is the id of its card. Lines of a vehicle need the prefix "s_"
 * instead, as in s_vida, or countStep takes them for material without a card.
 */
const lines = { klima: line('klima'), vida: line('vida'), boru: line('boru') };
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  // Only klima has a cost, so only its differences are meant to reach the threshold of 1000: at
  // 100 apiece, two missing pieces make 200 and stay below it.
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, sayimEsigi: 1000 },
      team: [
        { userName: 'can', name: 'Can', departments: ['depo', 'usta'] },
        { userName: 'su', name: 'Su', departments: ['muhasebe'] },
      ],
      documents: {
        'stok/klima': { ad: 'klima', miktar: 10 },
        'stokMaliyetleri/klima': { ortalamaMaliyet: 100 },
        'stok/vida': { ad: 'vida', miktar: 5 },
        'stok/boru': { ad: 'boru', miktar: 7 },
        'zimmetler/ali': { kalemler: { s_vida: { stokId: 'vida', ad: 'vida', miktar: 4 } } },
        'sayimlar/s1': {
          konum: 'depo',
          durum: 'sayiliyor',
          sayanUid: 'can',
          sayanAd: 'Can',
          satirlar: lines,
        },
      },
    }),
  );
});
const stored = () => cloud.stored(`${root}/sayimlar/s1`)!;
const quantity = (card: string) => cloud.stored(`${root}/stok/${card}`)?.miktar;
/**
 * Sends a step for s1 only; tests with several counts call countStep themselves.
 */
const step = (uid: string, islem: string, yeniden: string[] = []) =>
  cloud.call(countStep, uid, { sayimId: 's1', islem, yeniden });
/**
 * Merged into the count, so the other lines and the name and card of this one remain. It writes as
 * the same user even where somebody else has begun the count.
 */
const count = (key: string, change: Parameters<typeof countLineFields>[1], id = 's1') =>
  cloud.write('can', { path: `${root}/sayimlar/${id}`, merge: countLineFields(key, change) });

test('a count corrects the stock by what was missing when it was counted', async () => {
  await expect(step('can', 'gonder')).rejects.toThrow('Önce en az bir kalemi say.');
  await count('klima', { sayilan: 8 });
  await count('vida', { sayilan: 5 });
  // Times are compared in milliseconds. Without the wait the goods could arrive in the same
  // millisecond as the count and would not be later than it.
  await new Promise((resolve) => setTimeout(resolve, 2));
  const goodsIn = quantityChangeFields(5, movementSummary('giris', 'Can'));
  await cloud.write('can', { path: `${root}/stok/klima`, update: goodsIn });

  await expect(step('su', 'gonder')).rejects.toThrow('Sayımı başlatan kişi bitirir.');
  // The card holds 15 by now, but the 5 that came in after the counting are taken off again: 15 -
  // 5 = 10 expected, 8 counted, so 2 are missing. Sending the step twice must give the same
  // result.
  for (let time = 0; time < 2; time++) expect(await step('can', 'gonder')).toMatchObject({ durum: 'sebep' });
  expect(stored()).toMatchObject({
    farklar: { klima: { beklenen: 10, sayilan: 8, fark: -2 } },
    esikAsildi: false,
  });
  // Costs are kept out of the count itself and stored in a document of their own. The line's
  // amount keeps its sign, 2 missing at 100 being -200, while the total adds up absolute amounts.
  expect(stored().farklar).not.toHaveProperty('klima.tutar');
  expect(cloud.stored(`${root}/sayimMaliyetleri/s1`)).toMatchObject({
    farklar: { klima: { birimMaliyet: 100, tutar: -200 } },
    farkTutari: 200,
  });

  await expect(step('can', 'onayaGonder')).rejects.toThrow('Fark çıkan her kalemin sebebini seç.');
  await count('klima', { sebep: 'hasar', not: 'Düştü' });
  expect(await step('can', 'onayaGonder')).toMatchObject({ durum: 'onayda' });
  // Nothing is booked while the count waits for approval, so the card still shows the 10 it had
  // and the 5 that came in.
  expect(quantity('klima')).toBe(15);
  await expect(step('can', 'onayla')).rejects.toThrow('Kendi sayımını onaylayamazsın.');
  // The second approval finds the count at "tamam" and is only answered. Were it booked again,
  // klima would end at 11 instead of 15 - 2 = 13. Boru was never counted and therefore keeps its
  // 7.
  for (let time = 0; time < 2; time++) expect(await step('su', 'onayla')).toMatchObject({ durum: 'tamam' });
  expect([quantity('klima'), quantity('vida'), quantity('boru')]).toEqual([13, 5, 7]);
  expect(stored()).toMatchObject({ onaylayanAd: 'Su' });
  expect(cloud.documentsIn(`${root}/stokHareketleri`).find((one) => one.tur === 'sayim')).toMatchObject({
    tur: 'sayim',
    miktar: -2,
    kaynak: 's1',
    aciklama: 'Hasar, fire · Düştü',
  });
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a large difference is counted again once, and then only the owner approves it', async () => {
  // At 600 apiece the two missing pieces are worth 1200, which is above the threshold of 1000.
  await cloud.write('', { path: `${root}/stokMaliyetleri/klima`, update: { ortalamaMaliyet: 600 } });
  await count('klima', { sayilan: 8 });
  expect(await step('can', 'gonder')).toEqual({ durum: 'yeniden', yenidenSay: ['klima'] });
  // Only the figure and its times are cleared; the name of the line survives because the change is
  // merged.
  expect(stored().satirlar).toMatchObject({ klima: { sayilan: null, sayimAni: null, ad: 'klima' } });
  await count('vida', { sayilan: 5 });
  // Counting another line doesn't help: each line that was sent back needs a figure first.
  await expect(step('can', 'gonder')).rejects.toThrow('Yeniden sayılacak kalemleri say; bulamadığına 0 yaz.');
  await count('klima', { sayilan: 8, sebep: 'kayip' });
  // The same difference is found again, but klima is on the list of lines already recounted, so
  // the count goes on to the reasons instead of back to the shelf.
  expect(await step('can', 'gonder')).toMatchObject({ durum: 'sebep' });
  await step('can', 'onayaGonder');
  await expect(step('su', 'onayla')).rejects.toThrow('Fark sınırın üstünde; yalnız patron onaylar.');

  // A key that the count doesn't have refuses the whole request.
  await expect(step('patron', 'yenidenSaydir', ['yok'])).rejects.toThrow('İstek geçersiz');
  expect(await step('patron', 'yenidenSaydir', ['klima'])).toMatchObject({ durum: 'yeniden' });
  // The old differences have to go, or they could still be approved after the figures they came
  // from were cleared.
  expect(stored()).not.toHaveProperty('farklar');
  await count('klima', { sayilan: 10 });
  // With 10 counted and 10 expected no difference is left, so the count ends without reasons or
  // approval, and can't be cancelled afterwards.
  expect(await step('can', 'gonder')).toMatchObject({ durum: 'tamam' });
  expect(quantity('klima')).toBe(10);
  await expect(step('patron', 'iptal')).rejects.toThrow('Sayım bu adımda değil; sayfayı yenile.');

  // A finished count can't be taken back, so a new one that waits for approval is put in its place
  // to show that cancelling works from there, and that nothing can be approved after it.
  const waiting = { konum: 'depo', durum: 'onayda', sayanUid: 'can', satirlar: lines };
  await cloud.write('', { path: `${root}/sayimlar/s1`, set: waiting });
  expect(await step('patron', 'iptal')).toMatchObject({ durum: 'iptal' });
  await expect(step('patron', 'onayla')).rejects.toThrow('Sayım bu adımda değil; sayfayı yenile.');
});

test('the owner’s own count of a vehicle is booked at once', async () => {
  const vehicle: Fields = { konum: 'arac', ustaUid: 'ali', durum: 'sayiliyor', sayanUid: 'patron' };
  const satirlar = { s_vida: line('vida') };
  await cloud.write('patron', { path: `${root}/sayimlar/s1`, set: { ...vehicle, satirlar } });
  await count('s_vida', { sayilan: 6, sebep: 'iade' });
  await step('patron', 'gonder');
  // The owner's reasons book the count directly, without a step "onayla". The vehicle goes from 4
  // to 6, while the card of the depot stays at 5: a count corrects only the place it is of.
  expect(await step('patron', 'onayaGonder')).toMatchObject({ durum: 'tamam' });
  expect(cloud.stored(`${root}/zimmetler/ali`)).toMatchObject({ kalemler: { s_vida: { miktar: 6 } } });
  expect(quantity('vida')).toBe(5);
});

test('what two counts have found missing is missing once, and the later of them is right', async () => {
  // Both counts are compared before either is approved, so each finds its whole difference from
  // 10. The wait between them makes "son" the later one beyond doubt.
  const quantityAfter = async (later: number, order: readonly string[]) => {
    const fields = { konum: 'depo', durum: 'sayiliyor', sayanUid: 'can', satirlar: lines };
    await cloud.write('', { path: `${root}/stok/klima`, update: { miktar: 10 } });
    for (const [id, sayilan] of Object.entries({ ilk: 8, son: later })) {
      await cloud.write('can', { path: `${root}/sayimlar/${id}`, set: fields });
      await count('klima', { sayilan, sebep: 'hasar' }, id);
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
    // Only what is booked after a counting can be taken off its difference, so the clock has to
    // stand behind both countings before the approvals.
    cloud.now = new Date();
    for (const id of ['ilk', 'son']) {
      for (const islem of ['gonder', 'onayaGonder'])
        await cloud.call(countStep, 'can', { sayimId: id, islem });
    }
    for (const sayimId of order) await cloud.call(countStep, 'patron', { sayimId, islem: 'onayla' });
    return quantity('klima');
  };
  // The first approval books -2. The second count also has -2, and less the -2 already booked
  // nothing remains.
  expect(await quantityAfter(8, ['ilk', 'son'])).toBe(8);
  // Here the later count has -3, of which -2 is booked already, so one more piece goes: 10 - 2 - 1
  // = 7.
  expect(await quantityAfter(7, ['ilk', 'son'])).toBe(7);
  // The later count books its -3 first. The earlier one then meets a correction from a newer
  // counting and books nothing, so the order of approval makes no difference.
  expect(await quantityAfter(7, ['son', 'ilk'])).toBe(7);
});

test('material without a stock card is corrected too, once, in the line that the vehicle has of it', async () => {
  const silikon = { ad: 'Silikon', birim: '' };
  // The key is made from a line without a unit. A correction booked under the unit "adet" would
  // open a second line in the vehicle beside this one.
  const key = custodyKey({ stokId: null, ...silikon });
  await cloud.write('', {
    path: `${root}/zimmetler/ali`,
    set: { kalemler: { [key]: { ...silikon, miktar: 5 } } },
  });
  const counted = { ...silikon, stokId: null, sayilan: null };
  const fields = { konum: 'arac', ustaUid: 'ali', durum: 'sayiliyor', sayanUid: 'patron' };
  for (const id of ['ilk', 'son']) {
    const set = { ...fields, satirlar: { [key]: counted } };
    await cloud.write('patron', { path: `${root}/sayimlar/${id}`, set });
    await count(key, { sayilan: 3, sebep: 'kayip' }, id);
  }
  // The step is the outer loop, so both counts are compared with 5 before either is booked. Each
  // finds -2; the first books it and the second has nothing left, which gives 3 and not 1. Moving
  // the clock on lets the first count end after the second was counted.
  for (const islem of ['gonder', 'onayaGonder']) {
    for (const sayimId of ['ilk', 'son']) await cloud.call(countStep, 'patron', { sayimId, islem });
    await new Promise((resolve) => setTimeout(resolve, 2));
    cloud.now = new Date();
  }
  expect(cloud.stored(`${root}/zimmetler/ali`)?.kalemler).toEqual({ [key]: { ...silikon, miktar: 3 } });
});

test('what was counted without a connection is compared with what lay there then', async () => {
  // The phone's time of 30 seconds ago lies between the beginning, a minute ago, and the arrival,
  // so it is believed. The 3 pieces used 10 seconds ago went later: 7 + 3 = 10 were expected, as
  // counted.
  const began = new Date(Date.now() - 60_000);
  const inCellar = new Date(Date.now() - 30_000);
  await cloud.write('', { path: `${root}/sayimlar/s1`, merge: { baslangic: began } });
  cloud.now = new Date(Date.now() - 10_000);
  const used = quantityChangeFields(-3, { ...movementSummary('sarf', 'Su'), an: cloud.now });
  await cloud.write('su', { path: `${root}/stok/klima`, update: used });
  await new Promise((resolve) => setTimeout(resolve, 2));
  cloud.now = new Date();
  const late = countLineFields('klima', { sayilan: 10 }, inCellar);
  await cloud.write('can', { path: `${root}/sayimlar/s1`, merge: late });
  expect(await step('can', 'gonder')).toMatchObject({ durum: 'tamam' });
});

test('goods that came after a count in the cellar don’t count against it, though it arrives later than they', async () => {
  // The count was made two hours ago and the goods came one hour ago, but the server hears of the
  // count last.
  const [inCellar, goodsCame] = [7200, 3600].map((seconds) => new Date(Date.now() - seconds * 1000));
  cloud.now = goodsCame!;
  const goodsIn = quantityChangeFields(4, movementSummary('giris', 'Su'));
  await cloud.write('su', { path: `${root}/stok/klima`, update: goodsIn });
  cloud.now = new Date();
  // The beginning carries the time of arrival, which is later than the counting. As the figure
  // arrives within ten seconds of it, a phone's time up to 24 hours earlier is accepted.
  const begun = { konum: 'depo', durum: 'sayiliyor', sayanUid: 'can', sayanAd: 'Can', baslangic: serverTime };
  await cloud.write('can', { path: `${root}/sayimlar/s1`, set: { ...begun, satirlar: lines } });
  const late = countLineFields('klima', { sayilan: 9, sebep: 'kayip' }, inCellar);
  await cloud.write('can', { path: `${root}/sayimlar/s1`, merge: late });

  await step('can', 'gonder');
  // The card holds 14; less the 4 that came later, 10 were expected. The missing piece is then
  // taken from 14, which leaves 13.
  expect(stored().farklar).toMatchObject({ klima: { beklenen: 10, sayilan: 9, fark: -1 } });
  await step('can', 'onayaGonder');
  await step('patron', 'onayla');
  expect(quantity('klima')).toBe(13);
});

test('what was done before the counting belongs to it, however late the server hears of it', async () => {
  const ago = (seconds: number) => new Date(Date.now() - seconds * 1000);
  const vida = (miktar: number) => [newMaterialLine({ ad: 'vida', stokId: 'vida', birim: 'adet', miktar })];
  const can = { uid: 'can', name: 'Can' };
  const byAli = { ustaUid: 'ali', ustaAd: 'Ali' };
  const back = { ...byAli, tur: 'iade', durum: 'bekliyor', kalemler: materialLines.write(vida(1)) };
  await cloud.write('ali', { path: `${root}/malzemeTalepleri/iade`, set: back });
  const satirlar = { s_vida: line('vida') };
  const vehicle = { konum: 'arac', ustaUid: 'ali', durum: 'sayiliyor', sayanUid: 'can', sayanAd: 'Can' };
  await cloud.write('can', {
    path: `${root}/sayimlar/arac`,
    set: { ...vehicle, satirlar, baslangic: ago(60) },
  });
  await cloud.write('can', { path: `${root}/sayimlar/s1`, merge: { baslangic: ago(60) } });

  // All phones were in a cellar. Of four screws in his vehicle Ali had brought one back and put two on the wall.
  const used = {
    tur: 'kullanim',
    durum: 'teslim',
    randevuId: 'r1',
    ustaUid: 'ali',
    ustaAd: 'Ali',
    tarih: ago(50),
  };
  // Sent before the counts, as phones do that send in the order of doing. The first two changes
  // reach the server after the moment of counting but before the figures, and carry the counter's
  // name, so they belong to what he saw. The vehicle's use is recognised by its own date instead.
  const sent: Write[] = [
    { path: `${root}/stok/klima`, update: quantityChangeFields(5, movementSummary('giris', 'Can')) },
    { path: `${root}/stok/boru`, update: quantityChangeFields(-3, movementSummary('sayim', 'Can')) },
    {
      path: `${root}/malzemeTalepleri/iade`,
      merge: returnReceiptFields({ backToStock: true }, can, ago(45)),
    },
    {
      path: `${root}/malzemeTalepleri/kullanim_r1_ali`,
      set: { ...used, kalemler: materialLines.write(vida(2)) },
    },
  ];
  for (const write of sent) await cloud.write('can', write);
  await new Promise((resolve) => setTimeout(resolve, 2));
  // Klima 10 + 5, boru 7 - 3, vida 5 + 1 brought back; in the vehicle 4 - 1 - 2 = 1. Each figure
  // matches, so both counts must end without a difference.
  const found = { s1: { klima: 15, boru: 4, vida: 6 }, arac: { s_vida: 1 } };
  for (const [id, lines] of Object.entries(found)) {
    for (const [key, sayilan] of Object.entries(lines)) {
      const merge = countLineFields(key, { sayilan, sebep: 'diger' }, ago(30));
      await cloud.write('can', { path: `${root}/sayimlar/${id}`, merge });
    }
  }
  cloud.now = new Date();
  for (const sayimId of Object.keys(found)) {
    expect(await cloud.call(countStep, 'can', { sayimId, islem: 'gonder' })).toMatchObject({
      durum: 'tamam',
    });
  }
});

test('what a technician took along before the count isn’t missing, whenever he confirms it', async () => {
  const taken = async (id: string, ustaUid: string, miktar: number) => {
    const kalemler = [{ ad: 'klima', stokId: 'klima', birim: 'adet', miktar }];
    // Handed over at the earliest possible date, so before the counting, but not yet confirmed by
    // the technician and therefore still on the card.
    const given = { tur: 'liste', durum: 'teslim', ustaOnay: 'bekliyor', teslimTarih: new Date(0) };
    await cloud.write('', { path: `${root}/malzemeTalepleri/${id}`, set: { ...given, ustaUid, kalemler } });
  };
  const confirm = (id: string) =>
    cloud.write('can', { path: `${root}/malzemeTalepleri/${id}`, update: { ustaOnay: 'onaylandi' } });
  await taken('once', 'can', 1);
  await taken('sonra', 'can', 2);
  // This receiver isn't in the team. His 3 pieces are not taken off the expected quantity and show
  // up as the difference.
  await taken('ayrilan', 'eski', 3);
  await count('klima', { sayilan: 4, sebep: 'kayip' });
  await new Promise((resolve) => setTimeout(resolve, 2));
  cloud.now = new Date();
  await confirm('once');
  expect(quantity('klima')).toBe(9);

  await step('can', 'gonder');
  // The card says 9 after the first confirmation, which doesn't count as a later movement because
  // the goods were gone already. Less the 2 still unconfirmed, 7 were expected and 4 counted.
  expect(stored().farklar).toMatchObject({ klima: { beklenen: 7, fark: -3 } });
  await step('can', 'onayaGonder');
  await step('patron', 'onayla');
  await confirm('sonra');
  // 9 - 3 = 6 after the approval, and the late confirmation takes the last 2: the card ends at the
  // 4 that were counted.
  expect(quantity('klima')).toBe(4);
});

test('what is corrected is what was counted, whatever the counter writes into the line later', async () => {
  await count('vida', { sayilan: 1, sebep: 'kayip' });
  await step('can', 'gonder');
  // The line of vida now names the card of klima. The key stays "vida" and decides, so the 4
  // missing pieces are taken from vida.
  await cloud.write('can', {
    path: `${root}/sayimlar/s1`,
    merge: { satirlar: { vida: { stokId: 'klima' } } },
  });
  await step('can', 'onayaGonder');
  await step('su', 'onayla');
  expect([quantity('klima'), quantity('vida')]).toEqual([10, 1]);
});
