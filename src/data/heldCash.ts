/*
 * Joins the lists of cash taken and cash handed over into balances per person, anew whenever
 * either list changes. A list that is full may lack older entries, so the server sums those per
 * person, and cashCustodyBalances gets the sums beside the listed entries. Sums still on their way
 * are dropped when a list changes again.
 */
import { combineLatest, from, map, type Observable, of, switchMap } from 'rxjs';
import { watchCashCustody, watchCashHandovers } from '#/data/cashQueries';
import { type FieldFilter, sumOfField } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import {
  type CashHandoverRecord,
  type CustodyBalance,
  cashCustodyBalances,
  type EarlierCustody,
} from '#/model/cashCustody';
import type { CollectionName } from '#/model/collections';

interface HeldCash {
  balances: CustodyBalance[];
  /** Newest first. */
  handovers: CashHandoverRecord[];
}

/** As many entries as the lists hold; what is older the server adds up. */
const listed = 1000;

/** The cash of one person or of all, that the office hasn't got yet. */
export const watchHeldCash = (repository: DataRepository, uid?: string): Observable<HeldCash> =>
  combineLatest([watchCashCustody(repository, uid), watchCashHandovers(repository, uid)]).pipe(
    switchMap(([custody, handovers]) => {
      // Relies on the newest-first order: with 999 entries nothing is missing and there is no
      // date, with 1000 the last one's date is where the server's sums take over.
      const oldest = (list: readonly { tarih: Date }[]) =>
        list.length < listed ? undefined : list.at(-1)!.tarih;
      const people = [...new Set([...custody, ...handovers].map(({ kisiUid }) => kisiUid))];
      const earlier = loadEarlierCustody(repository, people, oldest(custody), oldest(handovers));
      return earlier.pipe(
        map((sums) => ({ balances: cashCustodyBalances(custody, handovers, sums), handovers })),
      );
    }),
  );

function loadEarlierCustody(
  repository: DataRepository,
  people: readonly string[],
  custodySince: Date | undefined,
  handoversSince: Date | undefined,
): Observable<EarlierCustody[]> {
  if (!custodySince && !handoversSince) return of([]);
  // Strictly before `since`, so that the oldest listed entry isn't counted again. A list that
  // isn't full gives 0 without a question.
  const sumBefore = async (
    since: Date | undefined,
    uid: string,
    list: CollectionName,
    field: string,
    is?: FieldFilter,
  ) =>
    since
      ? sumOfField(
          {
            path: repository.path(list),
            filters: [['kisiUid', '==', uid], ...(is ? [is] : []), ['tarih', '<', since]],
          },
          field,
        )
      : 0;
  return from(
    Promise.all(
      people.map(async (uid) => {
        const [taken, cancelled, handedOver] = await Promise.all([
          sumBefore(custodySince, uid, 'nakitZimmet', 'tutar'),
          sumBefore(custodySince, uid, 'nakitZimmet', 'tutar', ['iptal', '==', true]),
          sumBefore(handoversSince, uid, 'nakitTeslimleri', 'alinanTutar', ['durum', '==', 'onaylandi']),
        ]);
        // The first sum includes cancelled entries: 500 taken, 120 of it cancelled, leaves 380.
        return { uid, taken: taken - cancelled, handedOver };
      }),
    ),
  );
}
