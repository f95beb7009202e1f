import { comparePlain } from '#/kit/text/order';
import { searchKeyTr } from '#/kit/text/turkish';
import type { ProfessionRecord } from '#/model/profession';
import { categoryByKey } from '#/model/serviceCategories/catalogue';
import { professionMatchRank, rankProfessionTemplates } from '#/model/serviceCategories/professionMatch';

export interface ActivityField {
  id: string;
  name: string;
  group: string;
}

/** What the business can still add: shared professions and ready-made trades, the best match first. */
export function activityFieldCandidates(
  typed: string,
  chosen: readonly string[],
  professions: readonly ProfessionRecord[],
): ActivityField[] {
  const search = searchKeyTr(typed);
  const candidates: (ActivityField & { rank: number | undefined })[] = professions
    .filter(({ id }) => !chosen.includes(id))
    .map(({ id, ad }) => {
      const { group = '', searchWords } = categoryByKey(id) ?? {};
      const rank = search ? professionMatchRank(search, { name: ad, searchWords }) : 0;
      return { id, name: ad, group, rank };
    });
  const known = new Set([...chosen, ...professions.map(({ id }) => id)]);
  for (const template of rankProfessionTemplates(typed, known)) {
    const { key, name, group } = template;
    candidates.push({ id: key, name, group, rank: search ? professionMatchRank(search, template) : 0 });
  }
  return candidates
    .filter(({ rank }) => rank !== undefined)
    .sort((a, b) => a.rank! - b.rank! || comparePlain(searchKeyTr(a.name), searchKeyTr(b.name)))
    .map(({ id, name, group }) => ({ id, name, group }));
}

/** The names of the chosen fields; an id that nobody knows stands for itself. */
export const activityFieldNames = (chosen: readonly string[], professions: readonly ProfessionRecord[]) =>
  chosen.map((id) => professions.find((one) => one.id === id)?.ad || categoryByKey(id)?.name || id);
