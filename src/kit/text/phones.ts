export const digitsOf = (text: string) => text.replace(/\D/g, '');

/** "0532 123 45 67" however it was typed; other numbers stay as they are. */
export function formatPhoneTr(phone: string): string {
  let digits = digitsOf(phone);
  if (digits.length === 12 && digits.startsWith('90')) digits = digits.slice(1);
  if (digits.length === 10 && digits.startsWith('5')) digits = `0${digits}`;
  return digits.length === 11 ? digits.replace(/(\d{4})(\d{3})(\d{2})(\d{2})/, '$1 $2 $3 $4') : phone.trim();
}

/**
 * What stands before a Turkish number, and its digits: seven of a firm's "444 0 123", else ten. Without 0 or 90 only
 * mobiles are known for one, unless the digits behind make a longer number of another country.
 */
const turkishNumber = /^(0|(?:\+|00)?900?|(?=444|5\d{9}(?!\d{1,5}$)))(444\d{4}|[1-9]\d{9})/;

/**
 * What a telephone dials. People type an extension behind a number, or a second one: of a Turkish number its own digits
 * are taken and no more. Others stay as they are.
 */
export function dialledNumber(phone: string): string {
  const typed = phone.replace(/[^\d+]/g, '');
  const [, before = '', digits] = turkishNumber.exec(typed) ?? [];
  if (!digits) return typed;
  return (before.length > 1 ? '+90' : before) + digits;
}

/** International digits for a chat link; null when the number is too short to be one. */
export function normalizePhoneForWhatsApp(phone: string | null | undefined): string | null {
  let digits = digitsOf(dialledNumber(phone ?? '')).replace(/^00/, '');
  if (digits.length === 11 && digits.startsWith('0')) digits = `9${digits}`;
  else if (digits.length === 10 && digits.startsWith('5')) digits = `90${digits}`;
  return digits.length >= 11 ? digits : null;
}

/** One number, typed with 0, +90, 0090 or none of them, has one key; "" when it is too short to compare. */
export function customerPhoneKey(phone: string): string {
  let digits = digitsOf(phone).replace(/^00/, '');
  if (digits.length === 12 && digits.startsWith('90')) digits = digits.slice(2);
  if (digits.length === 11 && digits.startsWith('0')) digits = digits.slice(1);
  return digits.length >= 7 ? digits : '';
}

/**
 * How people write one number, to ask for it where it is stored as typed. Only a Turkish number has so many ways;
 * nothing when it is too short to compare.
 */
export function phoneSpellings(phone: string): string[] {
  const key = customerPhoneKey(phone);
  if (key.length !== 10) return key ? [phone.trim()] : [];
  const write = (way: string) => key.replace(/(\d{3})(\d{3})(\d{2})(\d{2})/, way);
  const ways = [
    '$1$2$3$4',
    '$1 $2 $3 $4',
    '$1 $2 $3$4',
    '$1 $2$3$4',
    '($1) $2 $3 $4',
    '$1-$2-$3-$4',
    '$1.$2.$3.$4',
  ];
  const before = ['0', '', '+90', '+90 ', '90', '0 '];
  const withCode = ['(0$1) $2 $3 $4', '(0$1) $2 $3$4', '(0$1) $2$3$4', '(0$1)$2$3$4'];
  const all = [...before.flatMap((start) => ways.map((way) => start + way)), ...withCode];
  return [...new Set([phone.trim(), ...all.map(write)])];
}

/** The part of a typed number that is the same on any card: a phone's call list writes +90 where most cards have 0. */
export function soughtDigits(query: string): string {
  const atHome = query.replace(/^\s*(\+|00)90/, '');
  return customerPhoneKey(atHome) || digitsOf(atHome);
}

/** Where `soughtDigits` are looked for: the number as it is stored, and as cards show it. */
export const searchedDigits = (phone: string) => `${digitsOf(phone)}\n${digitsOf(formatPhoneTr(phone))}`;

/** What is wrong with a typed number; null when it can stay. */
export function validatePhoneTr(phone: string): string | null {
  const text = phone.trim();
  const digits = digitsOf(text);
  // The short numbers of firms: "444 0 123".
  if (text === '' || /^444\d{4}/.test(digits)) return null;
  const isNational = !text.startsWith('+') && !digits.startsWith('00') && digits.startsWith('0');
  if (isNational && digits.length > 11) {
    return 'Numara fazla: 0 ile başlayan 11 hane olmalı (ör. 0532 123 45 67).';
  }
  if (normalizePhoneForWhatsApp(text) === null || (isNational && digits.length !== 11)) {
    return 'Numara eksik: 0 ile başlayan 11 hane olmalı (ör. 0532 123 45 67).';
  }
  return null;
}

/** Opens a search for the address in the phone's map application. */
export const buildMapsSearchLink = (address: string) =>
  `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(address)}`;
