import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { newId } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { ServicePriceEntry } from '#/model/user';
import { confirmReplacing } from '#/quotes/confirmReplacing';
import {
  isSameList,
  type PriceRow,
  priceEntries,
  priceListChanges,
  priceRowOf,
  priceRowProblems,
} from '#/quotes/prices/priceRows';

/** The list as it is being written, and how it is stored. */
export function usePriceList() {
  const business = useBusiness();
  const [rows, setRows] = useState(() => business.hizmetFiyatlari.map((one) => priceRowOf(one, newId())));
  const [saved, setSaved] = useState<readonly ServicePriceEntry[]>(business.hizmetFiyatlari);
  const [withStock, setWithStock] = useState(business.fiyatListesiStok);
  const [savedWithStock, setSavedWithStock] = useState(withStock);
  const [problem, setProblem] = useState<string | null>(null);
  const entries = priceEntries(rows);
  const [present, setPresent] = useState(business.hizmetFiyatlari);
  if (present !== business.hizmetFiyatlari) {
    setPresent(business.hizmetFiyatlari);
    // Where nothing was typed, the page shows, sends and prints what somebody else has saved meanwhile.
    if (isSameList(entries, saved) && !isSameList(entries, business.hizmetFiyatlari)) {
      setSaved(business.hizmetFiyatlari);
      setRows(business.hizmetFiyatlari.map((one) => priceRowOf(one, newId())));
    }
  }
  const changes = priceListChanges({ entries, saved, withStock, savedWithStock }, business, new Date());

  /** Without `silent` it says what became of it. Undefined when nothing may be saved. */
  async function save({ silent = false } = {}) {
    const isIncomplete = rows.some((row) => Object.keys(priceRowProblems(row)).length > 0);
    setProblem(isIncomplete ? 'Her satırın adını ve fiyatını yaz.' : null);
    if (isIncomplete) return undefined;
    const bothChanged =
      changes?.hizmetFiyatlari && !isSameList(present, saved) && !isSameList(present, entries);
    if (bothChanged && !(await confirmReplacing('Fiyat listesi'))) return undefined;
    if (changes) {
      saveBusinessSettings(business, changes);
      setSaved(entries);
      setSavedWithStock(withStock);
    }
    if (!silent) showSnackMessage(changes ? 'Fiyat listesi kaydedildi.' : 'Değişiklik yok.');
    return { entries, validFrom: changes?.fiyatYururluk ?? business.fiyatYururluk };
  }

  return {
    rows,
    withStock,
    setWithStock,
    problem,
    isDirty: changes !== null,
    save,
    add: (entry: Partial<ServicePriceEntry> = {}) =>
      setRows((before) => [...before, priceRowOf(entry, newId())]),
    change: (key: string, changed: Partial<PriceRow>) =>
      setRows((before) => before.map((row) => (row.key === key ? { ...row, ...changed } : row))),
    remove: (key: string) => setRows((before) => before.filter((row) => row.key !== key)),
  };
}
