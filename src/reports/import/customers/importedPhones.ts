interface Phones {
  main: string;
  /** Joined with ", ". */
  others: string;
}

const countDigits = (text: string) => text.replace(/\D/g, '').length;
const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();

/** "0532 111 22 33 / 0212 444 55 66", or one number a line, are two. */
export function splitImportedPhones(text: string): Phones {
  const pieces = text
    .split(/[/;|,\n]|\s-\s/)
    .map(oneLine)
    .filter((piece) => countDigits(piece) >= 7);
  const [main = '', ...others] = pieces;
  return others.length > 0 ? { main, others: others.join(', ') } : { main: oneLine(text), others: '' };
}

/** Spreadsheets take a mobile number for a number and drop its 0. Whatever was typed with blanks stays. */
export function normalizeImportedPhone(text: string): string {
  const phone = text.trim();
  if (/^5\d{9}$/.test(phone)) return `0${phone}`;
  return /^90\d{10}$/.test(phone) ? phone.slice(1) : phone;
}
