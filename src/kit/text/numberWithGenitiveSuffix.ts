/** By the last word of the spoken number: "üç" is "ünün", "altı" is "sının". */
const ones = ['', 'inin', 'sinin', 'ünün', 'ünün', 'inin', 'sının', 'sinin', 'inin', 'unun'];
const tens = ['', 'unun', 'sinin', 'unun', 'ının', 'sinin', 'ının', 'inin', 'inin', 'ının'];

/** Whose, for a number of people: "3'ünün", "6'sının". */
export function numberWithGenitiveSuffix(count: number): string {
  return `${count}'${suffixOf(Math.abs(count))}`;
}

/** How many of them: "3'ü", "6'sı". */
export const numberWithPossessive = (count: number) => numberWithGenitiveSuffix(count).slice(0, -3);

/** Whom or what: "2025'i", "2026'yı". */
export const numberWithAccusative = (count: number) => numberWithPossessive(count).replace("'s", "'y");

function suffixOf(count: number): string {
  if (count === 0) return 'ının';
  if (count % 100 !== 0) return ones[count % 10] || tens[(count % 100) / 10]!;
  if (count % 1000 !== 0) return 'ünün';
  return count % 1_000_000 === 0 ? 'unun' : 'inin';
}
