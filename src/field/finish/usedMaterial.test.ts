/*
 * Pins down how a typed quantity is checked, which deliveries of a job the technician is asked
 * about and what his vehicle still offers. Records are read from plain maps, joined by
 * `jobMaterial`, and the result goes through the functions that make lines, questions and choices.
 * The tests share only the helpers and one moment, and change neither.
 */
import { expect, test } from 'vitest';
import type { FinishForm } from '#/field/finish/finishForm';
import {
  allUsedQuestion,
  deliveredLines,
  deliveredLinesLeftEmpty,
  isUseChanged,
  jobMaterial,
  validateUsedQuantity,
  vehicleChoices,
  vehicleLines,
  withAllUsed,
} from '#/field/finish/usedMaterial';
import type { MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import { stockCustodyFromMap } from '#/model/stockCustody';
import type { Fields } from '#/model/writes';

const now = new Date();
/**
 * The name serves as `stokId` too, so two lines made with the same name stand for the same
 * material.
 */
const line = (ad: string, miktar: number, birim = 'adet'): MaterialLine => ({
  ad,
  miktar,
  birim,
  stokId: ad,
  hazir: false,
  kaynak: '',
});
/**
 * A delivered list of job 'r' unless `fields` says otherwise; they are spread last and so win over
 * the defaults.
 */
const request = (id: string, fields: Fields) =>
  materialRequest.read(
    id,
    { tur: 'liste', durum: 'teslim', ustaUid: 'usta', randevuId: 'r', ...fields },
    now,
  );

// A readable quantity above the maximum is cut down to it with a note, while an unreadable or
// negative one gives null and an error.
test('what is typed as used is a number, and never more than there was', () => {
  const rule = { maximum: 2, unit: 'adet', emptyText: 'boş' };
  const cases: [string, object][] = [
    ['1,5', { value: 1.5 }],
    ['2', { value: 2 }],
    // Some keyboards have only a point; before three digits it means thousands, as everywhere.
    ['1.5', { value: 1.5 }],
    ['1.250', { value: 2, note: 'En çok 2 adet; o kadar sayılır.' }],
    ['2,5', { value: 2, note: 'En çok 2 adet; o kadar sayılır.' }],
    ['-1', { value: null, error: 'Miktarı sayıyla yaz.' }],
    ['abc', { value: null, error: 'Miktarı sayıyla yaz.' }],
    ['  ', { value: null, error: 'boş' }],
  ];
  for (const [typed, checked] of cases) expect(validateUsedQuantity(typed, rule), typed).toEqual(checked);
  expect(validateUsedQuantity('', { ...rule, mayBeEmpty: true })).toEqual({ value: null });

  const gas = { maximum: 8, unit: 'kg', emptyText: 'boş' };
  const inGrams = { value: null, error: 'Kilo yaz: 350 gr ise 0,35.' };
  expect(validateUsedQuantity('350', gas)).toEqual(inGrams);
  // Read as 1350 because three digits follow the point. That is over 8, at least 50, and as grams
  // only 1,35 kg, so he is asked to write kilos.
  expect(validateUsedQuantity('1.350', gas)).toEqual(inGrams);
  // More than he has as grams too, too little for grams, or really so much.
  expect(validateUsedQuantity('9000', gas).value).toBe(8);
  // 35 is below the 50 from which a number is suspected to be grams, so it is cut to 8. The 9000
  // above would be 9 kg even as grams, more than the 8 there are.
  expect(validateUsedQuantity('35', gas).value).toBe(8);
  // The maximum is compared first, so 60 of 60 kg passes without any thought of grams.
  expect(validateUsedQuantity('60', { ...gas, maximum: 60 })).toEqual({ value: 60 });
  // Grams are suspected only where the unit is 'kg'; 350 metres are simply too many.
  expect(validateUsedQuantity('350', { ...rule, unit: 'metre' }).value).toBe(2);
});

test('only what was delivered for this job, confirmed and not booked yet is asked about', () => {
  // Every request below carries the same pipe except the return, so only their state and kind
  // decide which is asked about.
  const kalemler = [line('Boru', 4, 'metre')];
  const material = jobMaterial(
    [
      request('sayildi', { kalemler, ustaOnay: 'onaylandi' }),
      request('sayilmadi', { kalemler, ustaOnay: 'bekliyor' }),
      request('yazildi', { kalemler, kullanilan: [] }),
      request('baska', { kalemler, randevuId: 'x' }),
      request('iade', { kalemler: [line('Dirsek', 1)], tur: 'iade' }),
      request('kullanim', { kalemler, tur: 'kullanim' }),
    ],
    'r',
    null,
  );
  // The others drop out one by one: not confirmed, already booked through `kullanilan`, of another
  // job, a return, and a use.
  expect(material.delivered.map(({ id }) => id)).toEqual(['sayildi']);
  expect(material.unconfirmed.map(({ id }) => id)).toEqual(['sayilmadi']);

  // A blank that was typed replaces the suggested '4', since only a missing entry falls back to
  // it; trimmed, it counts as empty.
  const used = { sayildi: { 0: ' ' } };
  const empty = deliveredLinesLeftEmpty(deliveredLines(material, used, true));
  expect(allUsedQuestion(empty)).toBe(
    'Kullanılan miktarı boş: Boru (teslim 4 metre). Bu malzemenin hepsi bu işte kullanıldı mı?',
  );
  expect(deliveredLines(material, used, false)[0]?.check.error).toMatch(/hiç kullanmadıysan 0 yaz/);
  // `withAllUsed` has put the delivered 4 in place of the blank, so the same line now passes
  // although empty fields no longer may.
  expect(deliveredLines(material, withAllUsed(used, empty), false)[0]).toMatchObject({
    typed: '4',
    check: { value: 4 },
  });
});

test('what a colleague has got for this job is asked about, and nothing is taken for granted', () => {
  const kalemler = [line('Boru', 4, 'metre'), line('Anakart', 1)];
  const taken = [{ talepId: 'h', ustaAd: 'Hasan Çelik', tasiyici: 'arac_v', kalemler }];
  // The team's vehicle holds both men's goods. Of its 9 metres 5 are his and 4 the colleague's, so
  // no pipe is free; of 3 Anakart one is the colleague's and 2 remain.
  const crew = stockCustodyFromMap(
    'arac_v',
    { kalemler: { a: line('Anakart', 3), b: line('Boru', 9, 'metre') } },
    now,
  );
  // The depot has given him pipe of his own.
  const own = request('t', {
    kalemler: [line('Boru', 5, 'metre')],
    ustaOnay: 'onaylandi',
    tasiyici: 'arac_v',
  });
  // His own 5 metres cover the colleague's 4, so that line starts at '0'. He has no Anakart of his
  // own, so that one starts empty and has to be answered.
  const material = jobMaterial([own], 'r', crew, taken);
  const lines = deliveredLines(material, {}, true);
  expect(lines.map(({ requestId, index, typed }) => [requestId, index, typed])).toEqual([
    ['t', 0, '5'],
    // Mostly the depot has replaced his: only who fitted both says so.
    ['h', 0, '0'],
    ['h', 1, ''],
  ]);
  // A suggestion left as it is, '0' and '' included, isn't a change.
  expect(lines.some(isUseChanged)).toBe(false);
  const empty = deliveredLinesLeftEmpty(lines);
  expect(allUsedQuestion(empty)).toBe(
    'Kullanılan miktarı boş: Anakart (Hasan Çelik aldı, 1 adet). Bu malzemenin hepsi bu işte kullanıldı mı?',
  );
  // Index 2 is the colleague's Anakart, the last of the three lines above.
  const checked = (used: FinishForm['used']) => deliveredLines(material, used, false)[2]?.check;
  expect(checked(withAllUsed({}, empty))).toEqual({ value: 1 });
  expect(checked({ h: { 1: '0' } })).toEqual({ value: 0 });
  expect(checked({})?.error).toMatch(/hiç kullanmadıysan 0 yaz/);
  // They drive together: it isn't offered as the vehicle's own besides.
  expect(vehicleChoices(material, [], 'usta').map(({ line, free }) => [line.ad, free])).toEqual([
    ['Anakart', 2],
  ]);

  // He fetched one metre more, and has the colleague's four: nobody knows how much of those he took.
  const more = jobMaterial([{ ...own, kalemler: [line('Boru', 1, 'metre')] }], 'r', crew, taken);
  // His 1 metre no longer covers the colleague's 4, so nothing is suggested for those until he
  // types.
  const both = { h: { 0: '4' } };
  expect(deliveredLines(more, {}, true).map(({ typed }) => typed)).toEqual(['1', '', '']);
  // The Anakart stays null without failing, because empty fields are still allowed here.
  expect(deliveredLines(more, both, true).map(({ check }) => check.value)).toEqual([1, 4, null]);
});

test('material of the job that lies in the vehicle isn’t offered a second time', () => {
  const vehicle = stockCustodyFromMap(
    'usta',
    { kalemler: { a: line('Vana', 5), b: line('Bant', 1), c: line('Dirsek', 2) } },
    now,
  );
  // Takes 3 of the 5 Vana and the only Bant, so 2 Vana are free and Bant isn't offered at all.
  const delivered = request('t', { kalemler: [line('Vana', 3), line('Bant', 1)], ustaOnay: 'onaylandi' });
  const material = jobMaterial([delivered], 'r', vehicle);
  const offered = vehicleChoices(material, [], 'usta');
  expect(offered.map((choice) => [choice.line.ad, choice.free])).toEqual([
    ['Dirsek', 2],
    ['Vana', 2],
  ]);
  // Index 1 is Vana. Once it is among the uses it is no longer offered, and the 3 typed for it
  // count as the 2 that are free.
  const uses = [{ line: offered[1]!.line, typed: '3' }];
  expect(vehicleChoices(material, uses, 'usta').map((choice) => choice.line.ad)).toEqual(['Dirsek']);
  expect(vehicleLines(material, uses, 'usta')[0]?.check.value).toBe(2);
});

test('while the depot looks at a correction, what he has counted can be used', () => {
  const vehicle = stockCustodyFromMap('usta', { kalemler: { a: line('Vana', 5) } }, now);
  // 10 were sent and he counted 9, which the depot has yet to agree to.
  const disputed = request('t', {
    kalemler: [line('Vana', 10)],
    ustaOnay: 'duzeltme',
    duzeltme: [line('Vana', 9)],
  });
  const material = jobMaterial([disputed], 'r', vehicle);
  // The corrected 9 is both the suggestion and the maximum, so the 10 typed next counts as 9.
  expect(deliveredLines(material, {}, false)).toMatchObject([{ requestId: 't', index: 0, left: 9 }]);
  expect(deliveredLines(material, { t: { 0: '10' } }, false)[0]?.check.value).toBe(9);
  // None of it is in the vehicle's book yet: what lies there is his to use besides.
  expect(vehicleChoices(material, [], 'usta').map(({ free }) => free)).toEqual([5]);
});

test('what left the vehicle before the job was finished isn’t taken for used', () => {
  // Dated one millisecond after the epoch, which leaves room for a return dated before it in the
  // last case.
  const delivered = (id: string, miktar: number) =>
    request(id, {
      kalemler: [line('Boru', miktar, 'metre')],
      ustaOnay: 'onaylandi',
      zimmeteYazildi: true,
      tarih: { toDate: () => new Date(1) },
    });
  // Gives the suggested quantities when the vehicle's book still has `left` metres and 3 metres
  // went away; `gone` turns that return into another kind of departure.
  const used = (left: number, deliveries: MaterialRequestRecord[], gone: Fields) => {
    const vehicle = stockCustodyFromMap('usta', { kalemler: { a: line('Boru', left, 'metre') } }, now);
    const iade = request('i', {
      tur: 'iade',
      randevuId: '',
      kalemler: [line('Boru', 3, 'metre')],
      ...gone,
    });
    return deliveredLines(jobMaterial([...deliveries, iade], 'r', vehicle), {}, false).map(
      ({ typed }) => typed,
    );
  };
  // 10 were delivered but only 7 are still in the book, so 7 is suggested.
  expect(used(7, [delivered('t', 10)], {})).toEqual(['7']);
  // The 12 are shared out in order: the first delivery takes its 10, and 2 are left for the
  // second, though it had 5.
  expect(used(12, [delivered('t', 10), delivered('ek', 5)], {})).toEqual(['10', '2']);
  // Another job took it; this one did, in a finish that is sent again.
  expect(used(7, [delivered('t', 10)], { tur: 'kullanim', randevuId: 'baska' })).toEqual(['7']);
  // A use booked for this very job isn't counted as a departure, so the full 10 stand.
  expect(used(7, [delivered('t', 10)], { tur: 'kullanim', randevuId: 'r' })).toEqual(['10']);
  // What was brought back from this job isn't made up for by what else he carries.
  expect(used(7, [delivered('t', 3)], { randevuId: 'r' })).toEqual([]);
  // Of 2 and 5 delivered, 3 came back: the first delivery is used up and drops out, the second
  // keeps 4. The 9 in the vehicle don't raise that.
  expect(used(9, [delivered('t', 2), delivered('ek', 5)], { randevuId: 'r' })).toEqual(['4']);
  // On its way back, or still with him since the job takes place after all: then he says that he has used it.
  const onItsWay = { randevuId: 'r', durum: 'bekliyor' };
  // An open return leaves the line in the list, so he can still enter up to 3, but the suggestion
  // reckons with all of it gone.
  expect(used(7, [delivered('t', 3)], onItsWay)).toEqual(['0']);
  const givenAnew = { ...delivered('anew', 3), teslimTarih: new Date(now.getTime() + 1) };
  // Delivered after the return, the new goods let that return count in full: 3 and 3 less 3 leaves
  // one line of 3.
  expect(used(7, [delivered('t', 3), givenAnew], onItsWay)).toEqual(['3']);
  // It came from other material in the vehicle; it was refused; it had gone before this was delivered.
  expect(used(10, [delivered('t', 10)], {})).toEqual(['10']);
  // A refused return took nothing away, so the book's 7 isn't looked at and the whole delivery is
  // suggested.
  expect(used(7, [delivered('t', 10)], { durum: 'reddedildi' })).toEqual(['10']);
  expect(used(7, [delivered('t', 10)], { tarih: { toDate: () => new Date(0) } })).toEqual(['10']);
});
