import { defer, filter, from, map, type Observable, switchMap, tap } from 'rxjs';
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
    return from(wasAnswered).pipe(
      switchMap((answered) => {
        let isKnown = answered;
        return watchConfirmedList(question, read).pipe(
          tap(({ confirmed }) => {
            if (isKnown || !confirmed) return;
            isKnown = true;
            writePreference(answeredKey, true).catch(() => {});
          }),
          filter(({ records }) => isKnown || records.length > 0),
          map(({ records }) => records),
        );
      }),
    );
  });
