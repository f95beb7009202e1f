import { useEffect, useReducer, useState } from 'react';
import { useAppState } from '#/account/appState';
import type { EarningsSummary } from '#/model/earnings';
import { loadSettledBalance } from '#/payroll/balance/loadStaffBalanceTotals';
import { balanceDataSignature, localSummary, type StaffRecords } from '#/payroll/balance/staffRecords';

export interface StaffBalance {
  /** Undefined while only the server could tell: half an account would name a wrong sum to pay. */
  summary: EarningsSummary | undefined;
  /** The server couldn't be asked. */
  failed: boolean;
  retry: () => void;
}

/** What the business owes a member. The phone adds it up itself as long as it has all of his records. */
export function useStaffBalance(uid: string, records: StaffRecords): StaffBalance {
  const { repository } = useAppState();
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const [loaded, setLoaded] = useState<{ mark: string; totals: EarningsSummary | undefined }>();
  const mark = records.listedSince && [uid, balanceDataSignature(records), attempt].join(' ');

  useEffect(() => {
    if (!mark) return;
    let isWanted = true;
    void loadSettledBalance(repository, uid).then((totals) => isWanted && setLoaded({ mark, totals }));
    return () => {
      isWanted = false;
    };
  }, [repository, uid, mark]);

  const local = localSummary(records);
  if (!mark) return { summary: local, failed: false, retry };
  const totals = loaded?.mark === mark ? loaded.totals : undefined;
  return {
    summary: totals && { ...totals, jobsWithoutEarning: local.jobsWithoutEarning },
    failed: loaded?.mark === mark && !totals,
    retry,
  };
}
