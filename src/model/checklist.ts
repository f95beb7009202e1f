import {
  type Field,
  listOf,
  oneOf,
  type PartValue,
  part,
  type RecordOf,
  record,
  text,
  truthUnlessDenied,
  typedText,
} from '#/model/record';

export const checklistItemKinds = [
  { key: 'onay', label: 'Onay' },
  { key: 'olcum', label: 'Ölçüm' },
  { key: 'not', label: 'Not' },
] as const;

const item = {
  baslik: typedText,
  tur: oneOf(
    checklistItemKinds.map((kind) => kind.key),
    'onay',
  ),
  birim: typedText.leftOutWhenEmpty,
  zorunlu: truthUnlessDenied,
};
const checklistItem = part(item);
export type ChecklistItem = PartValue<typeof checklistItem>;

/**
 * Names each question, so that an answer stays with it when the office changes the list meanwhile. One that is asked
 * twice in the same words has two answers.
 */
export function questionKeys(items: readonly ChecklistItem[]): string[] {
  const texts = items.map(({ baslik, tur, birim }) => [tur, baslik, birim].join('|'));
  return texts.map((text, index) => {
    const before = texts.slice(0, index).filter((other) => other === text).length;
    return before === 0 ? text : `${text}|${before + 1}`;
  });
}

/** "evet" or "hayir" for an "onay", else what was typed; "" is unanswered. */
export const checklistAnswer = part({ ...item, deger: typedText });
export type ChecklistAnswer = PartValue<typeof checklistAnswer>;

const content = { ad: typedText, maddeler: listOf(checklistItem) };

export const checklist = record(content);
export type Checklist = RecordOf<typeof checklist>;

/** A job keeps the list as it was when given: later changes of the template don't reach it. */
export const checklistCopy: Field<Checklist | null> = part({ id: text, ...content }).orNull;

/** What a technician answered, as the office and the customer read it. */
export function checklistAnswerText({ tur, deger, birim }: ChecklistAnswer): string {
  if (tur === 'onay') return { evet: 'Uygun', hayir: 'Uygun değil' }[deger] ?? '-';
  if (deger.trim() === '') return '-';
  return tur === 'olcum' ? `${deger} ${birim}`.trim() : deger;
}
