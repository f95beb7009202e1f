import { expect, test } from 'vitest';
import {
  type CustomerForm,
  changesForKind,
  countProblems,
  customerEdits,
  customerFormProblems,
  customerFromForm,
  findCustomerWithSamePhone,
  formOfCustomer,
  formOfNewCustomer,
} from '#/customers/editor/customerForm';
import { type CustomerRecord, customer } from '#/model/customer';
import { now } from '#/model/samples.test.support';
import { removed } from '#/model/writes';

const someone = (values: Partial<CustomerRecord>): CustomerRecord => ({
  ...customer.read('m1', {}, now),
  ...values,
});
const form = (values: Partial<CustomerForm>): CustomerForm => ({ ...formOfNewCustomer(), ...values });

test('whoever was searched for in vain is half entered already', () => {
  for (const [searched, firstName, surname, tel] of [
    ['0532 123 45 67', '', '', '0532 123 45 67'],
    ['tilkan oyrakçı', 'Tilkan', 'Oyrakçı', ''],
    ['ışıl', 'Işıl', '', ''],
    ['ayşe hanım', 'Ayşe Hanım', '', ''],
    ['Blok 12 kat 1234567', 'Blok 12 Kat', '1234567', ''],
  ]) {
    expect(formOfNewCustomer(searched), searched).toMatchObject({ firstName, surname, tel });
  }
});

test('what is missing is named at its field', () => {
  const titles = 'Soyadını yaz; "Bey", "Hanım" gibi hitap değil.';
  const cases: [Partial<CustomerForm>, object][] = [
    [{ firstName: 'Tilkan', surname: 'Oyrakçı' }, {}],
    [{}, { firstName: 'Adını yaz (ör. Tilkan).', surname: 'Soyadını yaz (ör. Oyrakçı).' }],
    [{ firstName: 'Tilkan', surname: 'Bey' }, { surname: titles }],
    [{ surname: 'Oyrakçı' }, { firstName: 'Adını yaz (ör. Tilkan).' }],
    [{ isletme: true, firstName: 'Tilkan' }, { companyTitle: 'Firma unvanını yaz.' }],
    [
      { isletme: true, companyTitle: 'Tepe Isıtma', tel: '0532 123' },
      { tel: expect.stringMatching(/eksik/) },
    ],
  ];
  for (const [values, expected] of cases) {
    const found = Object.entries(customerFormProblems(form(values))).filter(([, problem]) => problem);
    expect(Object.fromEntries(found), JSON.stringify(values)).toEqual(expected);
  }
});

test('what once got into the notebook stays as it is', () => {
  const stored = someone({ ad: 'Nevin teyze', tel: '123' });
  const problems = (changes: Partial<CustomerForm>) =>
    countProblems(customerFormProblems({ ...formOfCustomer(stored), ...changes }, stored));
  expect(problems({ adres: 'Moda' })).toBe(0);
  expect(problems({ firstName: 'Nevin Hanım', surname: '' })).toBe(1);
  expect(problems({ isletme: true })).toBe(1);
  expect(countProblems(customerFormProblems(formOfCustomer(someone({})), someone({})))).toBe(0);
});

test('a person becomes a company and back without typing his name again', () => {
  const person = form({ firstName: 'Ada', surname: 'Kara' });
  expect(changesForKind(person, true)).toEqual({ isletme: true, companyTitle: 'Ada Kara' });
  const company = form({ isletme: true, companyTitle: 'Kara Isıtma' });
  expect(changesForKind(company, false)).toEqual({ isletme: false, firstName: 'Kara', surname: 'Isıtma' });
});

test('saving writes what was typed, and nothing that others may have changed', () => {
  const stored = someone({ ad: 'ada kara', kaynak: 'Diğer', aday: true, satisciUid: 'burak' });
  const office = { id: 'm1', now, salesScopeUid: undefined as string | undefined };
  const edits = (values: Partial<CustomerForm>, around = office) =>
    customerEdits({ ...formOfCustomer(stored), ...values }, stored, around);
  expect(edits({ tel: ' 0532 ' })).toEqual({ tel: '0532', guncelleme: now });
  expect(edits({ surname: 'ak', kaynak: '' })).toEqual({ ad: 'Ada Ak', kaynak: removed, guncelleme: now });
  expect(edits({ not: 'Köpek var' }, { ...office, salesScopeUid: 'burak' })).toEqual({
    not: 'Köpek var',
    guncelleme: now,
  });

  const prospect = customerFromForm(form({ firstName: 'Can', surname: 'Ak' }), undefined, {
    ...office,
    salesScopeUid: 'satis',
  });
  expect(prospect).toMatchObject({ ad: 'Can Ak', aday: true, satisciUid: 'satis', olusturma: now });
  const given = customerFromForm(form({ satisciUid: 'burak' }), undefined, office);
  expect(given).toMatchObject({ aday: false, satisciUid: 'burak' });
});

test('one number belongs to one customer, however it is written', () => {
  const ada = someone({ id: 'ada', tel: '+90 532 123 45 67', arsiv: true });
  const can = someone({ id: 'can', tel: '0533 111 22 33' });
  const find = (phone: string, edited?: CustomerRecord) =>
    findCustomerWithSamePhone([ada, can], phone, edited)?.id;
  expect(find('05321234567')).toBe('ada');
  expect(find('532 123 45 67', can)).toBe('ada');
  expect(find('0532 123 45 67', ada)).toBeUndefined();
  expect(find('')).toBeUndefined();
  // Whoever has shared a number since long ago isn't asked about it at every edit.
  expect(find(can.tel, { ...can, id: 'twin' })).toBeUndefined();
});
