import { map } from 'rxjs';
import { watchList, watchOne } from '#/data/query';
import { compareDates } from '#/kit/text/order';
import { lead } from '#/model/lead';
import { isEmployeeUser, readUserProfile } from '#/model/user';

// For those who run Ortafel itself: they stand above all businesses and belong to none.

/** Newest first; employees belong to their business. */
export const watchAllAccounts = () =>
  watchList({ path: 'users' }, readUserProfile).pipe(
    map((found) =>
      found
        .filter((one) => one.rol !== 'admin' && !isEmployeeUser(one))
        .sort((a, b) => compareDates(b.olusturma, a.olusturma)),
    ),
  );

export const watchAccount = (uid: string) => watchOne(`users/${uid}`, readUserProfile);

export const watchProspectMeetings = () => watchList({ path: 'gorusmeler' }, lead.read);
