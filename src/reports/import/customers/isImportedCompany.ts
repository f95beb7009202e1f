import { normalizeColumnName } from '#/reports/import/columnName';
import { normalizeImportText } from '#/reports/import/importCells';

/** "Vergi No", "Vergi Dairesi / No", "VKN". */
export const isTaxColumn = (header: string) => /\b(vergi\w*|vkn|vn)\b/.test(normalizeColumnName(header));

/** Ten digits; persons have eleven. Where there is none, some programs fill in ten equal ones. */
function isCompanyTaxNumber(cell: string): boolean {
  const digits = cell.replace(/\D/g, '');
  return digits.length === 10 && new Set(digits).size > 1;
}

/**
 * Only who surely is one: a consumer's rights end with it. "Ak Tekstil AŞ" is a company, and "Mehmet Aş" has that name.
 */
export const isImportedCompany = (name: string, taxNumbers: readonly string[]) =>
  /\b(ltd|sti|tic|sirketi)\b/.test(normalizeImportText(name)) ||
  /\p{L}{2}.*(?<!\p{L})(A\.\s?Ş\.?|AŞ)(?!\p{L})/u.test(name) ||
  taxNumbers.some(isCompanyTaxNumber);
