import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { within } from '#/data/cloudFailure';
import { waitForPendingWrites } from '#/data/pendingWrites';
import { sumOfSupplierBalance } from '#/data/purchaseQueries';
import type { DataRepository } from '#/data/repository';
import type { WholeList } from '#/data/watchWholeList';
import { type SupplierMovement, supplierBalance } from '#/model/supplierMovement';

/** So many movements are loaded at most: a list of that length may lack older ones. */
const mostLoaded = 1000;

/**
 * What is owed to one wholesaler, or to all. Where the phone's list may be cut off, the server adds up. Undefined
 * while only the server could tell.
 */
export function useSupplierBalance(
  { records, isComplete }: WholeList<SupplierMovement>,
  supplierId?: string,
): number | undefined {
  const { repository } = useAppState();
  const [answer, setAnswer] = useState<number>();
  const own = supplierId ? records.filter((one) => one.tedarikciId === supplierId) : records;
  const loaded = supplierBalance(own);
  const newest = own[0]?.id;
  const lacksSome = !isComplete || records.length >= mostLoaded;

  // Asked again whenever the loaded part has changed.
  useEffect(() => {
    if (!lacksSome) return;
    let isWanted = true;
    void serverSupplierBalance(repository, supplierId).then((balance) => {
      if (isWanted) setAnswer(balance);
    });
    return () => {
      isWanted = false;
    };
  }, [repository, supplierId, lacksSome, newest, loaded]);

  return lacksSome ? (answer ?? (isComplete ? loaded : undefined)) : loaded;
}

async function serverSupplierBalance(repository: DataRepository, supplierId: string | undefined) {
  await waitForPendingWrites();
  try {
    return await within(12, sumOfSupplierBalance(repository, supplierId));
  } catch (error) {
    console.error('Toptancı borç toplamı okunamadı: ', error);
    return undefined;
  }
}
