import { map } from 'rxjs';
import { watchList, watchOne } from '#/data/query';
import { watchWholeList } from '#/data/watchWholeList';
import { compareByDateDescending, compareDates } from '#/kit/text/order';
import { backupAccount, nightlyBackup } from '#/model/backupStatus';
import { deletionLogEntry } from '#/model/deletionLogEntry';
import { lead } from '#/model/lead';
import { isEmployeeUser, readUserProfile } from '#/model/user';

// For those who run Ortafel itself: they stand above all businesses and belong to none.

/** Newest first; employees belong to their business. Whole, as they are counted: the phone keeps only a few. */
export const watchAllAccounts = () =>
  watchWholeList({ path: 'users' }, readUserProfile).pipe(
    map(({ records }) =>
      records
        .filter((one) => one.rol !== 'admin' && !isEmployeeUser(one))
        .sort((a, b) => compareDates(b.olusturma, a.olusturma)),
    ),
  );

export const watchAccount = (uid: string) => watchOne(`users/${uid}`, readUserProfile);

export const watchProspectMeetings = () => watchList({ path: 'gorusmeler' }, lead.read);

export const watchLead = (id: string) => watchOne(`gorusmeler/${id}`, lead.read);

/** What was deleted of one business, newest first. */
export const watchAccountDeletionLog = (uid: string) =>
  watchList(
    { path: 'yoneticiSilmeleri', filters: [['hedefUid', '==', uid]], limit: 100 },
    deletionLogEntry.read,
  ).pipe(map((found) => found.sort(compareByDateDescending)));

export const watchBackupDirectory = () => watchList({ path: 'yedekDizin' }, backupAccount.read);
export const watchNightlyBackupStatus = () => watchOne('yedekDurum/son', nightlyBackup.read);
/** Costs are moved out of the older records once for all accounts. */
export const watchCostsAreMoved = () =>
  watchOne('yedekDurum/maliyetTasima', (_, { bitti }) => (bitti ?? null) !== null).pipe(
    map((isMoved) => isMoved === true),
  );
