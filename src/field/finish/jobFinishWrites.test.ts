/*
 * Tests which documents a finished job writes, and with what fields. Forms pass through the real
 * `finishOf` and `completionOf` before `jobFinishWrites` or `installedDeviceWrites` turns the
 * completion into writes. The device tests also send the completion through its text form and
 * back, as happens when the phone keeps it. No database is involved: the writes are compared as
 * plain data.
 */
import { expect, test } from 'vitest';
import { completionOf } from '#/field/finish/completionOf';
import { emptyFinishForm, type FinishForm } from '#/field/finish/finishForm';
import { finishOf } from '#/field/finish/finishState';
import { installedDeviceRecord, newInstalledDevice, withTrade } from '#/field/finish/installedDevice';
import { installedDeviceWrites, jobFinishWrites } from '#/field/finish/jobFinishWrites';
import { readUnsavedCompletion, unsavedCompletionText } from '#/field/finish/unsavedCompletion';
import { jobMaterial } from '#/field/finish/usedMaterial';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import { profession } from '#/model/profession';
import { stored } from '#/model/samples.test.support';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { type Fields, union } from '#/model/writes';

const now = momentAt(2026, 12, 30, 14, 5);
/**
 * Differs from `now`, so a start that was mistaken for the moment of finishing would show.
 */
const begun = momentAt(2026, 12, 30, 13, 10);
const pipe = { ad: 'Boru', birim: 'metre', stokId: 'boru' };
const valve = { ad: 'Vana', birim: 'adet', stokId: 'vana' };

/**
 * Joins the segments with slashes, which gives the expected paths their form, such as
 * "randevular/r".
 */
const repository = { path: (...path: string[]) => path.join('/') };

/**
 * Requests get the ids t0, t1 and so on by position, and `used` in the form refers to these. The
 * vehicle holds 5 valves in each test, whether or not any are used. `photoStates` can stay empty
 * even with photos in the form, because nothing here asks `canFinishJob`.
 */
function completionFrom(form: Partial<FinishForm>, requests: Fields[] = []) {
  const customer = { musteriAd: 'Ece Öz', musteriId: 'ece' };
  const job = appointment.read('r', { ...customer, teklifId: 'q', baslama: stored(begun) }, now);
  const vehicle = stockCustodyFromMap('arac_v', { kalemler: { v: { ...valve, miktar: 5 } } }, now);
  const given = requests.map((fields, index) =>
    materialRequest.read(`t${index}`, { tur: 'liste', durum: 'teslim', randevuId: 'r', ...fields }, now),
  );
  const finish = finishOf(
    job,
    { ...emptyFinishForm, ...form },
    {
      photoStates: [],
      material: jobMaterial(given, 'r', vehicle),
      uid: 'usta',
      quantitiesWanted: false,
    },
  );
  return completionOf(finish, now);
}

/**
 * Keyed by path, so the expectations don't depend on the order of the writes. Two writes to one
 * path would collapse into the later one.
 */
function writesOf(form: Partial<FinishForm>, requests?: Fields[]) {
  const technician = { uid: 'usta', name: 'Hasan Çelik' };
  const writes = jobFinishWrites(completionFrom(form, requests), technician, repository);
  return Object.fromEntries(writes.map(({ path, ...write }) => [path, write]));
}

test('a finish changes only what was done, and says when it was begun: the office may have moved it meanwhile', () => {
  const update = { durum: 'tamam', kontrol: 'bekliyor', baslama: begun };
  // Compared as a whole: photos, signature, checklist results and used material must add no field
  // when there are none.
  expect(writesOf({})).toEqual({ 'randevular/r': { update } });
  // Nothing of the vehicle was used in the end.
  expect(Object.keys(writesOf({ vehicle: [{ line: line(valve, 5), typed: '0' }] }))).toEqual([
    'randevular/r',
  ]);
});

test('photos, signature and material go with the job, and each delivery remembers its use', () => {
  // In t0, 7,5 of 10 metres of pipe were used. Its valve has no entry in `used` and so counts as
  // used up. In t1 the typed "0" says that none of the pipe was used.
  const writes = writesOf(
    {
      photos: [{ id: 'p', yol: 'a/p.jpg', tarih: now.getTime() }],
      signature: 'AAAA',
      signer: ' Ece ÖZ ',
      used: { t0: { 0: '7,5' }, t1: { 0: '0' } },
      vehicle: [{ line: line(valve, 5), typed: '2' }],
    },
    [{ kalemler: [line(pipe, 10), line(valve, 1)] }, { kalemler: [line(pipe, 3)] }],
  );
  // The unused pipe of t1 is missing from the job's list, but its delivery records it with 0.
  // Valves from the depot and from the vehicle stay separate lines, told apart by `kaynak`. Only
  // the 2 from the vehicle make a new request, whose id is built from the job and the technician.
  expect(writes).toEqual({
    'randevular/r': {
      update: {
        durum: 'tamam',
        kontrol: 'bekliyor',
        baslama: begun,
        fotolar: union({ id: 'p', yol: 'a/p.jpg', tur: 'sonra', tarih: now }),
        musteriImza: 'AAAA',
        musteriImzaAd: 'Ece ÖZ',
        musteriImzaTarihi: now,
        kullanilan: [
          { ...pipe, miktar: 7.5, kaynak: 'depo' },
          { ...valve, miktar: 1, kaynak: 'depo' },
          { ...valve, miktar: 2, kaynak: 'arac' },
        ],
      },
    },
    'malzemeTalepleri/kullanim_r_usta': {
      set: expect.objectContaining({
        tur: 'kullanim',
        durum: 'teslim',
        tasiyici: 'arac_v',
        teklifId: 'q',
        ustaUid: 'usta',
        kalemler: [{ ...valve, miktar: 2 }],
      }),
    },
    'malzemeTalepleri/t0': {
      update: {
        kullanilan: [
          { ...pipe, miktar: 7.5 },
          { ...valve, miktar: 1 },
        ],
        kullanimTarihi: now,
      },
    },
    'malzemeTalepleri/t1': { update: { kullanilan: [{ ...pipe, miktar: 0 }], kullanimTarihi: now } },
  });
});

test('a device starts its warranties on the day it was installed', () => {
  // The manufacturer's warranty keeps the default of 24 months and ends on 30 December 2028. "yok"
  // is not a number of months, so the other warranty gets no end.
  const typed = {
    ...newInstalledDevice(),
    marka: ' Demirdöküm ',
    iscilikGarantisi: 'yok',
    eklenme: now.getTime(),
  };
  expect(installedDeviceRecord(typed, { id: 'r', musteriId: 'ece' })).toMatchObject({
    kaynakRandevuId: 'r',
    musteriId: 'ece',
    marka: 'Demirdöküm',
    bakimAy: 0,
    kurulumTarihi: now,
    ureticiGarantiBitis: momentAt(2028, 12, 30, 14, 5),
    firmaGarantiBitis: null,
  });
});

// Cases cover the three ways of `withTrade`: a listed kind ("yer tipi kazan"), a trade's name as a
// whole word ("Duvar tipi klima"), and what customers call it ("Ofis sebili"). "Kombili oda" only
// begins with a trade's name and finds none. "Yazıcı" is decided by the listed "Lazer yazıcı",
// which ends with that word.
test.each([
  ['Kombi', 12],
  ['VAİLLANT KOMBİ', 12],
  ['yer tipi kazan', 12],
  ['Duvar tipi klima', 6],
  ['Kombili oda', 0],
  ['Oda termostatı', 0],
  ['Tezgâh altı arıtma cihazı 5 aşamalı', 4],
  ['Arıtma cihazı', 4],
  ['Ofis sebili', 4],
  ['Yazıcı', 9],
  // Said in several trades.
  ['Petek', 0],
  ['Doğalgaz hattı', 0],
  ['Musluk', 0],
  [' ', 0],
])('an installed "%s" is due for maintenance like one that the office enters', (tur, bakimAy) => {
  // The values of `bakimAy` must stay distinct, because the expectation finds the trade by them.
  // The nameless m2 has 3, which no case expects, so a match with it would fail.
  const trades = [
    { id: 'm1', ad: 'Klima', bakimAy: 6 },
    { id: 'kombi', ad: 'Kombi', turler: ['Yer tipi kazan'], bakimAy: 12 },
    { id: 'su-aritma', ad: 'Su arıtma', turler: ['Su sebili'], bakimAy: 4 },
    { id: 'sihhi-tesisat', ad: 'Su tesisatı', bakimAy: 0 },
    { id: 'ofis-makineleri', ad: 'Fotokopi ve yazıcı', turler: ['Lazer yazıcı'], bakimAy: 9 },
    { id: 'm2', ad: '', bakimAy: 3 },
  ].map(({ id, ...fields }) => profession.read(id, fields, now));
  // The brand is the same for each case and has no say: only `tur` is searched.
  const typed = withTrade({ ...newInstalledDevice(), marka: 'Vaillant', tur }, trades);
  const kept = readUnsavedCompletion(unsavedCompletionText(completionFrom({ devices: [typed] })))!;
  const [write] = installedDeviceWrites(kept, repository);
  // With 0 months no trade was found, so `meslekId` has to be "".
  expect(write).toMatchObject({
    set: { bakimAy, meslekId: (bakimAy && trades.find((one) => one.bakimAy === bakimAy)!.id) || '' },
  });
});

test('a device is still known when a refused finish is sent again after a restart', () => {
  const typed = { ...newInstalledDevice(), marka: 'Demirdöküm', seriNo: 'D-7' };
  const kept = readUnsavedCompletion(unsavedCompletionText(completionFrom({ devices: [typed] })))!;
  // The path uses the id that the device got when it was entered, so sending it again writes to
  // the same document. The customer and the job come from the completion, not from the device.
  expect(installedDeviceWrites(kept, repository)).toMatchObject([
    {
      path: `cihazlar/${typed.id}`,
      set: { kaynakRandevuId: 'r', musteriId: 'ece', marka: 'Demirdöküm', seriNo: 'D-7' },
    },
  ]);
});

/**
 * A delivered or carried line as the model holds it. `hazir` and the blank `kaynak` don't appear
 * in the lines that the tests expect to be written.
 */
function line(item: typeof pipe, miktar: number) {
  return { ...item, miktar, hazir: false, kaynak: '' as const };
}
