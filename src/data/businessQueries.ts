import { map } from 'rxjs';
import { watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { compareDates } from '#/kit/text/order';
import { activityLogEntry } from '#/model/activityLogEntry';
import { companyDocument, compareDocumentsByExpiry } from '#/model/companyDocument';
import { labourPay, labourPrices } from '#/model/labourList';
import { profession } from '#/model/profession';
import { readUserProfile } from '#/model/user';

/** The sign-ins of the staff, closed ones too, in the order in which they were opened. */
export const watchStaffAccounts = (repository: DataRepository) => watchAccountTeam(repository.businessId);

export const watchAccountTeam = (businessId: string) =>
  watchList({ path: 'users', filters: [['isletmeUid', '==', businessId]] }, readUserProfile).pipe(
    map((found) =>
      found.sort(
        (a, b) =>
          Number(a.olusturma === null) - Number(b.olusturma === null) ||
          compareDates(a.olusturma, b.olusturma),
      ),
    ),
  );

/** Newest first. */
export const watchActivityLog = (repository: DataRepository, limit: number) =>
  watchList(
    {
      path: 'islemGecmisi',
      filters: [['isletmeUid', '==', repository.businessId]],
      order: '-tarih',
      limit,
    },
    activityLogEntry.read,
  );

/** What expires soonest comes first. */
export const watchCompanyDocuments = (repository: DataRepository) =>
  watchList({ path: repository.path('isletmeBelgeleri') }, companyDocument.read).pipe(
    map((found) => found.sort(compareDocumentsByExpiry)),
  );

export const watchLabourPrices = (repository: DataRepository) =>
  watchOne(repository.path('iscilik', 'fiyatlar'), labourPrices.read).pipe(
    map((found) => found?.kalemler ?? []),
  );

/** What a technician earns for each labour item, by its id. */
export const watchLabourEarnings = (repository: DataRepository) =>
  watchOne(repository.path('iscilik', 'hakedis'), labourPay.read).pipe(map((found) => found?.tutarlar ?? {}));

/** The trades that all businesses choose from, for whoever edits them; everybody else reads the session's. */
export const watchProfessions = () =>
  watchList({ path: 'meslekler' }, profession.read).pipe(
    map((found) => found.sort((a, b) => a.sira - b.sira)),
  );
