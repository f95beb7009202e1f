import { afterEach, expect, test, vi } from 'vitest';
import {
  type ContractForm,
  contractEdits,
  contractFormOf,
  movableVisit,
  newContract,
} from '#/contracts/upkeep/contractForm';
import { overlappingFees, periodFeeDebt } from '#/contracts/upkeep/periodFees';
import { addDays, addMonths, atTime, momentAt } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { compareAppointmentsByTime } from '#/model/appointmentState';
import type { CollectionName } from '#/model/collections';
import { type ContractRecord, contract } from '#/model/contract';
import { contractRowTexts } from '#/model/contractRow';
import { latestContractVisits } from '#/model/contractVisits';
import { customer } from '#/model/customer';
import { job, jobToMap } from '#/model/job';
import type { RecordKind, Shape } from '#/model/record';
import { contractVisits, followContract } from '#cloud/functions/jobs/contractVisits';
import { followAppointment } from '#cloud/functions/jobs/followAppointment';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

afterEach(() => void vi.useRealTimers());

test('through a year and its renewal, calendar, fees and contract tell the same', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentAt(2027, 1, 4, 10) });
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile: { isletme: true } }), {
    triggers: [followContract, followAppointment],
  });
  const all = <S extends Shape>(name: CollectionName, kind: RecordKind<S>) =>
    cloud.store
      .query({ parent: 'users/patron', query: { from: [{ collectionId: name }] } })
      .map(({ path }) => kind.read(path.split('/').at(-1)!, cloud.stored(path)!, new Date()));
  const stored = () => all('sozlesmeler', contract)[0]!;
  const visits = () => all('randevular', appointment).sort(compareAppointmentsByTime);
  const days = () => visits().map(({ zaman }) => formatDateDdMmYyyy(zaman));

  const path = 'users/patron/sozlesmeler/s1';
  const ece = customer.read('ece', { ad: 'Ece Öz' }, new Date());
  /** As an editor that was opened with this contract saves it. */
  async function save(changes: Partial<ContractForm>, opened: ContractRecord = stored()) {
    const openVisit = latestContractVisits(visits()).get('s1');
    const form = { ...contractFormOf(opened, new Date(), movableVisit(openVisit, opened)), ...changes };
    const update = contractEdits(form, { customer: ece, stored: opened, openVisit, durum: 'aktif' });
    await cloud.write('ofis', { path, update });
  }
  const overlapping = () => overlappingFees(stored(), new Date(), all('isler', job));
  async function charge() {
    const debt = periodFeeDebt(stored(), new Date(), new Date());
    await cloud.write('patron', { path: `users/patron/isler/${debt.id}`, set: jobToMap(debt) });
  }
  /** Every night the server looks at the contracts; who has a visit in the calendar gets it done that day. */
  async function liveUntil(end: Date) {
    for (let day = addDays(new Date(), 1); day <= end; day = addDays(day, 1)) {
      vi.setSystemTime(atTime(day, 4));
      await contractVisits.run(cloud.cloudAt(new Date()));
      vi.setSystemTime(atTime(day, 18));
      for (const { id, zaman, durum } of visits()) {
        if (durum === 'bekliyor' && zaman < new Date())
          await cloud.write('usta', { path: `users/patron/randevular/${id}`, update: { durum: 'tamam' } });
      }
    }
  }

  const form = { ...contractFormOf(undefined, new Date()), ad: 'Klima', fee: '12.000', renewsItself: true };
  const set = newContract({ ...form, periyotAy: 3, sonrakiZiyaret: momentAt(2027, 1, 7) }, ece);
  await cloud.write('ofis', { path, set });
  await charge();
  const asOpened = stored();
  await save({ sonrakiZiyaret: momentAt(2027, 1, 11, 9) });
  await save({ fee: '15.000' });
  await save({ not: 'Anahtar kapıcıda' }, asOpened);
  expect(days()).toEqual(['11.01.2027']);
  expect(contractRowTexts(stored(), new Date(), visits()[0]!.zaman).detail).toBe(
    '3 ayda bir · takvimde 11 Ocak · sonraki 11 Nisan · 15.000\u00a0₺ dönemlik',
  );

  await liveUntil(momentAt(2028, 1, 15));
  expect(days()).toEqual(['11.01.2027', '11.04.2027', '11.07.2027', '11.10.2027', '11.01.2028']);
  expect(stored()).toMatchObject({ ziyaretSayisi: 5, durum: 'aktif', not: 'Anahtar kapıcıda' });
  expect(stored().bitis).toEqual(momentAt(2029, 1, 4));

  expect(overlapping()).toEqual([]);
  await charge();
  const fees = [12_000, 15_000];
  expect(all('isler', job).map(({ iscilik }) => iscilik)).toEqual(fees);
  // Moved by three months, the running year lies over both that were charged.
  await save({ bitis: addMonths(stored().bitis!, 3) });
  expect(overlapping().map(({ debt }) => debt.iscilik)).toEqual(fees);
});
