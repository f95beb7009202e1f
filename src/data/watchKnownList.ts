import { concatMap, defer, filter, from, map, type Observable, of } from 'rxjs';
import { type Question, type Read, watchConfirmedList } from '#/data/query';
import { readPreference, writePreference } from '#/platform/preferences';

/**
 * For the lists that a business lives on. On a new phone that loses its connection they would come up empty, as
 * if everything were gone: an empty result of the phone counts only when the server has answered there before.
 */
export const watchKnownList = <T>(question: Question, read: Read<T>, uid: string): Observable<T[]> =>
  defer(() => {
    const answeredKey = `listeGeldi_${uid}_${question.path}`;
    const wasAnswered = readPreference(answeredKey, false).catch(() => false);
    let isKnown = false;

    async function rememberAnswer() {
      isKnown = true;
      if (!(await wasAnswered)) await writePreference(answeredKey, true);
    }
    return watchConfirmedList(question, read).pipe(
      concatMap(({ records, confirmed }) => {
        if (confirmed && !isKnown) rememberAnswer().catch(() => {});
        if (isKnown || records.length > 0) return of(records);
        return from(wasAnswered).pipe(
          filter((answered) => answered),
          map(() => records),
        );
      }),
    );
  });
