import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { normalizeColumnName } from '#/reports/import/columnName';
import { filledOf, type ImportColumn, isNameCell, mostly, mostlyDiffer } from '#/reports/import/columnRules';
import { holdsNothing } from '#/reports/import/importCells';

/** Parts of patterns for names of columns. */
export const who = String.raw`\b(musteri|cari|firma|sirket|hesap|abone|uye|alici|kisi)(ler|lar)?(nin|in)?`;
/** Whom to ask for at a firm. */
export const contact = 'yetkili|yonetici|ilgili|irtibat|iletisim';
export const oneName = 'adi?|isi?mi?|(first |given )?name';

export const surname = /^(?!.*\b(adi?|isi?mi?)\b).*(soyad|soyisim|(last|family) name)/;

/** Else it is what only some have, as persons without a firm. */
export const mostHaveOne = (cells: readonly string[], rows: number) => cells.length >= 0.75 * rows;

const ofContact = new RegExp(contact);
export const ofFirm = /firma|sirket|^(?!.*\b(adi?|isi?mi?)\b).*unvan/;
/** Nothing but whom it names: no "Ürün adı", no "Müşteri grubu" and no "Kısa ünvan". */
const ofSomebody = new RegExp(
  `^(?!.*kisa).*unvan|^((${who}|(${contact})(si)?|${oneName}|soyad\\w*|soyisi?mi?|(last|family) name)( |$))+$`,
);

export interface NameColumn {
  isContact: boolean;
  isSurname: boolean;
  /** "Ad" and "Soyad" are one name and have the same number, "Ünvan" and "Yetkili" are two. */
  place: number;
}

export function nameColumns(names: readonly string[]): NameColumn[] {
  let place = 0;
  let parts: { whose: string; isSurname: boolean }[] = [];
  return names.map((typed) => {
    const name = normalizeColumnName(typed);
    const isContact = ofContact.test(name);
    const isSurname = surname.test(name);
    const whose = isContact ? 'contact' : ofFirm.test(name) ? 'firm' : 'person';
    // What doesn't say whose it is belongs to the name in front of it.
    if (ofSomebody.test(name)) {
      if (!parts.every((part) => part.whose === whose && part.isSurname !== isSurname)) {
        place++;
        parts = [];
      }
      parts.push({ whose, isSurname });
    }
    return { isContact, isSurname, place };
  });
}

/**
 * Firms, persons and whom to ask for there stand beside each other, and some rows have only the one or the other: so
 * each such column holds names as soon as one row needs it. What comes again and again, as "Bireysel" below "Müşteri",
 * takes nobody's name.
 */
export function columnsOfNames(
  columns: readonly ImportColumn[],
  isName: readonly boolean[],
  rows: readonly TextRow[],
): boolean[] {
  const nameless = rows.filter((row) => row.every((cell, at) => !isName[at] || holdsNothing(cell)));
  return columns.map((column, at) => {
    const filled = filledOf(column);
    if (isName[at] || !ofSomebody.test(column.name) || !mostly(isNameCell)(filled)) return isName[at]!;
    const isNeeded = nameless.some((row) => !holdsNothing(row[at]!));
    const standsInFront = at < isName.indexOf(true) && !ofContact.test(column.name);
    if (!standsInFront) return isNeeded;
    // Where most have a firm, the rules knew of a better name.
    const isOfSome = filled.length > 0 && !mostHaveOne(filled, column.cells.length);
    return mostlyDiffer(filled) && (isNeeded || isOfSome);
  });
}
