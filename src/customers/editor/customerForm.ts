import { capitalizeWords, hasSurname, splitPersonName } from '#/kit/text/names';
import { customerPhoneKey, validatePhoneTr } from '#/kit/text/phones';
import { type CustomerRecord, customer } from '#/model/customer';
import type { Fields } from '#/model/writes';

export const customerSources = ['Referans', 'Basılı reklam', 'İnternet', 'Diğer'] as const;

/** The fields of the editor. People have two for their name, companies one. */
export interface CustomerForm
  extends Pick<CustomerRecord, 'tel' | 'adres' | 'not' | 'kaynak' | 'isletme' | 'satisciUid'> {
  firstName: string;
  surname: string;
  companyTitle: string;
}
export type CustomerFormProblems = Partial<
  Record<'firstName' | 'surname' | 'companyTitle' | 'tel', string | undefined>
>;

export function formOfCustomer(customer: CustomerRecord): CustomerForm {
  const { ad, tel, adres, not, kaynak, isletme, satisciUid } = customer;
  return {
    ...splitPersonName(ad),
    companyTitle: isletme ? ad : '',
    tel,
    adres,
    not,
    kaynak,
    isletme,
    satisciUid,
  };
}

/** Whoever is missed in a list was looked for by name or by number. */
export function formOfNewCustomer(searched = ''): CustomerForm {
  const isPhone = searched.replace(/\D/g, '').length >= 7 && !/[A-Za-zÇĞİÖŞÜçğıöşü]/.test(searched);
  return {
    ...splitPersonName(isPhone ? '' : capitalizeWords(searched)),
    companyTitle: '',
    tel: isPhone ? searched.trim() : '',
    adres: '',
    not: '',
    kaynak: '',
    isletme: false,
    satisciUid: '',
  };
}

const customerEditorFullName = ({ firstName, surname }: CustomerForm) =>
  `${firstName} ${surname}`.trim().replace(/\s+/g, ' ');

/** What was typed for the one kind of customer serves the other. */
export function changesForKind(form: CustomerForm, isletme: boolean): Partial<CustomerForm> {
  if (isletme) return { isletme, companyTitle: form.companyTitle || customerEditorFullName(form) };
  const isNameless = !form.firstName && !form.surname;
  return { isletme, ...(isNameless && splitPersonName(form.companyTitle)) };
}

/** An unchanged name or number stays, however it once got there: a notebook's customers have hardly a surname. */
export function customerFormProblems(form: CustomerForm, stored?: CustomerRecord): CustomerFormProblems {
  const before = stored && formOfCustomer(stored);
  return {
    ...(before?.isletme === form.isletme && nameInForm(before) === nameInForm(form)
      ? {}
      : nameProblems(form)),
    tel: form.tel.trim() === before?.tel ? undefined : (validatePhoneTr(form.tel) ?? undefined),
  };
}

const nameInForm = (form: CustomerForm) =>
  form.isletme ? form.companyTitle.trim() : customerEditorFullName(form);

function nameProblems(form: CustomerForm): CustomerFormProblems {
  if (form.isletme) return { companyTitle: form.companyTitle.trim() ? undefined : 'Firma unvanını yaz.' };
  return {
    firstName: form.firstName.trim() ? undefined : 'Adını yaz (ör. Tilkan).',
    surname: surnameProblem(form),
  };
}

function surnameProblem({ firstName, surname }: CustomerForm): string | undefined {
  if (!surname.trim()) return 'Soyadını yaz (ör. Oyrakçı).';
  // A name of one word has no surname, whatever the word is.
  const isName = !firstName.trim() || hasSurname(`${firstName} ${surname}`);
  return isName ? undefined : 'Soyadını yaz; "Bey", "Hanım" gibi hitap değil.';
}

export const countProblems = (problems: CustomerFormProblems) =>
  Object.values(problems).filter(Boolean).length;

interface Around {
  id: string;
  now: Date;
  /** Of whoever sees only his own customers. */
  salesScopeUid: string | undefined;
}

/** The customer as he is saved: what the editor doesn't show stays as it is stored. */
export function customerFromForm(
  form: CustomerForm,
  stored: CustomerRecord | undefined,
  { id, now, salesScopeUid }: Around,
): CustomerRecord {
  const { firstName, surname, companyTitle, ...written } = form;
  return {
    // Whoever sees only his own customers brings the business prospects.
    ...(stored ?? { ...customer.read(id, {}, now), aday: salesScopeUid !== undefined }),
    ...written,
    ad: written.isletme ? companyTitle.trim() : capitalizeWords(customerEditorFullName(form)),
    tel: written.tel.trim(),
    adres: written.adres.trim(),
    not: written.not.trim(),
    guncelleme: now,
    satisciUid: salesScopeUid ?? written.satisciUid,
  };
}

/** For an `update`: an old name that would be written differently today is no edit. */
export function customerEdits(form: CustomerForm, stored: CustomerRecord, around: Around): Fields {
  const untouched = customerFromForm(formOfCustomer(stored), stored, around);
  const edited = customer.edited(untouched, customerFromForm(form, stored, around));
  return { ...edited, guncelleme: around.now };
}

/** False while an edited customer keeps his own. */
export function isNewNumber(phone: string, edited?: CustomerRecord): boolean {
  const key = customerPhoneKey(phone);
  return key !== '' && key !== (edited && customerPhoneKey(edited.tel));
}

/** Somebody else with this number, archived ones included. */
export function findCustomerWithSamePhone(
  customers: readonly CustomerRecord[],
  phone: string,
  edited?: CustomerRecord,
): CustomerRecord | undefined {
  if (!isNewNumber(phone, edited)) return undefined;
  const key = customerPhoneKey(phone);
  return customers.find((one) => one.id !== edited?.id && customerPhoneKey(one.tel) === key);
}
