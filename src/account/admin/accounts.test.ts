import { expect, test } from 'vitest';
import { accountMessageTemplates } from '#/account/admin/accountMessageTemplates';
import { accountKindLabel, accountMatchesSearch, accountPhoneLine } from '#/account/admin/accountTexts';
import { newAccountWrite, staffStateWrites } from '#/account/admin/accountWrites';
import { whatGoes } from '#/account/admin/DeleteAccountDialog';
import { isTypedName, nameToType } from '#/account/admin/nameToType';
import { readUserProfile } from '#/model/user';
import { removed } from '#/model/writes';

const account = (fields: object) => readUserProfile('a', { kullaniciAdi: 'kayaisi', ...fields });

test.each([
  [{ isletme: true, rol: 'temsilci' }, 'Kurumsal'],
  [{ rol: 'temsilci' }, 'Bireysel · Satış temsilcisi'],
  [{}, 'Bireysel · Teknik servis'],
])('%o is called "%s"', (fields, label) => expect(accountKindLabel(account(fields))).toBe(label));

test('the firm’s number comes first, and only by it an account is found', () => {
  const own = { telefon: '5321234567' };
  expect(accountPhoneLine(account({ ...own, firmaTel: '5331234567' }))).toBe('0533 123 45 67');
  expect(accountPhoneLine(account(own))).toBe('0532 123 45 67 (firma telefonu yok)');
  expect(accountPhoneLine(account({}))).toBe('yok (kalemle ekle)');
  const found = ['IŞIK', 'KAYAISI', '5331', '5321'].map((typed) =>
    accountMatchesSearch(account({ ...own, firmaAdi: 'Işık Klima', firmaTel: '5331234567' }), typed),
  );
  expect(found).toEqual([true, true, true, false]);
});

test('a message greets the business, when it has a name', () => {
  const [welcome, question] = accountMessageTemplates(account({ firmaAdi: ' Işık Klima ' }));
  expect(welcome!.text).toMatch(
    /^Merhaba Işık Klima, Ortafel hesabınız açıldı\.\nKullanıcı adınız: kayaisi\n/,
  );
  expect(question!.text).toMatch(/^Merhaba Işık Klima, Ortafel'i kullanırken/);
  expect(accountMessageTemplates(account({ firmaAdi: ' ' }))[0]!.text).toMatch(/^Merhaba, Ortafel hesabınız/);
});

test('a representative has no trades, also when some were chosen before', () => {
  const form = { isRepresentative: true, name: ' Deniz ', phone: ' 0532 ', professions: ['klima'] };
  const now = new Date();
  const expected = { rol: 'temsilci', firmaAdi: 'Deniz', firmaTel: '0532', meslekler: [], olusturma: now };
  expect(newAccountWrite('a', 'deniz', form, now)).toMatchObject({ path: 'users/a', set: expected });
  expect(newAccountWrite('a', 'deniz', { ...form, isRepresentative: false }, now)).toMatchObject({
    set: { rol: 'usta', meslekler: ['klima'] },
  });
});

test('colleagues see who is stopped, and that he is back; whoever has left the team doesn’t return by it', () => {
  const business = account({ ekip: { hasan: { ad: 'Hasan' } } });
  const inTeam = (durdu: boolean) => staffStateWrites('hasan', durdu, business)[1];
  expect(inTeam(true)).toEqual({ path: 'users/a', update: { 'ekip.hasan.durdu': true } });
  expect(inTeam(false)).toEqual({ path: 'users/a', update: { 'ekip.hasan.durdu': removed } });
  expect(staffStateWrites('eski', true, business)).toEqual([{ path: 'users/eski', update: { durdu: true } }]);
});

test('whoever deletes a business reads how many of its staff go with it', () => {
  expect(whatGoes(account({}), 3)).toContain('stok) ile 3 çalışan hesabı silinir.');
  expect(whatGoes(account({}), 0)).toContain('stok) silinir.');
  expect(whatGoes(account({ rol: 'calisan' }), 0)).toContain('Yaptığı işler işletmenin kayıtlarında kalır.');
});

test('an account is deleted or turned back only by whoever types its name', () => {
  expect(isTypedName('  SERVIS1 ', nameToType('servis1', 'Işık Servis'))).toBe(true);
  expect(isTypedName('servis', nameToType('servis1', 'Işık Servis'))).toBe(false);
  expect(isTypedName('', nameToType('', 'Işık Servis'))).toBe(false);
  expect(isTypedName('ışık servis', nameToType('', 'Işık Servis'))).toBe(true);
  for (const blank of ['', ' ']) expect(isTypedName('', nameToType(blank, blank))).toBe(false);
});
