import { map } from 'rxjs';
import { type Question, readNow, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { compareByNamePlain } from '#/kit/text/order';
import { checklist } from '#/model/checklist';
import { compareContractsByVisit, contract, contractIdFromVisitId } from '#/model/contract';
import { savedSignature } from '#/model/savedSignature';

/** The next visit comes first. */
const contracts = (repository: DataRepository, question: Omit<Question, 'path'> = {}) =>
  watchList({ path: repository.path('sozlesmeler'), ...question }, contract.read).pipe(
    map((found) => found.sort(compareContractsByVisit)),
  );

export const watchContracts = (repository: DataRepository) => contracts(repository);

export const watchContractsOfCustomer = (repository: DataRepository, customerId: string) =>
  contracts(repository, { filters: [['musteriId', '==', customerId]], limit: 50 });

export const watchContract = (repository: DataRepository, id: string) =>
  watchOne(repository.path('sozlesmeler', id), contract.read);

/** For an editor that stood open. */
export const contractAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('sozlesmeler', id), contract.read);

/** Null for a visit that no contract brought. */
export async function contractOfVisit(repository: DataRepository, visitId: string) {
  const id = contractIdFromVisitId(visitId);
  return id ? contractAsOfNow(repository, id) : null;
}

export const watchChecklists = (repository: DataRepository) =>
  watchList({ path: repository.path('kontrolListeleri') }, checklist.read).pipe(
    map((found) => found.sort(compareByNamePlain)),
  );

/** By the signer's uid; the owner's stands for the business. */
export const watchSavedSignature = (repository: DataRepository, uid: string) =>
  watchOne(repository.path('imzalar', uid), savedSignature.read);
