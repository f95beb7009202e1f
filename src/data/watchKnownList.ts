import { concatMap, defer, filter, from, map, type Observable, of } from 'rxjs';
import { type Question, type Read, watchConfirmedList } from '#/data/query';
import { readPreference, writePreference } from '#/platform/preferences';

const answeredKey = ({ path }: Question, uid: string) => `listeGeldi_${uid}_${path}`;

/** Whether this phone has had the list from the server, on any day. */
export const isListKept = (question: Question, uid: string): Promise<boolean> =>
  readPreference(answeredKey(question, uid), false).catch(() => false);

/**
 * For the lists that a business lives on. On a new phone that loses its connection they would come up empty, as
 * if everything were gone: an empty result of the phone counts only when the server has answered there before. Of
 * a list that is added up no other result does either: the phone may hold a part of it for another page.
 */
export const watchKnownList = <T>(
  question: Question,
  read: Read<T>,
  uid: string,
  isAddedUp = false,
): Observable<T[]> =>
  defer(() => {
    const wasAnswered = isListKept(question, uid);
    let isKnown = false;

    async function rememberAnswer() {
      isKnown = true;
      if (!(await wasAnswered)) await writePreference(answeredKey(question, uid), true);
    }
    return watchConfirmedList(question, read).pipe(
      concatMap(({ records, confirmed }) => {
        if (confirmed && !isKnown) rememberAnswer().catch(() => {});
        if (isKnown || (records.length > 0 && !isAddedUp)) return of(records);
        return from(wasAnswered).pipe(
          filter((answered) => answered),
          map(() => records),
        );
      }),
    );
  });
