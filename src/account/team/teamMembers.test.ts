import { expect, test } from 'vitest';
import { memberMark } from '#/account/team/TeamMemberRow';
import { memberStateLabel, staffSummary, teamGroups } from '#/account/team/teamMembers';
import { stored } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';

const business = readUserProfile('patron', {
  isletme: true,
  ekip: {
    tarihsiz: { ad: 'Tarihsiz' },
    yeni: { ad: 'Yeni', tarih: stored('2026-05-01') },
    eski: { ad: 'Eski', tarih: stored('2025-05-01'), departmanlar: ['satis'], randevuVerir: true },
  },
});
const staff = [
  readUserProfile('eski', { kullaniciAdi: 'eski', departmanlar: ['satis'], durdu: true }),
  readUserProfile('yeni', { kullaniciAdi: 'yeni' }),
  readUserProfile('ayrilan', { kullaniciAdi: 'ayrilan', durdu: true }),
];

test('who has no sign-in is known only when the sign-ins are', () => {
  const groups = (known?: typeof staff) => {
    const { signed, withoutSignIn, closedOutside } = teamGroups(business, known);
    return [signed.map(({ entry }) => entry.uid), withoutSignIn.map(({ uid }) => uid), closedOutside.length];
  };
  expect(groups()).toEqual([['eski', 'yeni', 'tarihsiz'], [], 0]);
  expect(groups(staff)).toEqual([['eski', 'yeni'], ['tarihsiz'], 1]);
});

test('a member is told by his duties, else by the name that he signs in with', () => {
  expect(memberStateLabel(['satis', 'depo'], staff[0], true)).toBe('Satış · Depo · girişi kapalı');
  expect(memberStateLabel([], staff[1], true)).toBe('yeni');
  expect(memberStateLabel([], undefined, true)).toBe('giriş hesabı yok');
  expect(memberStateLabel([], undefined, false)).toBe('');

  const seller = { ...staff[0]!, durdu: false };
  expect(staffSummary(seller, business)).toBe('Satış · randevu verir · eski');
  expect(staffSummary(seller, { ...business, isletme: false })).toBe('Satış · eski');
  expect(staffSummary(staff[1]!, business)).toBe('yeni');
});

test('a mark tells what the owner should do about a member, and goes by itself', () => {
  const now = new Date('2026-12-30T09:00:00Z');
  const marked = (fields: object, isletme = true) =>
    memberMark(readUserProfile('u', { departmanlar: ['usta'], ...fields }), { ...business, isletme }, now)
      ?.text;
  expect(marked({})).toBeUndefined();
  expect(marked({ sifreTalebi: stored('2026-12-28T09:00:00Z') })).toBe('Şifre istiyor');
  expect(marked({ sifreTalebi: stored('2026-12-26T09:00:00Z') })).toBeUndefined();
  expect(marked({ departmanlar: [] })).toBe('Departman yok');
  expect(marked({ departmanlar: [] }, false)).toBeUndefined();
  expect(marked({ departmanlar: [], durdu: true })).toBe('Kapalı');
});
