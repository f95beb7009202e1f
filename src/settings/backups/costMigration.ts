import { isMap } from '#/model/record';
import type { Fields } from '#/model/writes';

/** Records by kind, as the server counts them, and what people call them. */
const kinds = {
  kart: 'kart',
  hareket: 'hareket',
  sayim: 'sayım',
  satinAlma: 'satın alma',
  teklif: 'teklif',
  is: 'iş',
};
type Counts = Record<keyof typeof kinds, number>;

export interface CostMigration {
  /** Accounts that were looked at, and those that had something to move. */
  seen: number;
  accounts: number;
  total: number;
  counts: Counts;
}

/** Goes through all accounts, a page at a time. A count that is no number would tell of too little: it ends the run. */
export async function runCostMigration(askPage: (cursor: string) => Promise<Fields>): Promise<CostMigration> {
  const counts: Counts = { kart: 0, hareket: 0, sayim: 0, satinAlma: 0, teklif: 0, is: 0 };
  const result: CostMigration = { seen: 0, accounts: 0, total: 0, counts };
  let cursor = '';
  do {
    const { hesaplar, sonraki } = await askPage(cursor);
    const page = hesaplar ?? [];
    if (!Array.isArray(page)) throw new Error('maliyetTasi answered no list of accounts');
    for (const account of page.filter(isMap)) {
      let ofAccount = 0;
      for (const kind of Object.keys(kinds) as (keyof Counts)[]) {
        const count = account[kind] ?? 0;
        if (typeof count !== 'number') throw new Error(`maliyetTasi answered no number for ${kind}`);
        counts[kind] += Math.trunc(count);
        ofAccount += Math.trunc(count);
      }
      result.seen++;
      result.total += ofAccount;
      if (ofAccount > 0) result.accounts++;
    }
    cursor = String(sonraki ?? '');
  } while (cursor !== '' && cursor !== 'null');
  return result;
}

export function costMigrationText({ seen, accounts, total, counts }: CostMigration, isTrial: boolean) {
  if (total === 0) return isTrial ? `Taşınacak kayıt yok (${seen} hesaba bakıldı).` : 'Taşındı.';
  const parts = Object.entries(kinds).map(([kind, word]) => `${word} ${counts[kind as keyof Counts]}`);
  return `${isTrial ? 'Taşınacak' : 'Taşındı'}: ${accounts} hesap · ${parts.join(', ')}.`;
}
