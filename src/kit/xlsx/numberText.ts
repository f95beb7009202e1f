/** As typed in Turkey: 12.5 is "12,5". */
export function numberText(value: number): string {
  if (Number.isInteger(value)) return String(value + 0);
  const text = String(value).replace('.', ',');
  // "1,125" would be read as thousands.
  return /,\d{3}$/.test(text) ? `${text}0` : text;
}
