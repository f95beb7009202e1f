import { parseMoneyText } from '#/kit/text/money';

/** What a quantity field says: null while it is empty, undefined for what can't be read. */
export const typedQuantity = (typed: string): number | null | undefined =>
  typed.trim() === '' ? null : (parseMoneyText(typed) ?? undefined);

/** The quantity of a form's field; an empty one is 0. What can't be read was refused before. */
export const enteredQuantity = (typed: string) => typedQuantity(typed) ?? 0;

/** Names the first field that holds no quantity: it would count as 0, or not at all, and nobody would notice. */
export function unreadableQuantity(fields: readonly { name: string; typed: string }[]): string | null {
  const wrong = fields.find(({ typed }) => typedQuantity(typed) === undefined);
  return wrong ? unreadableText(wrong.name, wrong.typed) : null;
}

export const unreadableText = (name: string, typed: string) =>
  `${name}: "${typed.trim()}" okunamadı; miktarı sayıyla yaz.`;
