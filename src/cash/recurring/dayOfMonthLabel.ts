const ones = ['', 'i', 'si', 'ü', 'ü', 'i', 'sı', 'si', 'i', 'u'];
const tens = ['', 'u', 'si', 'u'];

/** By the last word of the spoken number: "ayın 1'i", "ayın 6'sı", "ayın 20'si". */
export const dayOfMonthLabel = (day: number) => `ayın ${day}'${ones[day % 10] || tens[day / 10]}`;
