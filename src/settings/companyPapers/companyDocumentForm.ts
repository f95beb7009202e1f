import { addMonths, clockOf, momentAt } from '#/kit/text/calendar';
import { type CompanyDocumentRecord, companyDocument, companyDocumentKinds } from '#/model/companyDocument';

export type DocumentKind = CompanyDocumentRecord['tur'];
export type CompanyDocumentForm = Omit<CompanyDocumentRecord, 'id' | 'foto'>;

export const companyDocumentForm = (stored: CompanyDocumentRecord | undefined): CompanyDocumentForm => {
  const { id, foto, ...form } = stored ?? companyDocument.read('', {}, new Date());
  return form;
};

export const documentKind = (key: DocumentKind) => companyDocumentKinds.find((kind) => kind.key === key)!;

/** Another kind brings its usual name and issuer along; what somebody typed himself stays. */
export function changeDocumentKind(form: CompanyDocumentForm, key: DocumentKind): CompanyDocumentForm {
  const [before, after] = [documentKind(form.tur), documentKind(key)];
  const isUsual = (typed: string, usual: string) => !typed.trim() || typed === usual;
  return {
    ...form,
    tur: key,
    ad: isUsual(form.ad, before.label) ? (key === 'diger' ? '' : after.label) : form.ad,
    veren: isUsual(form.veren, before.issuer) ? after.issuer : form.veren,
  };
}

export function companyDocumentProblem({ ad, alinma, bitis }: CompanyDocumentForm): string | undefined {
  if (!ad.trim()) return 'Belgenin adını yaz.';
  if (alinma && bitis && bitis < alinma) return 'Bitiş, alınış tarihinden önce olamaz.';
  return undefined;
}

/** Most certificates are given for two years. */
export function documentDateQuestion(key: 'alinma' | 'bitis', value: Date | null, today: Date) {
  const { year } = clockOf(today);
  return {
    first: momentAt(year - 30, 1),
    initial: value ?? (key === 'bitis' ? addMonths(today, 24) : today),
    last: momentAt(year + 30, 1),
  };
}
