import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import type { EarningsSummary } from '#/model/earnings';
import { loadSettledBalance } from '#/payroll/balance/loadStaffBalanceTotals';
import { balanceDataSignature, localSummary, type StaffRecords } from '#/payroll/balance/staffRecords';

export interface StaffBalance {
  /** Undefined while only the server could tell: half an account would name a wrong sum to pay. */
  summary: EarningsSummary | undefined;
  /** The server couldn't be asked. */
  failed: boolean;
  /**
   * Asks the server anew: also after something was written for him, or his account was open. The lists at hand
   * don't change with what is older than they are.
   */
  retry: () => void;
}

interface Loaded {
  mark: string;
  totals: EarningsSummary | undefined;
}

/** What the business owes these members. The phone adds it up itself as long as it has all of their records. */
export function useStaffBalances(
  uids: readonly string[],
  recordsOf: (uid: string) => StaffRecords,
): (uid: string) => StaffBalance {
  const { repository } = useAppState();
  const [attempts, setAttempts] = useState<ReadonlyMap<string, number>>(new Map());
  const [loaded, setLoaded] = useState<ReadonlyMap<string, Loaded>>(new Map());
  const markOf = (uid: string, records: StaffRecords) =>
    records.listedSince && [uid, balanceDataSignature(records), attempts.get(uid)].join(' ');
  const asked = uids.flatMap((uid) => {
    const mark = markOf(uid, recordsOf(uid));
    return mark ? [{ uid, mark }] : [];
  });

  useEffect(() => {
    let isWanted = true;
    for (const { uid, mark } of asked) {
      if (loaded.get(uid)?.mark === mark) continue;
      void loadSettledBalance(repository, uid).then(
        (totals) => isWanted && setLoaded((all) => new Map(all).set(uid, { mark, totals })),
      );
    }
    return () => {
      isWanted = false;
    };
  }, [repository, asked.map(({ mark }) => mark).join()]);

  return (uid) => {
    const retry = () => setAttempts((all) => new Map(all).set(uid, (all.get(uid) ?? 0) + 1));
    const records = recordsOf(uid);
    const local = localSummary(records);
    const mark = markOf(uid, records);
    if (!mark) return { summary: local, failed: false, retry };
    const known = loaded.get(uid);
    const totals = known?.mark === mark ? known.totals : undefined;
    return {
      summary: totals && { ...totals, jobsWithoutEarning: local.jobsWithoutEarning },
      failed: known?.mark === mark && !totals,
      retry,
    };
  };
}
