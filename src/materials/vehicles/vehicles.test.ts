import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { levelRowsOf, levelsFromRows, rowsFromVehicle } from '#/materials/vehicles/levelRows';
import {
  handedOverBy,
  isUnsettledDelivery,
  movementHeading,
  usageNoteForLine,
} from '#/materials/vehicles/movementCard';
import { restockFields } from '#/materials/vehicles/restockRequest';
import { transferFields, transferId } from '#/materials/vehicles/transferRequest';
import { normalisedPlate, vehicleProblem } from '#/materials/vehicles/vehicleForm';
import { vehicleInView } from '#/materials/vehicles/vehicleInView';
import { vehicleRows } from '#/materials/vehicles/vehicleRows';
import { materialRequest } from '#/model/materialRequest';
import { now, stored } from '#/model/samples.test.support';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { teamVehicle } from '#/model/teamVehicle';
import { vehicleLevelChanges, vehicleLevels } from '#/model/vehicleLevels';
import { type Fields, removed } from '#/model/writes';

const line = (stokId: string | null, ad: string, miktar: number, birim = 'adet') => ({
  stokId,
  ad,
  miktar,
  birim,
});
const custody = (id: string, lines: Fields[], more: Fields = {}) =>
  stockCustodyFromMap(id, { kalemler: { ...lines }, ...more }, now);
const request = (fields: Fields) => materialRequest.read('r', fields, now);
const levels = (id: string, enAz: number, enCok: number) =>
  vehicleLevels.read(id, { kalemler: { f: { stokId: 'f', ad: 'Filtre', enAz, enCok } } }, now);
const team = teamVehicle.read('1', { ad: 'Ekip 1', plaka: '34 ABC 12', uyeler: ['ali', 'gone'] }, now);
const member = (ad: string) => ({ ad, departmanlar: ['usta'], randevuVerir: false, durdu: false });

test('the list shows teams first, and a member only while something is left in his own vehicle', () => {
  const technicians = ['ali', 'can', 'ece'].map((uid) => ({ uid, ...member(uid) }));
  const sources = {
    technicians: technicians as never,
    staffNames: new Map(technicians.map(({ uid, ad }) => [uid, ad])),
    vehicles: [{ ...team, uyeler: ['ali', 'can', 'gone'] }],
    custody: new Map(
      [
        custody('ali', [line('f', 'Filtre', 1)]),
        custody('arac_1', [line('f', 'Filtre', 2)]),
        custody('gone', [line('f', 'Filtre', 3)], { ustaAd: 'Sedat' }),
        custody('gone2', []),
      ].map((one) => [one.id, one]),
    ),
    levels: new Map([levels('arac_1', 3, 6), levels('ali', 3, 6)].map((one) => [one.id, one])),
    // Already asked for, by a member and for the team's vehicle.
    requests: [request({ tur: 'liste', ustaUid: 'ali', kalemler: [line('f', 'Filtre', 4)] })],
    archive: [],
  };
  expect(vehicleRows(sources)).toEqual({
    shared: [
      { holderId: 'arac_1', title: 'Ekip 1 · 34 ABC 12', detail: 'ali, can · Filtre 2 adet', missing: 0 },
    ],
    own: [
      {
        holderId: 'ali',
        title: 'ali',
        detail: 'Ekip 1 ekip aracında · üzerinde kalan: Filtre 1 adet',
        missing: 1,
      },
      { holderId: 'ece', title: 'ece', detail: 'Araçta malzeme yok', missing: 0 },
      // Nobody drives it any more, but what lies there is worth money.
      {
        holderId: 'gone',
        title: 'Sedat',
        detail: 'Artık usta değil · üzerinde kalan: Filtre 3 adet',
        missing: 0,
      },
    ],
  });
});

test('a holder is a team vehicle, a technician with or without one, or gone', () => {
  const left = { ...member('Sedat'), durdu: true };
  const business = { ekip: { ali: member('Ali'), can: member('Can'), left } } as never;
  expect(vehicleInView('arac_1', [team], business)).toMatchObject({ isShared: true, name: 'Ekip 1' });
  expect(vehicleInView('arac_2', [team], business)).toBeNull();
  // What is sent to Ali now ends in the team's vehicle.
  expect(vehicleInView('ali', [team], business)).toMatchObject({ sharedVehicle: team, members: [] });
  expect(vehicleInView('can', [team], business)).toMatchObject({
    sharedVehicle: undefined,
    members: ['can'],
    isFormer: false,
  });
  expect(vehicleInView('gone', [], business, 'Sedat')).toMatchObject({ name: 'Sedat', isFormer: true });
  expect(vehicleInView('left', [], business)).toMatchObject({ name: 'Sedat', isFormer: true });
});

test('levels are saved without empty rows, and refused when they contradict themselves', () => {
  const row = (least: string, most: string) => ({ stokId: 'f', ad: 'Filtre', birim: 'adet', least, most });
  const saved = (least: string, most: string) => levelsFromRows([row(least, most)]);
  expect(saved('4', '')).toMatchObject({ lines: [{ stokId: 'f', enAz: 4, enCok: 0 }] });
  expect(saved('0,5', '1250')).toMatchObject({ lines: [{ enAz: 0.5, enCok: 1250 }] });
  expect(saved('0', '')).toEqual({ lines: [] });
  expect(saved('4', '3')).toEqual({ problem: 'Filtre: en çok, en azdan küçük olamaz.' });
  expect(saved('-1', '3')).toEqual({ problem: 'Filtre: eksi miktar yazılmaz.' });
  expect(saved('4', '5 kutu')).toEqual({ problem: 'Filtre: "5 kutu" okunamadı; miktarı sayıyla yaz.' });

  const opened = levelRowsOf(levels('ali', 1250, 0));
  expect(opened).toEqual([row('1250', '')]);
  const inVehicle = custody('ali', [
    line('f', 'Filtre', 1),
    line('b', 'Boru', 2.5, 'metre'),
    line(null, 'Vida', 9),
  ]);
  expect(rowsFromVehicle(inVehicle, opened)).toEqual([
    { stokId: 'b', ad: 'Boru', birim: 'metre', least: '2,5', most: '2,5' },
  ]);
});

test('of the levels only changed lines are written: a colleague may have added some meanwhile', () => {
  const before = levels('ali', 4, 6);
  const [filter] = Object.values(before.kalemler);
  const pipe = { stokId: 'b', ad: 'Boru', birim: 'metre', enAz: 5, enCok: 0 };
  const written = (...lines: (typeof pipe)[]) => vehicleLevelChanges(before, lines, 'Kemal').kalemler;
  expect(written(filter!)).toBeUndefined();
  expect(written(filter!, pipe)).toEqual({ b: pipe });
  expect(written({ ...filter!, enCok: 9 })).toMatchObject({ f: { enAz: 4, enCok: 9 } });
  expect(written()).toEqual({ f: removed });
});

test('a plate is stored as it is read on the vehicle; a name has an end', () => {
  expect(normalisedPlate('  34 abc   ij12 ')).toBe('34 ABC IJ12');
  const problem = (ad: string, uyeler: string[] = []) => vehicleProblem({ ad, plaka: '', uyeler });
  expect(problem('e'.repeat(60))).toBeUndefined();
  expect(problem('e'.repeat(61))).toBe('Ad en çok 60 harf olur.');
  expect(problem('  ')).toBe('Aracın adını yaz (ör. Ekip 1).');
  expect(problem('Ekip', new Array(21).fill('x'))).toBe('Bir araca en çok 20 usta bağlanır.');
});

test('what the depot and the server get: a list to prepare, and a transfer that is settled and moves once', () => {
  const receiver = { uid: 'ali', ad: 'Ali' };
  const held = custody('ali', [line('f', 'Filtre', 2)], { guncelleme: stored(now) });
  const restock = { lines: held.lines, receiver, by: 'Kemal' };
  const list = restockFields({ ...restock, holderId: '' }, now);
  expect(list).toMatchObject({
    tur: 'liste',
    durum: 'bekliyor',
    adet: 1,
    ustaUid: 'ali',
    neden: 'Araç yenileme',
  });
  expect(list).not.toHaveProperty('tasiyici');
  expect(restockFields({ ...restock, holderId: 'arac_1' }, now)).toHaveProperty('tasiyici', 'arac_1');

  expect(transferFields(receiver, held.lines, team, 'Kemal', now)).toMatchObject({
    tur: 'aktarma',
    durum: 'teslim',
    ustaUid: 'ali',
    tasiyici: 'arac_1',
    kalemler: [line('f', 'Filtre', 2)],
    teslimEdenAd: 'Kemal',
  });
  const booked = custody('ali', [], { guncelleme: stored(momentAt(2026, 12, 30, 11)) });
  const onAnotherPhone = custody('ali', [line('f', 'Filtre', 2)], { guncelleme: stored(now) });
  expect(transferId(onAnotherPhone)).toBe(transferId(held));
  expect(transferId(booked)).not.toBe(transferId(held));
});

test('a movement says what became of each line, and who still has to answer', () => {
  const [pipe, screw] = [line(null, 'Boru', 3, 'metre'), line(null, 'Boru', 3)];
  const used = request({
    tur: 'liste',
    durum: 'teslim',
    teslimEdenAd: 'Kemal',
    ustaAd: 'Ali',
    neden: 'Yetmedi',
    tarih: stored(now),
    kullanilan: [{ ...pipe, miktar: 0.5 }],
  });
  const asLine = { ...pipe, hazir: false, kaynak: '' } as const;
  expect(usageNoteForLine(used, asLine)).toBe('İşte kullanıldı: 50 cm');
  expect(usageNoteForLine(used, { ...asLine, ...screw })).toBe('İşte kullanılmadı');
  expect(usageNoteForLine({ ...used, kullanilan: null }, asLine)).toBeNull();
  expect(movementHeading(used, true)).toBe('30 Aralık · Ali · Yetmedi');
  expect(handedOverBy(used)).toBe('Teslim eden: Kemal');
  expect(isUnsettledDelivery(used)).toBe(false);
  expect(isUnsettledDelivery({ ...used, ustaOnay: 'duzeltme' })).toBe(true);
  expect(isUnsettledDelivery({ ...used, tur: 'iade', ustaOnay: 'duzeltme' })).toBe(false);
});
