import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { type Fields, plus } from '#/model/writes';
import { followAppointment } from '#cloud/functions/jobs/followAppointment';
import { followIntake } from '#cloud/functions/jobs/followIntake';
import { followJob } from '#cloud/functions/jobs/followJob';
import { followMaterialRequest } from '#cloud/functions/material/followMaterialRequest';
import { firstStockCost } from '#cloud/functions/stock/firstStockCost';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const day = new Date('2027-01-04T07:00:00Z');
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
async function open(documents: { [path: string]: Fields }, isletme = true) {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme },
      team: [{ userName: 'ofis', name: 'Ece Ak', departments: ['ofis', 'usta'] }],
      documents,
    }),
    { triggers: [followAppointment, followJob, followIntake, followMaterialRequest, firstStockCost] },
  );
}
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const merge = (path: string, fields: Fields) =>
  cloud.write('ofis', { path: `${root}/${path}`, merge: fields });
const stored = (path: string) => cloud.stored(`${root}/${path}`);

describe('an appointment', () => {
  const visit = { tur: 'is', durum: 'bekliyor', zaman: day, aciklama: 'Montaj', teklifId: 't1' };
  beforeEach(() =>
    open({
      'teklifler/t1': { durum: 'kabul', randevuId: 'r1' },
      'randevular/kesif': { tur: 'kesif', durum: 'tamam', zaman: day, sonrakiRandevuId: 'r1' },
      'randevular/r1': { ...visit, malzemeTalepId: 'liste' },
      'malzemeTalepleri/liste': { tur: 'liste', durum: 'hazir', randevuId: 'r1' },
      'malzemeTalepleri/ek': { durum: 'bekliyor', randevuId: 'r1' },
      'malzemeTalepleri/verilen': { tur: 'liste', durum: 'teslim', randevuId: 'r1' },
      'malzemeTalepleri/iade': { tur: 'iade', durum: 'bekliyor', randevuId: 'r1' },
    }),
  );
  const around = () => [
    stored('teklifler/t1')?.randevuId,
    stored('randevular/kesif')?.sonrakiRandevuId,
    stored('malzemeTalepleri/liste')?.randevuIptal,
    stored('malzemeTalepleri/ek')?.durum,
  ];

  test('that is cancelled stops the depot and lets the sale wait again; reopened, all is as before', async () => {
    await merge('randevular/r1', { durum: 'iptal' });
    expect(around()).toEqual([null, null, true, 'iptal']);
    expect(stored('malzemeTalepleri/verilen')).toEqual({ tur: 'liste', durum: 'teslim', randevuId: 'r1' });
    expect(stored('malzemeTalepleri/iade')).toEqual({ tur: 'iade', durum: 'bekliyor', randevuId: 'r1' });
    await merge('randevular/r1', { durum: 'bekliyor' });
    expect(around()).toEqual(['r1', 'r1', false, 'bekliyor']);

    // Meanwhile the sale got another day: that one stays.
    await merge('randevular/r1', { durum: 'iptal' });
    // The technician hadn't heard: the depot needn't prepare what he asks for.
    const asked = { durum: 'bekliyor', tur: 'ek', randevuId: 'r1', ustaUid: 'usta', ad: 'Vana' };
    await cloud.write('usta', { path: `${root}/malzemeTalepleri/gec`, set: asked });
    expect(stored('malzemeTalepleri/gec')?.durum).toBe('iptal');
    // Nor had the planner, who gave it a list.
    await merge('malzemeTalepleri/gecListe', { ...asked, tur: 'liste' });
    expect(stored('malzemeTalepleri/gecListe')?.randevuIptal).toBe(true);
    await merge('teklifler/t1', { randevuId: 'r2' });
    await merge('randevular/r1', { durum: 'bekliyor' });
    expect(around()).toEqual(['r2', 'r1', false, 'bekliyor']);
    expect(stored('malzemeTalepleri/gec')?.durum).toBe('bekliyor');
    expect(stored('malzemeTalepleri/gecListe')?.randevuIptal).toBe(false);
    await merge('randevular/r1', { durum: 'iptal' });
    expect(around()).toEqual(['r2', null, true, 'iptal']);

    // A revised offer is no sale again before its customer says yes to it.
    await merge('teklifler/t1', { durum: 'kabul', randevuId: 'r1' });
    await merge('randevular/r1', { durum: 'bekliyor' });
    await merge('randevular/r1', { durum: 'iptal' });
    await merge('teklifler/t1', { durum: 'gonderildi' });
    await merge('randevular/r1', { durum: 'bekliyor' });
    expect([stored('teklifler/t1')?.durum, stored('teklifler/t1')?.randevuId]).toEqual(['gonderildi', null]);
  });

  test('that is cancelled leaves who has no team an open offer; reopened, it has its customer’s yes again', async () => {
    await open(
      { 'teklifler/t1': { durum: 'kabul', randevuId: 'r1' }, 'randevular/r1': { ...visit, teklifId: 't1' } },
      false,
    );
    const offer = () => [stored('teklifler/t1')?.durum, stored('teklifler/t1')?.randevuId];
    const cancelled = (is: boolean) => merge('randevular/r1', { durum: is ? 'iptal' : 'bekliyor' });
    await cancelled(true);
    expect(offer()).toEqual(['gonderildi', null]);
    await cancelled(false);
    expect(offer()).toEqual(['kabul', 'r1']);

    // What he decided meanwhile stays.
    for (const decided of [
      { durum: 'ret', randevuId: null },
      { durum: 'kabul', randevuId: 'r2' },
    ]) {
      await merge('teklifler/t1', { durum: 'kabul', randevuId: 'r1' });
      await cancelled(true);
      await merge('teklifler/t1', decided);
      await cancelled(false);
      expect(offer()).toEqual(Object.values(decided));
    }
  });

  test('lets the depot put back what it has laid out besides, once cancelled', async () => {
    const extra = () => [stored('malzemeTalepleri/ek')?.durum, stored('malzemeTalepleri/ek')?.randevuIptal];
    await merge('malzemeTalepleri/ek', { durum: 'hazir' });
    await merge('randevular/r1', { durum: 'iptal' });
    expect(extra()).toEqual(['hazir', true]);
    await merge('malzemeTalepleri/ek', { durum: 'bekliyor' });
    expect(extra()).toEqual(['iptal', true]);
    await merge('randevular/r1', { durum: 'bekliyor' });
    expect(extra()).toEqual(['bekliyor', false]);
  });

  test('takes what was asked for along to a colleague; once done, nothing is kept for it', async () => {
    const extra = (id: string) => stored(`malzemeTalepleri/${id}`);
    const reserved = () => stored('stok/vana')?.rezerve ?? 0;
    await merge('stok/vana', { miktar: 6 });
    await merge('malzemeTalepleri/liste', { kalemler: [{ ad: 'Vana', miktar: 5, stokId: 'vana' }] });
    await merge('randevular/r1', { atananUid: 'ofis', atananAd: 'Ece Ak' });
    // The one who had the job hadn't heard of that.
    const asked = { durum: 'bekliyor', randevuId: 'r1', ustaUid: 'ali', ustaAd: 'Ali' };
    await merge('malzemeTalepleri/gec', asked);
    for (const id of ['ek', 'gec']) expect(extra(id)).toMatchObject({ ustaUid: 'ofis', ustaAd: 'Ece Ak' });
    expect(reserved()).toBe(5);

    await merge('randevular/r1', { durum: 'tamam' });
    await merge('malzemeTalepleri/sonra', asked);
    for (const id of ['liste', 'ek', 'gec', 'sonra']) expect(extra(id)?.randevuBitti).toBe(true);
    expect([extra('verilen')?.randevuBitti, reserved()]).toEqual([undefined, 0]);
    // The final check sends him there again: what he has left out may be what is missing.
    await merge('randevular/r1', { kontrol: 'eksik' });
    expect([extra('ek')?.randevuBitti, reserved()]).toEqual([false, 5]);
    await merge('malzemeTalepleri/gec', { durum: 'teslim', ustaOnay: 'bekliyor' });
    expect(extra('gec')?.randevuBitti).toBe(true);
    await merge('randevular/r1', { kontrol: 'bekliyor' });
    expect([extra('ek')?.randevuBitti, reserved()]).toEqual([true, 0]);
    // The depot had only forgotten to say so.
    await merge('malzemeTalepleri/liste', { durum: 'teslim', ustaOnay: 'bekliyor' });
    expect(reserved()).toBe(5);
  });

  test('that is deleted takes its requests with it', async () => {
    await cloud.write('patron', { path: `${root}/randevular/r1`, delete: true });
    expect(around()).toEqual([null, null, undefined, undefined]);
    expect(cloud.documentsIn(`${root}/malzemeTalepleri`)).toEqual([]);
  });

  test('by a planner sends the quote’s material to the depot, and the list keeps up with it', async () => {
    const boru = { ad: 'Boru', miktar: 5, birim: 'metre' };
    await merge('randevular/r5', {
      ...visit,
      malzemeTalepId: null,
      malzemeListesi: [boru],
      musteriAd: 'Ayşe',
    });
    const listId = stored('randevular/r5')!.malzemeTalepId as string;
    const list = () => stored(`malzemeTalepleri/${listId}`);
    expect(list()).toMatchObject({ tur: 'liste', kalemler: [boru], gonderenAd: 'Ece Ak', isAdi: 'Montaj' });

    await merge('randevular/r5', { atananUid: 'ali', atananAd: 'Ali', aciklama: '' });
    expect(list()).toMatchObject({ ustaUid: 'ali', ustaAd: 'Ali', isAdi: 'Montaj' });
    await merge(`malzemeTalepleri/${listId}`, { durum: 'teslim' });
    await merge('randevular/r5', { atananUid: 'veli', atananAd: 'Veli' });
    expect(list()?.ustaUid).toBe('ali');
  });

  test('says who has got its goods while somebody else is to do it, whichever the server hears first', async () => {
    const to = (uid: string | null, name = '') => merge('randevular/r6', { atananUid: uid, atananAd: name });
    const ali = { ustaUid: 'ali', ustaAd: 'Ali' };
    const kalemler = [{ ad: 'Boru', miktar: 5, birim: 'metre' }];
    const waiting = { tur: 'liste', durum: 'hazir', randevuId: 'r6', ustaOnay: '', kalemler, ...ali };
    const handOver = (fields = {}) =>
      merge('malzemeTalepleri/l6', { durum: 'teslim', ustaOnay: 'bekliyor', ...fields });
    const taken = () => stored('randevular/r6')?.malzemeAlan;
    await merge('malzemeTalepleri/l6', waiting);
    await merge('randevular/r6', { ...visit, malzemeTalepId: 'l6', atananUid: 'ali', atananAd: 'Ali' });

    await handOver();
    expect(taken()).toBeUndefined();
    for (const [uid, name] of [['veli', 'Veli'], [null]] as const) {
      await to(uid, name);
      expect(taken()).toBe('Ali');
    }
    // No phone has a say in it.
    await merge('randevular/r6', { malzemeAlan: 'Can' });
    expect(taken()).toBe('Ali');
    await to('ali', 'Ali');
    expect(stored('randevular/r6')).not.toHaveProperty('malzemeAlan');

    await merge('malzemeTalepleri/l6', waiting);
    await to('veli', 'Veli');
    await handOver();
    expect([stored('malzemeTalepleri/l6')?.ustaUid, taken()]).toEqual(['veli', undefined]);

    // The depot gave it to Ali, and had no connection to hear or say so.
    await merge('malzemeTalepleri/l6', waiting);
    await to('veli', 'Veli');
    await handOver(ali);
    expect(taken()).toBe('Ali');
    await merge('randevular/r6', { durum: 'tamam' });
    expect(stored('randevular/r6')).not.toHaveProperty('malzemeAlan');
  });

  test('that is reopened after its goods went back to the depot needs them again', async () => {
    const [klima, boru] = [
      { ad: 'Klima', miktar: 1, birim: 'adet' },
      { ad: 'Boru', miktar: 10, birim: 'metre' },
    ];
    // It was typed by hand, and the depot has found its card.
    const found = { ...klima, stokId: 'klima' };
    const ali = { ustaUid: 'ali', ustaAd: 'Ali' };
    const ofVisit = { randevuId: 'r9', durum: 'teslim', ...ali };
    const list = { ...ofVisit, tur: 'liste', ustaOnay: 'onaylandi', gonderenAd: 'Ece Ak' };
    const sold = { malzemeListesi: [klima, boru], malzemeTalepId: 'l9', atananUid: 'ali', atananAd: 'Ali' };
    await merge('malzemeTalepleri/l9', { ...list, kalemler: [found, boru] });
    await merge('randevular/r9', { ...visit, ...sold });
    await merge('randevular/r9', { durum: 'iptal' });
    await merge('malzemeTalepleri/i9', {
      ...ofVisit,
      tur: 'iade',
      kalemler: [found, { ...boru, miktar: 4 }],
    });
    expect(stored('randevular/r9')?.malzemeTalepId).toBe('l9');

    await merge('randevular/r9', { durum: 'bekliyor', atananUid: 'veli', atananAd: 'Veli' });
    const { malzemeTalepId, alinanMalzeme } = stored('randevular/r9')!;
    expect(stored(`malzemeTalepleri/${malzemeTalepId}`)).toMatchObject({
      ...{ tur: 'liste', durum: 'bekliyor', ustaUid: 'veli', gonderenAd: 'Ece Ak' },
      kalemler: [found, { ...boru, miktar: 4 }],
    });
    expect(alinanMalzeme).toMatchObject([{ ustaAd: 'Ali', kalemler: [{ ...boru, miktar: 6 }] }]);
    // Once is enough.
    await merge(`malzemeTalepleri/${malzemeTalepId}`, { durum: 'teslim', ustaOnay: 'onaylandi' });
    await merge('randevular/r9', { aciklama: 'Klima montajı' });
    expect(stored('randevular/r9')?.malzemeTalepId).toBe(malzemeTalepId);
  });

  test.each([
    ['before it is reopened', ['iptal', 'iade', 'bekliyor']],
    ['by a phone that has heard late', ['iptal', 'bekliyor', 'iade']],
  ])('needs no more than was its own, whatever was brought back: %s', async (_, steps) => {
    const boru = { ad: 'Boru', miktar: 10, birim: 'metre' };
    const of = { randevuId: 'r8', durum: 'teslim', ustaUid: 'ali', ustaAd: 'Ali' };
    const list = { ...of, tur: 'liste', ustaOnay: 'onaylandi', kalemler: [boru] };
    const [given, back, anew] = [7, 9, 11].map((hour) => new Date(Date.UTC(2027, 0, 4, hour)));
    await merge('malzemeTalepleri/l8', { ...list, teslimTarih: given });
    const sold = { malzemeListesi: [boru], malzemeTalepId: 'l8', atananUid: 'ali', atananAd: 'Ali' };
    await merge('randevular/r8', { ...visit, ...sold });
    for (const step of steps) {
      const kalemler = [{ ...boru, miktar: 14 }];
      if (step === 'iade') await merge('malzemeTalepleri/i8', { ...of, tur: 'iade', kalemler, tarih: back });
      else await merge('randevular/r8', { durum: step });
    }
    const { malzemeTalepId } = stored('randevular/r8')!;
    expect(malzemeTalepId).not.toBe('l8');
    expect(stored(`malzemeTalepleri/${malzemeTalepId}`)?.kalemler).toEqual([boru]);
    // All of it can be used, and nothing is asked for again.
    await merge(`malzemeTalepleri/${malzemeTalepId}`, { ...list, teslimTarih: anew });
    await merge('randevular/r8', { atananUid: 'veli', atananAd: 'Veli' });
    expect(stored('randevular/r8')).toMatchObject({ malzemeTalepId, alinanMalzeme: [{ kalemler: [boru] }] });
  });

  test('needs its goods again only once the depot has got them back', async () => {
    const boru = { ad: 'Boru', miktar: 10, birim: 'metre' };
    const of = { randevuId: 'r8', ustaUid: 'ali', kalemler: [boru] };
    await merge('malzemeTalepleri/l8', { ...of, tur: 'liste', durum: 'teslim', ustaOnay: 'onaylandi' });
    await merge('randevular/r8', { ...visit, malzemeListesi: [boru], malzemeTalepId: 'l8', durum: 'iptal' });
    for (const id of ['kalan', 'gelen']) {
      await merge(`malzemeTalepleri/${id}`, { ...of, tur: 'iade', durum: 'bekliyor' });
    }
    await merge('randevular/r8', { durum: 'bekliyor' });
    await merge('malzemeTalepleri/kalan', { durum: 'reddedildi' });
    expect(stored('randevular/r8')?.malzemeTalepId).toBe('l8');
    await merge('malzemeTalepleri/gelen', { durum: 'teslim', kalemler: [{ ...boru, miktar: 7 }] });
    const { malzemeTalepId } = stored('randevular/r8')!;
    expect(stored(`malzemeTalepleri/${malzemeTalepId}`)?.kalemler).toEqual([{ ...boru, miktar: 7 }]);
  });

  test('names what others have got for it, until somebody has said what became of that', async () => {
    const kart = { ad: 'Anakart', miktar: 1, birim: 'adet' };
    const boru = { ad: 'Boru', miktar: 5, birim: 'metre' };
    const given = { durum: 'teslim', randevuId: 'r7', ustaUid: 'ali', ustaAd: 'Ali', ustaOnay: 'bekliyor' };
    await merge('randevular/r7', { ...visit, teklifId: null, atananUid: 'ali', atananAd: 'Ali' });
    await merge('malzemeTalepleri/l7', { ...given, tur: 'liste', kalemler: [{ ...kart, hazir: true }] });
    await merge('malzemeTalepleri/e7', { ...given, kalemler: [boru] });
    const taken = () => stored('randevular/r7')?.alinanMalzeme;
    expect(taken()).toBeUndefined();

    await merge('randevular/r7', { atananUid: 'veli', atananAd: 'Veli' });
    const ofAli = (talepId: string, ...kalemler: Fields[]) => ({ talepId, ustaAd: 'Ali', kalemler });
    expect(taken()).toEqual([ofAli('e7', boru), ofAli('l7', kart)]);
    // He has counted less than the depot wrote.
    await merge('malzemeTalepleri/e7', { ustaOnay: 'duzeltme', duzeltme: [{ ...boru, miktar: 4 }] });
    expect(taken()).toEqual([ofAli('e7', { ...boru, miktar: 4 }), ofAli('l7', kart)]);
    // What he brings back from this job nobody has used on it, unless the depot says that it never came.
    const back = { tur: 'iade', randevuId: 'r7', ustaUid: 'ali', tasiyici: 'ali' };
    await merge('malzemeTalepleri/i7', { ...back, kalemler: [kart, { ...boru, miktar: 1 }] });
    expect(taken()).toEqual([ofAli('e7', { ...boru, miktar: 3 })]);
    await merge('malzemeTalepleri/i7', { durum: 'reddedildi' });
    expect(taken()).toEqual([ofAli('e7', { ...boru, miktar: 4 }), ofAli('l7', kart)]);
    await merge('malzemeTalepleri/e7', { kullanilan: [] });
    expect(taken()).toEqual([ofAli('l7', kart)]);
    // Handed out before the office had named anybody.
    const early = { ...given, ustaUid: '', ustaAd: '', ustaOnay: '', kalemler: [boru] };
    await merge('malzemeTalepleri/erken', early);
    expect(taken()).toEqual([{ talepId: 'erken', ustaAd: '', kalemler: [boru] }, ofAli('l7', kart)]);
    await merge('randevular/r7', { atananUid: null, atananAd: '' });
    expect(taken()).toEqual([ofAli('l7', kart)]);
    await merge('randevular/r7', { durum: 'tamam' });
    expect(taken()).toBeUndefined();
  });

  test('has what was handed out for it, also when the server hears of that only after its end', async () => {
    const ali = { ustaUid: 'ali', ustaAd: 'Ali' };
    const line = (ad: string) => ({ ad, miktar: 1, birim: 'adet' });
    const asked = { tur: 'liste', durum: 'hazir', randevuId: 'r8', ...ali };
    const handedOut = { durum: 'teslim', ustaOnay: 'bekliyor' };
    await merge('randevular/r8', { ...visit, teklifId: null, atananUid: 'ali', atananAd: 'Ali' });
    await merge('malzemeTalepleri/aksam', { ...asked, kalemler: [line('Anakart')] });
    await merge('malzemeTalepleri/duymadi', { ...asked, ...handedOut, kalemler: [line('Fan')] });
    await merge('malzemeTalepleri/baskasi', {
      ...asked,
      ...handedOut,
      ustaUid: 'can',
      kalemler: [line('Vana')],
    });
    await merge('randevular/r8', { durum: 'tamam', kullanilan: [line('Bant')] });
    await merge('malzemeTalepleri/aksam', handedOut);
    for (const id of ['aksam', 'duymadi', 'baskasi', 'aksam']) {
      await merge(`malzemeTalepleri/${id}`, { ustaOnay: 'onaylandi' });
    }
    const fromDepot = (ad: string) => ({ ...line(ad), kaynak: 'depo' });
    const used = [line('Bant'), fromDepot('Anakart'), fromDepot('Fan')];
    expect(stored('randevular/r8')?.kullanilan).toEqual(used);

    // Somebody has written the price before the depot books its goods.
    await merge('malzemeTalepleri/gec', { ...asked, kalemler: [line('Kart')] });
    await merge('randevular/r8', { isId: 'j8' });
    await merge('malzemeTalepleri/gec', { ...handedOut, ustaOnay: 'onaylandi' });
    expect(stored('randevular/r8')?.kullanilan).toEqual([...used, fromDepot('Kart')]);
  });

  test('that took sold work along is its day; one on which it was only offered isn’t', async () => {
    const sold = { durum: 'kabul', isyeriDisi: true };
    await open(
      {
        'teklifler/simdi': { ...sold, randevuId: 'ariza' },
        'teklifler/sonra': { ...sold, randevuId: 'montaj' },
        'randevular/ariza': { ...visit, teklifId: null, verilenTeklifId: 'simdi' },
        'randevular/kesif': { ...visit, tur: 'kesif', teklifId: null, verilenTeklifId: 'sonra' },
      },
      false,
    );
    const days = () => ['simdi', 'sonra'].map((id) => stored(`teklifler/${id}`)?.randevuId);
    const both = async (durum: string) => {
      for (const id of ['ariza', 'kesif']) await merge(`randevular/${id}`, { durum });
    };
    await both('iptal');
    expect(days()).toEqual([null, 'montaj']);
    await both('bekliyor');
    expect(days()).toEqual(['ariza', 'montaj']);
    await both('tamam');
    expect(['simdi', 'sonra'].map((id) => stored(`teklifler/${id}`)?.teslim)).toEqual(['tamam', undefined]);
  });

  test('of a contract is counted once', async () => {
    await merge('sozlesmeler/s1', { ziyaretSayisi: 2 });
    await merge('randevular/soz_s1_20270104', { ...visit, teklifId: null });
    for (const durum of ['tamam', 'bekliyor', 'tamam']) await merge('randevular/soz_s1_20270104', { durum });
    expect(stored('sozlesmeler/s1')?.ziyaretSayisi).toBe(3);
  });
});

test('work that a team approves waits for its amount, until it is written or there is none', async () => {
  const done = { tur: 'is', durum: 'tamam', kontrol: 'bekliyor', zaman: day };
  const ofContract = (id: string) => `soz_${id}_20270104`;
  const visits: { [id: string]: [fields: Fields, tutar: string | undefined] } = {
    bakim: [{}, 'bekliyor'],
    ucretsiz: [{ tutar: 'yok' }, 'yok'],
    yazilan: [{ isId: 'j1' }, undefined],
    satis: [{ teklifId: 't1' }, undefined],
    kesif: [{ tur: 'kesif' }, undefined],
    [ofContract('yillik')]: [{}, undefined],
    [ofContract('ziyaret')]: [{}, 'bekliyor'],
    eski: [{ kontrol: 'tamam' }, undefined],
  };
  const documents = {
    'sozlesmeler/yillik': { ucretTuru: 'donemsel', ucret: 500 },
    'sozlesmeler/ziyaret': { ucretTuru: 'ziyaret', ucret: 500 },
    ...Object.fromEntries(
      Object.entries(visits).map(([id, [fields]]) => [`randevular/${id}`, { ...done, ...fields }]),
    ),
  };
  const approve = () =>
    Promise.all(Object.keys(visits).map((id) => merge(`randevular/${id}`, { kontrol: 'tamam', sure: 60 })));
  const amounts = () => Object.keys(visits).map((id) => [id, stored(`randevular/${id}`)?.tutar]);
  // Whoever works alone writes the amount when he finishes.
  await open(documents, false);
  await approve();
  expect(stored('randevular/bakim')).not.toHaveProperty('tutar');

  await open(documents);
  await approve();
  expect(amounts()).toEqual(Object.entries(visits).map(([id, [, tutar]]) => [id, tutar]));
  // From a backup.
  await merge('randevular/geri', { ...done, kontrol: 'tamam' });
  expect(stored('randevular/geri')).not.toHaveProperty('tutar');
  // There is an amount after all.
  for (const id of ['bakim', 'ucretsiz']) {
    await merge(`randevular/${id}`, { isId: 'j2' });
    expect(stored(`randevular/${id}`)).not.toHaveProperty('tutar');
  }
});

test('sold work keeps what its visits used, at the cost of the day, until it is opened again', async () => {
  const visit = { tur: 'is', durum: 'basladi', zaman: day, teklifId: 't1', musteriAd: 'Ece' };
  await open({
    'teklifler/t1': { durum: 'kabul', randevuId: 'r1', isyeriDisi: true },
    'randevular/r1': visit,
    'randevular/r2': { ...visit, atananAd: 'Ali', zaman: new Date(day.getTime() + 86_400_000) },
    'stok/vana': { miktar: 9 },
    'stokMaliyetleri/vana': { ortalamaMaliyet: 40 },
    'malzemeTalepleri/liste': { tur: 'liste', durum: 'teslim', ustaUid: 'ofis', randevuId: 'r1' },
  });
  const vana = (miktar: number) => [{ stokId: 'vana', ad: 'Vana', birim: 'adet', miktar }];
  const cost = () => stored('isMaliyetleri/t1');
  await merge('malzemeTalepleri/liste', { kalemler: vana(5), kullanilan: vana(3) });
  expect(cost()).toBeUndefined();
  await merge('randevular/r1', { durum: 'tamam' });
  expect(cost()).toMatchObject({ isId: '', teklifId: 't1', musteriAd: 'Ece', toplam: 120 });
  // Sold at the customer's home, it was brought along.
  expect(stored('teklifler/t1')?.teslim).toBe('tamam');

  // Another visit uses more of it, told after its end; the dearer goods of today change nothing.
  await merge('stokMaliyetleri/vana', { ortalamaMaliyet: 90 });
  await merge('randevular/r2', { durum: 'tamam' });
  const fromVehicle = { tur: 'kullanim', durum: 'teslim', ustaUid: 'ofis', randevuId: 'r2' };
  await merge('malzemeTalepleri/arac', { ...fromVehicle, kalemler: vana(2) });
  expect(cost()).toMatchObject({ ustaAd: 'Ali', toplam: 200 });

  await merge('randevular/r2', { durum: 'basladi' });
  expect(cost()).toMatchObject({ toplam: 120 });
  await merge('randevular/r1', { durum: 'iptal' });
  expect(cost()).toBeUndefined();
});

describe('a job', () => {
  const line = (stokId: string, miktar: number) => ({
    stokId,
    ad: stokId,
    miktar,
    birim: 'adet',
    birimFiyat: 100,
  });

  test('owes what its payments have left, whatever each phone believed', async () => {
    await open({}, false);
    const saved = { iscilik: 900, malzemeler: [line('vana', 1)], odenen: 0, kalan: 1000, formNo: 7 };
    await merge('isler/j1', saved);
    await Promise.all([
      merge('isler/j1', { odenen: plus(300), kalan: 700 }),
      merge('isler/j1', { odenen: plus(200), kalan: 800 }),
    ]);
    expect(stored('isler/j1')).toMatchObject({ odenen: 500, kalan: 500 });
    // One has added goods, while the other, who didn't know, put the labour right.
    await merge('isler/j1', { malzemeler: [line('vana', 2)], ucret: 1100, kalan: 600 });
    await merge('isler/j1', { iscilik: 1000, ucret: 1100, kalan: 600 });
    expect(stored('isler/j1')).toMatchObject({ ucret: 1200, kalan: 700 });
    await merge('isler/j1', { formNo: null });
    expect(stored('isler/j1')?.formNo).toBe(7);
    // The customer holds a form with that number.
    await merge('isler/j1', { formNo: 3 });
    expect(stored('isler/j1')?.formNo).toBe(7);
    await merge('isler/j1', { iptal: true, kalan: 400 });
    expect(stored('isler/j1')?.kalan).toBe(0);
    expect(cloud.documentsIn(`${root}/isMaliyetleri`)).toEqual([]);
  });

  test('gets the next form number when a phone without a connection has counted to one that is taken, until it is sent', async () => {
    await open({}, false);
    for (const id of ['ali', 'cem']) await merge(`isler/${id}`, { iscilik: 900, formNo: 7 });
    await merge('isler/cem', { not: 'Balkon' });
    await merge('isler/can', { iscilik: 900, formNo: 7, formGonderildi: new Date() });
    expect(['ali', 'cem', 'can'].map((id) => stored(`isler/${id}`)?.formNo)).toEqual([7, 8, 7]);
    expect(cloud.stored(root)?.sonFormNo).toBe(8);
  });

  test('keeps what its material cost on the day, apart from what the team reads', async () => {
    await open({
      'musteriler/m1': { ad: 'Ayşe' },
      'randevular/r1': { teklifId: 't1', atananAd: 'Ali', zaman: day },
      'stok/vana': {},
      'stokMaliyetleri/vana': { ortalamaMaliyet: 60 },
      'stok/filtre': { alisFiyati: 10 },
    });
    const lines = [{ ...line('vana', 2.5), birimMaliyet: 40 }];
    await merge('isler/j1', {
      malzemeler: lines,
      malzemeMaliyeti: 100,
      musteriId: 'm1',
      randevuId: 'r1',
      tarih: day,
    });
    expect(stored('isler/j1')).not.toHaveProperty('malzemeMaliyeti');
    expect(stored('isler/j1')?.malzemeler).toMatchObject([{ stokId: 'vana', birimMaliyet: 0 }]);
    const costs = {
      isId: 'j1',
      musteriAd: 'Ayşe',
      ustaAd: 'Ali',
      teklifId: 't1',
      toplam: 100,
      maliyetsiz: 0,
    };
    expect(stored('isMaliyetleri/j1')).toMatchObject(costs);

    const discount = { ad: 'İndirim', miktar: 1, birimFiyat: -50 };
    await merge('isler/j1', { malzemeler: [line('vana', 3), line('filtre', 1), line('yok', 1), discount] });
    expect(stored('isMaliyetleri/j1')).toMatchObject({ toplam: 130, maliyetsiz: 1 });
    for (const alisFiyati of [25, 50]) await merge('stokMaliyetleri/yok', { alisFiyati });
    await merge('isler/j1', { malzemeler: [line('vana', 3), line('filtre', 1), line('yok', 2)] });
    expect(stored('isMaliyetleri/j1')).toMatchObject({ toplam: 180, maliyetsiz: 0 });
    await merge('isler/j1', { iptal: true });
    expect(stored('isMaliyetleri/j1')).toBeUndefined();
  });
});

describe('what a technician used', () => {
  const line = (stokId: string | null, miktar: number) => ({
    stokId,
    ad: stokId ?? 'Bant',
    miktar,
    birim: 'adet',
  });
  const visit = { tur: 'is', zaman: day, durum: 'basladi', musteriAd: 'Ece', atananAd: 'Ali' };
  const done = {
    durum: 'tamam',
    baslama: new Date(day.getTime() + 86_400_000),
    kullanilan: [line('filtre', 2), line('membran', 1), line('filtre', 1), line(null, 4)],
  };
  const documents = {
    'stok/filtre': {},
    'stokMaliyetleri/filtre': { ortalamaMaliyet: 100 },
    'stok/membran': {},
    'stokMaliyetleri/membran': { ortalamaMaliyet: 900 },
    'randevular/r1': visit,
  };
  const job = { randevuId: 'r1', tarih: day, iscilik: 3000 };
  const write = (malzemeler: Fields[]) => [
    { path: `${root}/isler/j1`, merge: { ...job, malzemeler } },
    { path: `${root}/randevular/r1`, merge: { isId: 'j1' } },
  ];
  const costs = () =>
    cloud.documentsIn(`${root}/isMaliyetleri`).map(({ isId, toplam }) => `${isId} ${toplam}`);

  test('is a cost under its visit, then under its job, each piece once and at the price of the day', async () => {
    await open(documents);
    await merge('randevular/r1', done);
    expect(costs()).toEqual(['r1 1200']);
    expect(stored('isMaliyetleri/r1')).toMatchObject({
      musteriAd: 'Ece',
      ustaAd: 'Ali',
      tarih: stored('randevular/r1')!.baslama,
    });

    await merge('stokMaliyetleri/filtre', { ortalamaMaliyet: 150 });
    await cloud.write('ofis', ...write([{ ...line('filtre', 1), ad: 'Su filtresi', birimFiyat: 400 }]));
    expect(costs()).toEqual(['j1 1200']);
    await merge('isler/j1', { malzemeler: [line('filtre', 5)] });
    expect(costs()).toEqual(['j1 1400']);
    await merge('isler/j1', { malzemeler: [] });
    await merge('randevular/r1', { kullanilan: [line('filtre', 4)] });
    expect(costs()).toEqual(['j1 400']);
    // It was used all the same.
    await merge('isler/j1', { malzemeler: [line('filtre', 1)] });
    await merge('isler/j1', { iptal: true });
    expect(costs()).toEqual(['j1 300']);
    await cloud.write(
      'patron',
      { path: `${root}/isler/j1`, delete: true },
      { path: `${root}/randevular/r1`, delete: true },
    );
    expect(costs()).toEqual([]);
  });

  test('on sold work is no cost beside the sale’s, nor for who works alone', async () => {
    await open(documents);
    await merge('randevular/r1', { ...done, teklifId: 't1' });
    await cloud.write('ofis', ...write([]));
    expect(costs()).toEqual([' 0']);

    await open(documents, false);
    await merge('randevular/r1', done);
    await cloud.write('ofis', ...write([]));
    expect(costs()).toEqual([]);
  });

  test('before this was reckoned stays out of a month that is over, until its work is changed', async () => {
    await open({
      ...documents,
      'randevular/r1': { ...visit, ...done, isId: 'j1' },
      'isler/j1': job,
      'randevular/soz': { ...visit, ...done },
      // Its costs still stand where the whole team reads them.
      'randevular/r2': { ...visit, ...done, isId: 'j2' },
      'isler/j2': { ...job, randevuId: 'r2', malzemeler: [{ ...line('filtre', 1), birimMaliyet: 80 }] },
    });
    await merge('isler/j1', { odenen: plus(3000), kalan: 0, imza: 'png', iscilik: 3500 });
    for (const id of ['r1', 'soz']) await merge(`randevular/${id}`, { kontrol: 'tamam', hakedis: 300 });
    expect(costs()).toEqual([]);
    await merge('isler/j2', { odenen: plus(3000) });
    expect(costs()).toEqual(['j2 80']);
    await merge('isler/j1', { malzemeler: [line('membran', 1)] });
    expect(costs()).toEqual(['j1 1200', 'j2 80']);
  });
});

test('a device taken in without a connection gets the next receipt number, and keeps it', async () => {
  await open({ 'atolyeKayitlari/eski': { no: 7 } });
  await merge('atolyeKayitlari/a', { no: 0 });
  await merge('atolyeKayitlari/b', { no: 0 });
  await merge('atolyeKayitlari/a', { no: 0 });
  expect([stored('atolyeKayitlari/a')?.no, stored('atolyeKayitlari/b')?.no]).toEqual([8, 9]);
});
