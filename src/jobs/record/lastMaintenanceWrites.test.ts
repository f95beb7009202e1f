/*
 * Plays out four ways to end a visit and checks that the device's last maintenance doesn't depend
 * on which of the first three was taken. For each wording a test cloud is opened with one device
 * per road; the visit is stored as planned, the road's writes follow, and at the end the stored
 * devices are read. The date can come from the phone's own writes or from `rememberVisit`, the one
 * trigger registered here, so both have to agree on what counts as maintenance.
 */
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { watchOne } from '#/data/query';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { completionOf } from '#/field/finish/completionOf';
import { emptyFinishForm } from '#/field/finish/finishForm';
import { finishOf } from '#/field/finish/finishState';
import { jobFinishWrites } from '#/field/finish/jobFinishWrites';
import { jobMaterial } from '#/field/finish/usedMaterial';
import { openingJobForm } from '#/jobs/jobForm/jobForm';
import { jobFromForm } from '#/jobs/jobForm/jobFromForm';
import { finishedJobWrites } from '#/jobs/record/finishedJobWrites';
import { lastMaintenanceWrites } from '#/jobs/record/lastMaintenanceWrites';
import { unpricedWorkWrites } from '#/jobs/record/unpricedWorkWrites';
import { momentAt } from '#/kit/text/calendar';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { owner } from '#/model/samples.test.support';
import { maintenanceWorkKindsFor, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { onlyDeviceMaintained } from '#/model/serviceCategories/onlyDeviceMaintained';
import type { Write } from '#/model/writes';
import { rememberVisit } from '#cloud/functions/jobs/rememberVisit';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

// The module is replaced as a whole; `watchOne` gets its answer inside the test, from that test's
// own cloud.
vi.mock('#/data/query', () => ({ watchOne: vi.fn() }));

const now = momentAt(2027, 1, 2, 15);
const repository = repositoryFor(owner);
const writing = { repository, newId: () => 'yeni', now };
const trades = { chosen: ['kombi', 'su-aritma'], professions: [] };

/** As the office writes it from what was planned. */
function jobOf(visit: AppointmentRecord, one: CustomerDeviceRecord) {
  const opened = { customerId: 'ece', appointment: visit };
  const vocabulary = {
    workKinds: workKindsForDevice(trades, one),
    maintenanceWorkKinds: maintenanceWorkKindsFor(trades, one),
  };
  // The form is passed on just as it opens, so the job holds what the visit and the device suggest
  // and nothing typed by hand.
  const form = openingJobForm(opened, vocabulary, true, now);
  return jobFromForm({ id: `is_${visit.id}`, form, opened, devices: [one], formNo: null });
}

/** What phones write once the work is done. */
const roads: ((visit: AppointmentRecord, one: CustomerDeviceRecord) => Write[] | Promise<Write[]>)[] = [
  async function asWrittenJob(visit, one) {
    const job = jobOf(visit, one);
    const change = { deviceId: one.id, before: null, after: job };
    // As in `finishJobWithPayment`, the device is followed only if the job has one.
    const ofDevice = job.cihazId ? await lastMaintenanceWrites(repository, change) : [];
    return [...finishedJobWrites({ job, customerName: '' }, writing), ...ofDevice];
  },
  function withPriceLeftToOthers(visit, one) {
    // These writes don't touch the device, so its date has to come from the trigger.
    return unpricedWorkWrites(visit, jobOf(visit, one), writing);
  },
  function endedByTechnician(visit) {
    const known = { photoStates: [], material: jobMaterial([], visit.id, null), uid: 'hasan' };
    const finish = finishOf(visit, emptyFinishForm, { ...known, quantitiesWanted: false });
    return jobFinishWrites(completionOf(finish, now), { uid: 'hasan', name: 'Hasan Çelik' }, repository);
  },
  function byContract() {
    // This road must stay last: the visit ids, the contract's device and the final expectation
    // count on its place.
    return [{ path: repository.path('randevular', 'soz_s1_20270102'), update: { durum: 'tamam' } }];
  },
];

// The same words count by trade: 'Filtre değişimi' is maintenance for 'su-aritma' but not for
// 'kombi'. `choosesDevice` is the stricter of the two: 'Montaj' sets the date, yet doesn't pick
// out the device by its words.
test.each([
  ['kombi', 'KOMBİ BAKIMI', { choosesDevice: true, counts: true }],
  ['kombi', 'Yıllık bakım, Parça değişimi', { choosesDevice: true, counts: true }],
  ['su-aritma', 'Filtre değişimi', { choosesDevice: true, counts: true }],
  ['su-aritma', 'Musluk damlatıyor, tezgâh altı filtre değişimi', { choosesDevice: true, counts: true }],
  ['kombi', 'Montaj', { choosesDevice: false, counts: true }],
  ['kombi', 'Filtre değişimi', { choosesDevice: false, counts: false }],
  ['su-aritma', 'Filtre değişiminden sonra su akıtıyor', { choosesDevice: false, counts: false }],
])('%s, "%s", planned and done: %o', async (meslekId, aciklama, { choosesDevice, counts }) => {
  const ids = roads.map((_, index) => `c${index}`);
  const visits = [...ids.slice(0, -1), 'soz_s1_20270102'];
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      documents: {
        'musteriler/ece': {},
        'sozlesmeler/s1': { cihazIdler: [ids.at(-1)] },
        ...Object.fromEntries(
          ids.map((id) => [`cihazlar/${id}`, { musteriId: 'ece', meslekId, bakimAy: 12 }]),
        ),
      },
    }),
    { triggers: [rememberVisit] },
  );
  const stored = (id: string) => device.read(id, cloud.stored(repository.path('cihazlar', id))!, now);
  // `of` emits at once, so `lastMaintenanceWrites` gets the device as the cloud holds it at the
  // moment of the call.
  vi.mocked(watchOne).mockImplementation((path) => of(stored(path.split('/').at(-1)!)) as never);

  for (const [index, road] of roads.entries()) {
    const one = stored(ids[index]!);
    expect(onlyDeviceMaintained(aciklama, [one], trades)).toBe(choosesDevice ? one.id : null);
    const planned = { musteriId: 'ece', aciklama, zaman: { toDate: () => now }, cihazId: one.id };
    const visit = appointment.read(visits[index]!, planned, now);
    const path = repository.path('randevular', visit.id);
    // The planned visit is stored first, since a road such as `byContract` updates it and doesn't
    // create it.
    await cloud.write('patron', { path, set: appointment.whole(visit) });
    await cloud.write('patron', ...(await road(visit, one)));
  }
  // A device without a date gives undefined here, which equals no time and so reads as not
  // maintained.
  const maintained = ids.map((id) => stored(id).sonBakim?.getTime() === now.getTime());
  // A contract's visit is maintenance, whatever its words.
  expect(maintained).toEqual([counts, counts, counts, true]);
});
