import { type Checklist, type ChecklistItem, checklist } from '#/model/checklist';

/** An item while it is edited. Its unit stays typed when the kind changes, in case it changes back. */
export interface ChecklistItemEntry extends ChecklistItem {
  key: number;
}

let lastKey = 0;
const withKey = (item: ChecklistItem): ChecklistItemEntry => {
  lastKey += 1;
  return { ...item, key: lastKey };
};

export const entriesOf = (list: Checklist): ChecklistItemEntry[] => list.maddeler.map(withKey);
export const newEntry = () => withKey({ baslik: '', tur: 'onay', birim: '', zorunlu: true });

/** What is stored knows no keys, which are new each time. */
export const isChecklistEdited = (opened: Checklist, ad: string, maddeler: ChecklistItemEntry[]) =>
  Object.keys(checklist.edited(opened, { ad, maddeler })).length > 0;

/** What is stored of a list; null while its name or every item is missing. */
export function editedChecklist(
  id: string,
  name: string,
  entries: readonly ChecklistItemEntry[],
): Checklist | null {
  const maddeler = entries
    .filter(({ baslik }) => baslik.trim() !== '')
    .map(({ baslik, tur, birim, zorunlu }) => ({
      baslik: baslik.trim(),
      tur,
      birim: tur === 'olcum' ? birim.trim() : '',
      zorunlu,
    }));
  return name.trim() && maddeler.length > 0 ? { id, ad: name.trim(), maddeler } : null;
}
