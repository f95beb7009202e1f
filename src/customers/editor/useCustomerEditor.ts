import { useState } from 'react';
import { EMPTY, from } from 'rxjs';
import { useAppState } from '#/account/appState';
import { createCustomer, updateCustomer } from '#/customers/customerWrites';
import { askAboutSamePhone } from '#/customers/editor/askAboutSamePhone';
import {
  type CustomerForm,
  type CustomerFormProblems,
  changesForKind,
  countProblems,
  customerEdits,
  customerFormProblems,
  customerFromForm,
  findCustomerWithSamePhone,
  formOfCustomer,
  formOfNewCustomer,
  isNewNumber,
} from '#/customers/editor/customerForm';
import { deleteCustomerFromEditor } from '#/customers/editor/deleteCustomerFromEditor';
import { isOnCardOfOthers } from '#/customers/editor/isOnCardOfOthers';
import { type CustomerEditorProps, customerPage } from '#/customers/pages';
import { asItStands } from '#/data/asItStands';
import { customerAsOfNow, firstCustomers } from '#/data/customerQueries';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { useEdits } from '#/kit/controls/useEdits';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { splitPersonName } from '#/kit/text/names';
import { type CustomerRecord, customerDisplayName, findCustomerById } from '#/model/customer';
import type { Fields } from '#/model/writes';
import { pasteText } from '#/platform/clipboard';
import { pickContact } from '#/platform/contacts';

/** What the editor shows, what is wrong with it, and all that its buttons do. */
export function useCustomerEditor({ customer: opened, initialText, pickMode = false }: CustomerEditorProps) {
  const session = useAppState();
  const { repository } = session;
  const page = usePage<CustomerRecord>();
  // Another phone may be changing him meanwhile.
  const customers = useLive(session.customers);
  const stored = opened && (findCustomerById(customers ?? [], opened.id) ?? opened);
  const isOnItsWay = customers === undefined;
  const { value: first = [] } = useWatch(
    () => (isOnItsWay ? from(firstCustomers(repository)) : EMPTY),
    [repository, isOnItsWay],
  );
  const [emptyForm] = useState(() => formOfNewCustomer(initialText));
  const { values: form, isDirty, edit } = useEdits(stored ? formOfCustomer(stored) : emptyForm);
  const [problems, setProblems] = useState<CustomerFormProblems>({});

  function change(changes: Partial<CustomerForm>) {
    edit(changes);
    const solved = Object.fromEntries(Object.keys(changes).map((key) => [key, undefined]));
    setProblems((before) => ({ ...before, ...solved }));
  }

  function chooseKind(isletme: boolean) {
    if (isletme === form.isletme) return;
    edit(changesForKind(form, isletme));
    setProblems(({ tel }) => ({ tel }));
  }

  async function save() {
    const found = customerFormProblems(form, stored);
    setProblems(found);
    if (countProblems(found) > 0) return;
    const twin = findCustomerWithSamePhone(customers ?? first, form.tel, stored);
    if (twin || (isNewNumber(form.tel, stored) && (await isOnCardOfOthers(repository, form.tel)))) {
      const answer = await askAboutSamePhone(twin, { isNew: !stored, pickMode });
      if (!answer || !page.isOpen()) return;
      if (twin && answer === 'open') return goTo(twin);
    }
    const around = { id: stored?.id ?? newId(), now: new Date(), salesScopeUid: repository.salesScopeUid };
    if (stored) return saveEdits(stored, customerEdits(form, stored, around));
    const created = customerFromForm(form, undefined, around);
    createCustomer(repository, created);
    goTo(created, created);
    if (pickMode) showSnackMessage(`${customerDisplayName(created)} eklendi.`);
  }

  async function saveEdits({ id }: CustomerRecord, edits: Fields) {
    const isThere = await asItStands(customerAsOfNow(repository, id));
    if (!isThere || !page.isOpen()) return;
    updateCustomer(repository, id, edits);
    page.close();
    showSnackMessage('Müşteri bilgileri kaydedildi.');
  }

  function goTo(customer: CustomerRecord, entered?: CustomerRecord) {
    if (pickMode) page.close(customer);
    else void replaceScreen(customerPage, { customerId: customer.id, entered });
  }

  async function pickFromContacts() {
    try {
      const contact = await pickContact();
      if (!contact) return;
      const { name, phone } = contact;
      const nameFields = form.isletme ? { companyTitle: name.trim() } : splitPersonName(name);
      change({ ...(name.trim() && nameFields), ...(phone && { tel: phone }) });
    } catch (error) {
      console.error('Rehber açılamadı: ', error);
      showSnackMessage('Rehber açılamadı.');
    }
  }

  async function pastePhone() {
    const text = (await pasteText()).trim();
    if (text.replace(/\D/g, '').length >= 7) change({ tel: text });
    else showSnackMessage('Panoda telefon numarası yok. Son aramalardan numarayı kopyala.');
  }

  return {
    stored,
    form,
    isDirty,
    change,
    chooseKind,
    problems,
    save,
    remove: stored && !repository.isEmployee && (() => deleteCustomerFromEditor(repository, stored, page)),
    pickFromContacts,
    pastePhone,
  };
}
