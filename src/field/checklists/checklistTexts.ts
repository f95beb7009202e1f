import { lowerFirstUnlessAbbreviation } from '#/kit/text/phrases';
import { type Checklist, type ChecklistItem, checklistItemKinds } from '#/model/checklist';

export const itemKindLabel = (item: Pick<ChecklistItem, 'tur'>) =>
  checklistItemKinds.find(({ key }) => key === item.tur)!.label;

/** "Ölçüm · bar" */
export const itemKindText = (item: ChecklistItem) =>
  [itemKindLabel(item), item.tur === 'olcum' && item.birim].filter(Boolean).join(' · ');

const requiredCount = ({ maddeler }: Checklist) => maddeler.filter(({ zorunlu }) => zorunlu).length;

export const checklistSizeText = (list: Checklist) =>
  `${list.maddeler.length} madde · ${requiredCount(list)} zorunlu`;

/** What a technician should know before he starts: which meters to take along. */
export function checklistSummary(list: Checklist): { title: string; detail: string | undefined } {
  const measured = list.maddeler.filter(({ tur }) => tur === 'olcum');
  const names = measured.map(({ baslik }) => lowerFirstUnlessAbbreviation(baslik.trim())).join(', ');
  const required = requiredCount(list);
  return {
    title: `Kontrol listesi: ${list.maddeler.length} madde`,
    detail: measured.length
      ? `${measured.length} ölçüm: ${names}`
      : required
        ? `${required} zorunlu madde`
        : undefined,
  };
}
