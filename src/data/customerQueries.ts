import { combineLatest, map, type Observable } from 'rxjs';
import type { ShownList } from '#/data/line/StoreLine';
import { countOf, type Question, readList, readListSoon, readNow, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { isListKept, watchKnownList } from '#/data/watchKnownList';
import { compareByDateDescending, compareDates, newestOnce } from '#/kit/text/order';
import { type CustomerRecord, customer, recordsOfCustomer } from '#/model/customer';
import { device } from '#/model/device';
import { type WorkshopIntake, workshopIntake } from '#/model/workshopIntake';

/** Sales staff find only their own customers. */
const customers = (repository: DataRepository): Question => ({
  path: repository.path('musteriler'),
  filters: repository.scopeToCurrentUser('satisciUid'),
});
/** Whoever was worked for last comes first. */
export const watchCustomers = (repository: DataRepository, inPieces: ShownList = {}) =>
  watchKnownList({ ...customers(repository), inPieces }, customer.read, repository.person.id).pipe(
    map((found) => found.sort((a, b) => compareDates(b.guncelleme, a.guncelleme))),
  );

/** To see whether somebody is there already: a new phone takes its time to store them all. Empty where it has them. */
export const firstCustomers = async (repository: DataRepository): Promise<CustomerRecord[]> =>
  (await isListKept(customers(repository), repository.person.id))
    ? []
    : readList(customers(repository), customer.read, 'pastStore');

/** For editors that stood open: what they are about may have been deleted. */
export const customerAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('musteriler', id), customer.read);

export const watchCustomer = (repository: DataRepository, id: string) =>
  watchOne(repository.path('musteriler', id), customer.read);

export const watchDevices = (repository: DataRepository, inPieces: ShownList = {}) =>
  watchKnownList({ path: repository.path('cihazlar'), inPieces }, device.read, repository.person.id);

export const watchDevice = (repository: DataRepository, id: string) =>
  watchOne(repository.path('cihazlar', id), device.read);

export const deviceAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('cihazlar', id), device.read);

/** "2 iş kaydı, 1 teklif"; "" for a customer who may be deleted. Needs a connection. */
export async function countCustomerRecords(repository: DataRepository, customerId: string): Promise<string> {
  const counted = await Promise.all(
    Object.entries(recordsOfCustomer).map(async ([collection, word]) => {
      const path = repository.path(collection as keyof typeof recordsOfCustomer);
      const count = await countOf({ path, filters: [['musteriId', '==', customerId]] });
      return count > 0 ? `${count} ${word}` : '';
    }),
  );
  return counted.filter(Boolean).join(', ');
}

/** The latest hundred devices that were taken into the workshop, and all that are still there. */
export function watchWorkshopIntakes(repository: DataRepository): Observable<WorkshopIntake[]> {
  const path = repository.path('atolyeKayitlari');
  const stillThere: Question = { path, filters: [['durum', 'in', ['atolyede', 'hazir']]] };
  return combineLatest([
    watchList(stillThere, workshopIntake.read),
    watchList({ path, order: '-tarih', limit: 100 }, workshopIntake.read),
  ]).pipe(map((found) => newestOnce(...found)));
}

export const watchWorkshopIntakesOfCustomer = (repository: DataRepository, customerId: string) =>
  watchList(
    {
      path: repository.path('atolyeKayitlari'),
      filters: [['musteriId', '==', customerId]],
      limit: 200,
    },
    workshopIntake.read,
  ).pipe(map((found) => found.sort(compareByDateDescending)));

export const workshopIntakeAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('atolyeKayitlari', id), workshopIntake.read);

export const watchWorkshopIntake = (repository: DataRepository, id: string) =>
  watchOne(repository.path('atolyeKayitlari', id), workshopIntake.read);

/** For accounts that number on the phone; 0, "no number yet", when not even the phone's copy can be read. */
export async function nextWorkshopIntakeNumber(repository: DataRepository): Promise<number> {
  const highest = { path: repository.path('atolyeKayitlari'), order: '-no', limit: 1 };
  try {
    const [last] = await readListSoon(highest, workshopIntake.read);
    return (last?.no ?? 0) + 1;
  } catch (error) {
    console.error('Atölye numarası okunamadı: ', error);
    return 0;
  }
}
