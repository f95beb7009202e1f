/*
 * Holds the logic of the document settings page apart from its views. The business record becomes
 * a flat set of typed values; validators judge these, and two functions turn them back into
 * changes for saving: one with just the differences, for the server function, one with all the
 * form texts. The same two functions feed the sample form, so the preview shows values cleaned as
 * they would be when saved. The note about VAT compares the typed choice with the stored record.
 */
import type { Sent } from '#/model/calls';
import { serviceFormTerms, serviceFormThanksText, serviceFormTitle } from '#/model/serviceFormTexts';
import { isSalesRepresentative, salePricesHoldVat, type UserRecord, vatNotes } from '#/model/user';
import type { Fields } from '#/model/writes';

/** The fields of the page, as they are typed; only what one of the two `…Changes` names is saved. */
export const documentSettings = (business: UserRecord) => ({
  fiyatKdv: business.fiyatKdv,
  vergiDairesi: business.vergiDairesi,
  vergiNo: business.vergiNo,
  firmaEposta: business.firmaEposta,
  formBaslik: serviceFormTitle(business),
  formSartlar: serviceFormTerms(business),
  formTesekkur: serviceFormThanksText(business),
  formSartlarGoster: business.formSartlarGoster,
  yetkiliServisMarka: business.yetkiliServisMarka,
  formYonetmelikGoster: business.formYonetmelikGoster,
});
/**
 * Derived from the function above, so a field added there is at once part of the page's values.
 */
export type DocumentSettings = ReturnType<typeof documentSettings>;

/**
 * Gives the message to show, or undefined when the number is fine. Empty is fine, since the whole
 * group in the pattern is optional; "123 456 7890" passes because spaces are removed first. Only
 * the number of digits is checked, not whether such a number exists.
 */
export function validateTaxNumber(typed: string): string | undefined {
  return /^(\d{10,11})?$/.test(typed.replace(/\s/g, ''))
    ? undefined
    : 'Vergi no 10 haneli olur (şahıs firmasında 11 haneli TC kimlik no).';
}

export function validateDocumentEmail(typed: string): string | undefined {
  const address = typed.trim();
  const isAddress = address.length <= 100 && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(address);
  return !address || isAddress ? undefined : 'E-posta adresi geçersiz.';
}

/** What every document prints goes through the server, which checks it too: only what was changed. */
export function documentFieldChanges(business: UserRecord, typed: DocumentSettings): Fields {
  // Cleaned before the comparison below, so a stray space doesn't count as a change: " 123 456
  // 7890 " equals a stored "1234567890".
  const values = {
    fiyatKdv: typed.fiyatKdv,
    vergiNo: typed.vergiNo.replace(/\s/g, ''),
    vergiDairesi: typed.vergiDairesi.trim().replace(/\s+/g, ' '),
    firmaEposta: typed.firmaEposta.trim(),
  } satisfies Sent<'belgeAyarlariKaydet'>;
  // Keeps the fields that differ from the record; an emptied field differs too and is sent as ''.
  // An empty result tells the page that it can skip the server.
  return Object.fromEntries(
    Object.entries(values).filter(([key, value]) => value !== business[key as keyof typeof values]),
  );
}

/**
 * Names all six fields, changed or not. Texts are trimmed at the ends alone, so line breaks within
 * the terms survive.
 */
export const serviceFormChanges = (typed: DocumentSettings): Fields => ({
  formBaslik: typed.formBaslik.trim(),
  formSartlar: typed.formSartlar.trim(),
  formTesekkur: typed.formTesekkur.trim(),
  formSartlarGoster: typed.formSartlarGoster,
  yetkiliServisMarka: typed.yetkiliServisMarka.trim(),
  formYonetmelikGoster: typed.formYonetmelikGoster,
});

/**
 * Puts the note together from up to four parts: what will be printed, the fixed sentence on the
 * price list, how VAT gets into the debts, and a warning about stored prices. The last two bring
 * their own leading space, so leaving them out leaves no gap.
 */
export function vatNoteText(choice: DocumentSettings['fiyatKdv'], business: UserRecord): string {
  const printed = choice
    ? `Teklif ve servis formunun altında: "${vatNotes[choice]}"`
    : 'Seçmezsen belgelerde KDV satırı yazmaz.';
  const owed = choice === 'haric' ? ` ${vatIsOwedApart(business)}` : '';
  // Compares what the stored prices mean before and after, not the choices themselves: an unset
  // choice already has a meaning, so replacing it with the same one warns of nothing.
  const changesPrices = salePricesHoldVat({ ...business, fiyatKdv: choice }) !== salePricesHoldVat(business);
  const kept = changesPrices ? ' Kayıtlı fiyatların aynı kalır; yeni seçime göre sen düzelt.' : '';
  return `${printed} Fiyat listesi yasa gereği hep KDV dahildir.${owed}${kept}`;
}

/**
 * Asked for when prices are without VAT. Sales representatives are sorted out first, whether or
 * not they have a team; for the others the advice depends on "isletme".
 */
function vatIsOwedApart(business: UserRecord): string {
  if (isSalesRepresentative(business)) return 'Alacaklara KDV eklenmez.';
  return business.isletme
    ? 'Satışta KDV, "Kapanış"a fatura no yazınca müşterinin borcuna eklenir; işlerde müşterinin kartından "Borç yaz" ile ekle.'
    : 'Alacaklara KDV eklenmez; müşterinin kartından "Borç yaz" ile ekle.';
}
