/** Why a chosen file can't be taken in, in words for the person who chose it. */
export class ImportFileError extends Error {}

export const brokenFile = () => new ImportFileError('Dosya açılamadı; bozuk ya da Excel dosyası değil.');
