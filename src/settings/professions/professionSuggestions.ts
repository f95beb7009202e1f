import { comparePlain } from '#/kit/text/order';
import { searchKeyTr } from '#/kit/text/turkish';
import type { ProfessionRecord } from '#/model/profession';
import { categoryByKey } from '#/model/serviceCategories/catalogue';
import { professionMatchRank, rankProfessionTemplates } from '#/model/serviceCategories/professionMatch';
import type { ServiceCategory } from '#/model/serviceCategories/serviceCategory';

export interface ProfessionSuggestion {
  id: string;
  name: string;
  detail: string;
  /** Not a shared profession yet. */
  template?: ServiceCategory;
}

/** "5 tür · 22 marka"; the way out for other brands is no brand. */
function professionCountsLine(types: readonly string[], brands: readonly string[]): string {
  const parts = [];
  if (types.length > 0) parts.push(`${types.length} tür`);
  if (brands.length > 0) parts.push(`${brands.filter((brand) => brand !== 'Diğer').length} marka`);
  return parts.join(' · ');
}

/** The twelve best matches among professions and ready-made trades. */
export function professionSuggestions(
  typed: string,
  professions: readonly ProfessionRecord[],
  selected: ReadonlySet<string>,
): ProfessionSuggestion[] {
  const search = searchKeyTr(typed);
  if (!search) return [];
  const found: (ProfessionSuggestion & { rank: number })[] = [];
  for (const { id, ad, turler, markalar } of professions) {
    const trade = { name: ad, searchWords: categoryByKey(id)?.searchWords };
    const rank = selected.has(id) ? undefined : professionMatchRank(search, trade);
    if (rank === undefined) continue;
    found.push({ id, name: ad, detail: `Ekli · ${professionCountsLine(turler, markalar)}`, rank });
  }
  const known = new Set([...selected, ...professions.map(({ id }) => id)]);
  for (const template of rankProfessionTemplates(typed, known)) {
    const { key, name, group, deviceTypes, brands } = template;
    const detail = `Şablon · ${group} · ${professionCountsLine(deviceTypes, brands)}`;
    found.push({ id: key, name, detail, template, rank: professionMatchRank(search, template) ?? 9 });
  }
  return found
    .sort((a, b) => a.rank - b.rank || comparePlain(searchKeyTr(a.name), searchKeyTr(b.name)))
    .slice(0, 12);
}
