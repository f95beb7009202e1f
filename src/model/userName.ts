const plainLetters: Record<string, string> = {
  ç: 'c',
  Ç: 'c',
  ğ: 'g',
  Ğ: 'g',
  ı: 'i',
  I: 'i',
  İ: 'i',
  ö: 'o',
  Ö: 'o',
  ş: 's',
  Ş: 's',
  ü: 'u',
  Ü: 'u',
  â: 'a',
  Â: 'a',
  î: 'i',
  Î: 'i',
  û: 'u',
  Û: 'u',
};
const withoutTurkishLetters = (text: string) =>
  text.replace(/[çÇğĞıIİöÖşŞüÜâÂîÎûÛ]/g, (letter) => plainLetters[letter]!);

/** The name under which a sign-in is kept: "Depo Şube 2" is `deposube2`. */
export const normalizeUserName = (typed: string) =>
  withoutTurkishLetters(typed.trim())
    .replace(/\s|\u0307/g, '')
    .toLowerCase();

/**
 * The names that a typed one can mean, the likelier first. Some sign-ins were once opened with â, î and û left
 * out instead of made plain: "Hâl 1" is `hal1` or `hl1`.
 */
function normalizedUserNames(typed: string): string[] {
  const name = normalizeUserName(typed);
  const older = normalizeUserName(typed.replace(/[âÂîÎûÛ]/g, ''));
  return older && older !== name ? [name, older] : [name];
}

/**
 * The sign-in service knows people by e-mail address: a typed one as it is, else one made of the user name.
 * Signing in tries them in this order.
 */
export function buildLoginAddresses(typed: string, loginDomain: string): string[] {
  const text = typed.trim();
  if (text.includes('@')) return [text.toLowerCase()];
  return normalizedUserNames(text).map((name) => `${name}@${loginDomain}`);
}

/** The address under which a new sign-in is opened. */
export const loginAddressFor = (typed: string, loginDomain: string) =>
  buildLoginAddresses(typed, loginDomain)[0]!;

/** What is wrong with a chosen user name. An empty one is fine: it is then made from the person's name. */
export function userNameProblem(typed: string): string | undefined {
  const name = normalizeUserName(typed);
  if (name === '') return undefined;
  if (!/^[a-z][a-z0-9._]{2,29}$/.test(name)) {
    return 'Kullanıcı adı 3-30 karakter olur; küçük harf, rakam, nokta ve alt çizgi kullanılır, harfle başlar.';
  }
  if (name.includes('..') || name.endsWith('.')) {
    return 'Kullanıcı adı nokta ile bitmez, iki nokta yan yana gelmez.';
  }
  return undefined;
}

const plainLettersOf = (name: string) =>
  withoutTurkishLetters(name)
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '');

export const userNameFromPersonName = (name: string) => plainLettersOf(name).slice(0, 30) || 'kisi';

/** For a business or a person who works alone: "Kaya Isıtma" is `kayaisitma`. */
export const generateAccountUserName = (name: string) => plainLettersOf(name).slice(0, 24) || 'usta';

/** For a name that may be taken: "alidemir", "alidemir2" … "alidemir50". */
export const userNameVariants = (name: string): string[] => [
  name,
  ...Array.from({ length: 49 }, (_, index) => `${name.slice(0, 28)}${index + 2}`),
];
