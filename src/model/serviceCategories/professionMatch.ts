import { searchKeyTr } from '#/kit/text/turkish';
import { serviceCategoryCatalogue } from '#/model/serviceCategories/catalogue';
import type { ServiceCategory } from '#/model/serviceCategories/serviceCategory';

/** Said with every trade, so they tell none apart. Folded as the search is. */
const fillerWords = new Set([
  ...['tamir', 'tamiri', 'tamirci', 'tamircisi', 'tamircileri'],
  ...['servis', 'servisi', 'servisci', 'servisleri'],
  ...['bakim', 'bakimi', 'bakimci', 'montaj', 'montaji', 'montajci'],
  ...['usta', 'ustasi', 'ustalari', 'teknik', 'teknikeri', 'teknisyen', 'teknisyeni'],
  ...['firma', 'firmasi', 've', 'isleri'],
]);
const occupationEndings = ['cilar', 'ciler', 'cular', 'culer', 'ci', 'cu'];

/** "boyaci" becomes "boya"; "aci" is no occupation. */
function stripOccupationSuffix(word: string): string {
  const ending = occupationEndings.find((one) => word.endsWith(one) && word.length > one.length + 1);
  return ending ? word.slice(0, -ending.length) : word;
}

function stripTradeFillerWords(search: string): string {
  const words = search.split(/\s+/).filter((word) => word && !fillerWords.has(word));
  return words.map(stripOccupationSuffix).join(' ') || search;
}

interface SearchedTrade {
  name: string;
  searchWords?: readonly string[];
  group?: string;
}

/** From 0, the name begins so, to 5, only the group fits; undefined when nothing does. */
function matchTier(query: string, name: string, searchWords: string[], group: string): number | undefined {
  if (name.startsWith(query)) return 0;
  if (name.split(/[\s/,()-]+/).some((part) => part.startsWith(query))) return 1;
  // A single letter is in nearly every word.
  if (query.length === 1) return undefined;
  if (searchWords.some((word) => word.startsWith(query))) return 2;
  if (name.includes(query)) return 3;
  if (searchWords.some((word) => word.includes(query))) return 4;
  return group.includes(query) ? 5 : undefined;
}

/** How well a trade fits what was typed, which comes folded by `searchKeyTr`; the smaller, the better. */
export function professionMatchRank(search: string, trade: SearchedTrade): number | undefined {
  const { name, searchWords = [], group = '' } = trade;
  const tierOf = (query: string) =>
    matchTier(query, searchKeyTr(name), searchWords.map(searchKeyTr), searchKeyTr(group));
  const tiers = [search, stripTradeFillerWords(search)].map(tierOf).filter((tier) => tier !== undefined);
  return tiers.length > 0 ? Math.min(...tiers) : undefined;
}

/** The ready-made trades that fit what was typed, best first; all of them while nothing is typed. */
export function rankProfessionTemplates(
  typed: string,
  excluded: ReadonlySet<string> = new Set(),
): ServiceCategory[] {
  const templates = serviceCategoryCatalogue.filter(({ key }) => !excluded.has(key));
  const search = searchKeyTr(typed);
  if (!search) return templates;
  return templates
    .map((template) => ({ template, rank: professionMatchRank(search, template) }))
    .filter((found) => found.rank !== undefined)
    .sort((a, b) => a.rank! - b.rank!)
    .map(({ template }) => template);
}
