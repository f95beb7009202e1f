/*
 * Checks what the vehicle page derives from custody, requests, jobs and server movements, and the
 * rules for returning material. Small builders produce records through the same readers that the
 * model offers, and the vehicle tests override single fields of one shared set of sources. Most
 * expectations rest on the five Vana that this set puts into Ali's vehicle.
 */
import { expect, test } from 'vitest';
import { requestMovementLabel } from '#/materials/movementTexts';
import {
  cancelledJobOfReturn,
  leftoverReturnFields,
  returnedLines,
  returnPrefill,
} from '#/materials/technician/leftoverReturn';
import { vehicleMaterial } from '#/materials/technician/vehicleMaterial';
import { vehicleMovementsFromResult } from '#/materials/technician/vehicleMovements';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import { now } from '#/model/samples.test.support';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { vehicleLevels } from '#/model/vehicleLevels';
import type { Fields } from '#/model/writes';

/**
 * The fixed stokId lets lines from separate calls count as the same material.
 */
const vana = (miktar: number) => ({ ad: 'Vana', miktar, birim: 'adet', stokId: 'k1' });
/**
 * Has no stokId, so the tests also cover lines without one.
 */
const boru = (miktar: number) => ({ ad: 'Boru', miktar, birim: 'metre' });
/**
 * Belongs to "ali" unless the fields say otherwise, as they do for a colleague's delivery further
 * down.
 */
const request = (id: string, fields: Fields) => materialRequest.read(id, { ustaUid: 'ali', ...fields }, now);
/**
 * Lines are keyed by their position, but don't count on that order in the result: the last test
 * passes Vana first and gets Boru first.
 */
const custody = (holder: string, ...lines: Fields[]) =>
  stockCustodyFromMap(holder, { kalemler: Object.fromEntries(lines.map((line, key) => [key, line])) }, now);
/**
 * A technician with his own vehicle: no levels to keep, no movements from a server and nothing
 * under way.
 */
const sources = {
  uid: 'ali',
  custody: custody('ali', vana(5)),
  levels: null,
  openReturns: [],
  ownCustody: null,
  movements: null,
  requests: [],
  jobs: [],
};

test('what is on its way to the depot is no longer there to be used, or returned again', () => {
  // `tasiyici` names the same holder as the custody, so the 3 are taken off its 5 and 2 remain.
  const onItsWay = request('r1', { tur: 'iade', kalemler: [vana(3)], tasiyici: 'ali' });
  const { held, atDepot } = vehicleMaterial({ ...sources, requests: [onItsWay] });
  expect(held.lines).toMatchObject([{ miktar: 2 }]);
  expect(atDepot).toEqual([onItsWay]);
});

test('a cancelled job leaves material behind until something of it was returned', () => {
  const job = appointment.read('is1', { durum: 'iptal', musteriAd: 'Ece Öz' }, now);
  // Lacks zimmeteYazildi on purpose, so that the cases below can show the difference it makes.
  const supplied = { tur: 'liste', durum: 'teslim', randevuId: 'is1', kalemler: [vana(2)] };
  const delivered = request('t1', { ...supplied, zimmeteYazildi: true });
  const left = (...requests: ReturnType<typeof request>[]) =>
    vehicleMaterial({ ...sources, jobs: [job], requests }).leftOfCancelledJobs;
  // Varies what is in the vehicle while the job's delivery stays at 2.
  const usedElsewhere = (inVehicle: number) =>
    vehicleMaterial({
      ...sources,
      custody: custody('ali', vana(inVehicle)),
      jobs: [job],
      requests: [delivered],
    });
  expect(left(delivered)).toMatchObject([{ job: { id: 'is1' }, lines: [{ miktar: 2 }] }]);
  // Of the 2 delivered only 1 is still there, so the leftover shrinks to 1; with none there, the
  // job disappears from the list.
  expect(usedElsewhere(1).leftOfCancelledJobs).toMatchObject([{ lines: [{ miktar: 1 }] }]);
  expect(usedElsewhere(0).leftOfCancelledJobs).toEqual([]);
  // A delivery that was never booked into the vehicle leaves nothing behind.
  expect(left(request('t1', supplied))).toEqual([]);
  // A recorded use settles the job's material, even if the list of what was used is empty.
  expect(left(request('t1', { ...supplied, zimmeteYazildi: true, kullanilan: [] }))).toEqual([]);
  // Any return that names the job ends its claim, here even one with the status "reddedildi".
  expect(left(delivered, request('r1', { tur: 'iade', randevuId: 'is1', durum: 'reddedildi' }))).toEqual([]);
  // What the depot hadn't handed over yet waits for nobody.
  expect(requestMovementLabel(request('t2', { tur: 'liste', randevuIptal: true }))).toBe('İş iptal edildi');
});

test('what a cancelled job left belongs to it, also when he returns it without naming the job', () => {
  // Of the 5 held, 2 were left by the cancelled job.
  const [held, left] = [custody('ali', vana(5)).lines, [{ lines: custody('ali', vana(2)).lines }]];
  const jobOf = (miktar: number) => cancelledJobOfReturn(custody('ali', vana(miktar)).lines, held, left);
  // Three are his own.
  expect([jobOf(3), jobOf(4)]).toEqual([undefined, left[0]]);
  // The job left no Boru, so returning some says nothing about it.
  expect(cancelledJobOfReturn(custody('ali', boru(1)).lines, held, left)).toBeUndefined();
});

test("a colleague's delivery into the common vehicle can be confirmed too", () => {
  const delivery = { tur: 'liste', durum: 'teslim', ustaOnay: 'bekliyor', tarih: now.getTime() };
  // Read with a fresh date instead of `now`, so that finding `now` in the first request points to
  // its own `tarih` and not to this argument.
  const movements = vehicleMovementsFromResult(
    {
      arac: { id: 'v1' },
      talepler: [{ ...delivery, id: 't1', ustaUid: 'ali' }, { ...delivery, id: 't2', ustaUid: 'can' }, {}],
      sayimlar: [{ ad: ' ' }, { ad: 'Vana', miktar: -1, tarih: 0 }],
    },
    new Date(),
  );
  expect(movements?.requests[0]?.tarih).toEqual(now);
  // The count with a blank name is dropped, a date of 0 becomes null, and absent texts become
  // empty ones.
  expect(movements?.counts).toEqual([{ ad: 'Vana', birim: '', miktar: -1, aciklama: '', tarih: null }]);
  // Without a vehicle id the whole result is rejected, although it contains a request.
  expect(vehicleMovementsFromResult({ arac: {}, talepler: [{ id: 't1' }] }, now)).toBeNull();

  // The server's list holds t1 as well, yet it must appear only once; the record without an id
  // must not appear at all.
  const own = request('t1', { durum: 'teslim', ustaOnay: 'bekliyor' });
  const { toConfirm } = vehicleMaterial({ ...sources, requests: [own], movements });
  expect(toConfirm.map(({ id }) => id)).toEqual(['t1', 't2']);
});

test('in a common vehicle the phone knows his own requests, and the server those of colleagues', () => {
  const delivered = { tur: 'liste', durum: 'teslim', tasiyici: 'arac_v1' };
  const toColleague = { ...delivered, ustaUid: 'can', ustaOnay: 'bekliyor', kalemler: [vana(9)] };
  // The server's copy of t1 still waits for confirmation, while the phone's copy is already
  // confirmed; the phone's copy must win.
  const told = [request('t1', { ...delivered, ustaOnay: 'bekliyor' }), request('t2', toColleague)];
  const { moved, missing } = vehicleMaterial({
    ...sources,
    custody: custody('arac_v1'),
    levels: vehicleLevels.read('arac_v1', { kalemler: { k1: { ...vana(0), enAz: 4, enCok: 9 } } }, now),
    requests: [request('t1', { ...delivered, ustaOnay: 'onaylandi' })],
    movements: { requests: told, counts: [] },
  });
  expect(moved.map(({ id, ustaOnay }) => `${id} ${ustaOnay}`)).toEqual(['t1 onaylandi', 't2 bekliyor']);
  // The vehicle holds no Vana and should have at least 4, but the 9 handed to the colleague and
  // not yet confirmed already cover that.
  expect(missing).toEqual([]);
});

test('nobody returns more than he has, and broken material stays off the shelf', () => {
  const held = custody('arac_v1', vana(3), boru(1.5)).lines;
  const [pipe, valve] = held;
  // Pins the order that the typed lists below rely on: Boru first, then Vana.
  expect([pipe?.ad, valve?.ad]).toEqual(['Boru', 'Vana']);
  // A job that left 9 prefills only the 3 that are held, and Boru, which it didn't leave, stays
  // blank.
  expect(returnPrefill(held, [{ ...valve!, miktar: 9 }])).toEqual(['', '3']);
  expect(returnedLines(held, ['', '5'])).toMatchObject([vana(3)]);
  // A negative quantity and an unreadable one both count as nothing to return.
  expect(returnedLines(held, ['-2', 'üç'])).toEqual([]);

  const fields = leftoverReturnFields(
    { holderId: 'arac_v1', lines: returnedLines(held, ['1,5', '']), reason: 'Bozuk çıktı' },
    { uid: 'ali', name: 'Ali Can' },
    now,
  );
  // `adet` counts lines, not quantity, so 1.5 metres of one material give 1.
  expect(fields).toMatchObject({
    tur: 'iade',
    durum: 'bekliyor',
    adet: 1,
    kalemler: [boru(1.5)],
    stokaGeri: false,
    tasiyici: 'arac_v1',
    ustaUid: 'ali',
  });
});
