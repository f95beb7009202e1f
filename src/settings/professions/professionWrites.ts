import { newId, readList, readOne } from '#/data/query';
import { store } from '#/data/store';
import { commitWrites } from '#/data/writeBatch';
import { type ProfessionRecord, profession } from '#/model/profession';
import { professionFromCategory, serviceCategoryCatalogue } from '#/model/serviceCategories/catalogue';
import type { ServiceCategory } from '#/model/serviceCategories/serviceCategory';
import type { Write } from '#/model/writes';

/*
 * The shared professions, which only administrators write. They work at a desk and want to know that it is done,
 * so these wait for the server.
 */

const writeOf = (record: ProfessionRecord): Write => ({
  path: `meslekler/${record.id || newId()}`,
  set: profession.whole(record),
});

/** `opened` is what the editor began with; a new profession has none. */
export const saveProfession = (record: ProfessionRecord, opened?: ProfessionRecord) =>
  commitWrites(store, [
    opened ? { path: `meslekler/${opened.id}`, update: profession.edited(opened, record) } : writeOf(record),
  ]);

export const deleteProfession = (id: string) =>
  commitWrites(store, [{ path: `meslekler/${id}`, delete: true }]);

/** One that exists already, perhaps edited since, stays as it is. */
export async function addTemplateProfession(template: ServiceCategory): Promise<string> {
  const existing = await readOne(`meslekler/${template.key}`, profession.read, 'server');
  if (!existing) await saveProfession(professionFromCategory(template));
  return template.key;
}

/** Gives how many were added. */
export async function addAllTemplates(): Promise<number> {
  const existing = await readList({ path: 'meslekler' }, (id) => id, 'server');
  const missing = serviceCategoryCatalogue.filter(({ key }) => !existing.includes(key));
  if (missing.length > 0) await commitWrites(store, missing.map(professionFromCategory).map(writeOf));
  return missing.length;
}
