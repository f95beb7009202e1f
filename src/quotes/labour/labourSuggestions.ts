import { toLowerCaseTr } from '#/kit/text/turkish';
import { type Trades, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { installsGas } from '#/quotes/jobStages';

const heatingJobs = [
  'Full tesisat',
  'Kombi + gaz',
  'Sadece plastik',
  'Sadece kombi montajı',
  'Sadece petek montajı',
];

/** What a new price list could begin with, and how one job is told from a larger one of its kind. */
export function labourSuggestions(trades: Trades): { names: readonly string[]; largerJob: string } {
  if (installsGas(trades)) return { names: heatingJobs, largerJob: 'Full tesisat 9-11 grup' };
  const names = workKindsForDevice(trades)
    .filter((kind) => !toLowerCaseTr(kind).includes('keşif'))
    .slice(0, 6);
  return { names, largerJob: `${names[0] ?? 'Montaj'}, büyük iş` };
}
