export interface Phones {
  main: string;
  /** Joined with ", ". */
  others: string;
}

const countDigits = (text: string) => text.replace(/\D/g, '').length;
const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();

/** Without a 0: mobile numbers begin with 5, and the codes of provinces end with an even digit. */
const code = '(?:5\\d\\d|[2-4][1-9][02468]|8[05]0)';
const gap = '[\\s().-]*';
/** Ten digits, with 0 or +90 in front, in any spelling. */
const wholeNumber = `(?<!\\d)(?:(?:(?:\\+|00)?90|0)${gap}\\d{3}|${code})${gap}\\d{3}${gap}\\d\\d${gap}\\d\\d(?!\\d)`;
/** Between a code and its number nothing is parted: "0212/444 55 66", "0532 - 111 22 33". */
const signInNumber = `(?<!\\d[\\s().]*)(?:(?:\\+|00)?90|0)?${gap}\\d{3}${gap}[/-](?=\\s*\\d{3}${gap}\\d\\d${gap}\\d\\d(?!\\d))`;
const signBetween = new RegExp(`(?:[/;|,\\n]|(?<=\\s)-(?=\\s))(?<!${signInNumber})`);
const between = new RegExp(`^(?:[\\s.-]|ve\\s|\\+(?=\\s|${code}))+`, 'i');
/** Where behind a whole number another one stands, whatever parts them. */
const nextNumber = new RegExp(`(?<=${wholeNumber})(?=(?:\\D*\\d){7})`);

/** "0532 111 22 33 / 0212 444 55 66", or one number a line, are two. */
export function splitImportedPhones(text: string): Phones {
  const [main = '', ...others] = importedPhones(text);
  return others.length > 0
    ? {
        main,
        others: others.map((phone) => normalizeImportedPhone(phone.replace(/\s*\/\s*/, ' '))).join(', '),
      }
    : { main: oneLine(text), others: '' };
}

/** Each with the word that stands at it: "(eşi) 0532 111 22 33". */
export const importedPhones = (text: string): string[] =>
  text
    .split(signBetween)
    // Two have seventeen digits at least.
    .flatMap((piece) =>
      countDigits(piece) < 17 ? piece : piece.split(nextNumber).map((part) => part.replace(between, '')),
    )
    .map(oneLine)
    .filter((piece) => countDigits(piece) >= 7);

const phoneDigits = new RegExp(`^(?:(?:(?:00)?90|0)\\d{10}|${code}\\d{7})$`);

/** One that holds a phone number and no words. Persons' identity numbers have eleven digits, too, but no 0 in front. */
export const isPhoneCell = (cell: string) =>
  !/\p{L}/u.test(cell) &&
  importedPhones(cell).some((phone) => /^\+\d/.test(phone) || phoneDigits.test(phone.replace(/\D/g, '')));

const nationalNumber = new RegExp(`^${code}\\d{7}$`);

/** Spreadsheets take a phone number for a number and drop its 0. Whatever was typed with blanks stays. */
export function normalizeImportedPhone(text: string): string {
  const phone = text.trim();
  if (nationalNumber.test(phone)) return `0${phone}`;
  return /^90\d{10}$/.test(phone) ? phone.slice(1) : phone;
}
