import { beforeEach, describe, expect, test } from 'vitest';
import { loginAddressFor } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';
import { accountPassword } from '#cloud/functions/account/accountPassword';
import { accountSignIn } from '#cloud/functions/account/accountSignIn';
import { appointmentRight } from '#cloud/functions/account/appointmentRight';
import { openEmployee, openTeamMember } from '#cloud/functions/account/openEmployee';
import { staffDepartments } from '#cloud/functions/account/staffDepartments';
import { staffPassword } from '#cloud/functions/account/staffPassword';
import { staffSignInState } from '#cloud/functions/account/staffSignInState';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const both = (...parts: ReturnType<typeof buildBusiness>[]) => ({
  userNames: parts.flatMap((part) => part.userNames),
  writes: parts.flatMap((part) => part.writes),
});
const business = () =>
  both(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, firmaTel: '0216 000 00 01' },
      team: [
        { userName: 'ali', name: 'Ali Demir', departments: ['satis'], givesAppointments: true },
        { userName: 'veli', name: 'Veli Ak', departments: ['ofis'] },
      ],
    }),
    buildBusiness({ owner: 'yabanci', team: [{ userName: 'cem', name: 'Cem' }] }),
    buildBusiness({ owner: 'yonetici', profile: { rol: 'admin' } }),
  );

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(business());
});
const canSignIn = async (userName: string) => {
  const address = loginAddressFor(userName, loginDomain);
  return cloud.accounts.getUserByEmail(address).then(
    (found) => found.uid,
    () => undefined,
  );
};
const form = { ad: ' Işıl ', soyad: 'Kaya', tel: '0555 000 00 11', kullaniciAdi: '' };

describe('who may', () => {
  test.each([
    ['nobody', '', { uid: 'ali' }, 'Oturumun kapanmış; çıkıp yeniden giriş yap.'],
    ['an employee', 'veli', { uid: 'ali' }, 'Bu işlem için yetkin yok.'],
    ['an owner for the employee of another', 'patron', { uid: 'cem' }, 'Kayıt bulunamadı.'],
    ['an owner for himself', 'patron', { uid: 'patron' }, 'Kayıt bulunamadı.'],
    ['an owner with a path for an id', 'patron', { uid: 'ali/x/y' }, 'İstek geçersiz; bilgileri kontrol et.'],
  ])('%s is refused', async (_, uid, data, message) => {
    await expect(cloud.call(staffPassword, uid, data)).rejects.toThrow(message);
  });

  test('what a person is told depends on what closed his way', async () => {
    const ask = () => cloud.call(openTeamMember, 'veli', { ...form, departmanlar: ['usta'] });
    await cloud.write('', { path: 'users/patron', update: { durdu: true } });
    await expect(ask()).rejects.toThrow('Girişin kapalı; bu işlem yapılamaz.');
    await cloud.write('', { path: 'users/patron', update: { durdu: false, ekip: {} } });
    await expect(ask()).rejects.toThrow('Bu hesap şirketin ekibinde görünmüyor.');
    const later = new Date(cloud.now.getTime() + 2500);
    await cloud.write('', { path: 'users/veli', update: { sifreYenilendi: later } });
    await expect(ask()).rejects.toThrow('Oturumun kapanmış');
  });

  test('an administrator needs his second factor', async () => {
    const data = { uid: 'ali', sifre: 'abc123' };
    await expect(cloud.call(accountPassword, 'yonetici', data, null)).rejects.toThrow('iki adımlı giriş');
    await expect(cloud.call(accountPassword, 'patron', data)).rejects.toThrow('yetkin yok');
    await expect(cloud.call(accountPassword, 'yonetici', { ...data, sifre: 'abc12' })).rejects.toThrow(
      'Şifre en az 6 karakter olmalı.',
    );
    expect(await cloud.call(accountPassword, 'yonetici', data)).toEqual({ ok: true });
    expect(cloud.stored('users/ali')?.sifreYenilendi).toBeDefined();
    // Signed in with it, he is heard.
    await expect(cloud.call(staffPassword, 'ali', { uid: 'veli' })).rejects.toThrow('yetkin yok');
  });
});

test('only administrators open a sign-in of any name, and one without a document again', async () => {
  const open = (kullaniciAdi: string, by = 'yonetici', factor?: null) =>
    cloud.call(accountSignIn, by, { kullaniciAdi, sifre: 'kombi-2026' }, factor);
  await expect(open('hasan', 'patron')).rejects.toThrow('yetkin yok');
  await expect(open('hasan', 'yonetici', null)).rejects.toThrow('iki adımlı giriş');
  await expect(open('ali')).rejects.toMatchObject({ code: 'already-exists', field: 'kullaniciAdi' });

  const { uid } = await open('hasan');
  expect(await canSignIn('hasan')).toBe(uid);
  // The first try was broken off before anything was written.
  const again = await open('hasan');
  expect(await canSignIn('hasan')).toBe(again.uid);
  await cloud.write('', { path: `users/${again.uid}`, set: { rol: 'usta' } });
  await expect(open('hasan')).rejects.toThrow('Bu kullanıcı adı alınmış.');
  // Names made of a firm's may begin with a digit.
  expect(await open('3mservis')).toHaveProperty('uid');
});

describe('a new employee', () => {
  test('gets a sign-in, his duties and a place in the team', async () => {
    const data = { ...form, departmanlar: ['usta', 'depo', 'usta'] };
    const answer = await cloud.call(openTeamMember, 'patron', data);
    expect(answer).toEqual({
      kullaniciAdi: 'isilkaya',
      uid: await canSignIn('isilkaya'),
      sifre: expect.stringMatching(/^[a-hjkmnp-z2-9]{8}$/),
    });
    expect(cloud.stored(`users/${answer.uid}`)).toMatchObject({
      rol: 'calisan',
      isletmeUid: 'patron',
      calisanAdi: 'Işıl Kaya',
      departmanlar: ['usta', 'depo'],
      isletmeTel: '0216 000 00 01',
    });
    expect(cloud.stored('users/patron')?.ekip).toHaveProperty(`${answer.uid}.ad`, 'Işıl Kaya');
  });

  test('a lost answer is given again, with a new password that is kept nowhere', async () => {
    const data = { ...form, departmanlar: ['usta'], istekId: 'i1' };
    const first = await cloud.call(openTeamMember, 'patron', data);
    const again = await cloud.call(openTeamMember, 'patron', data);
    expect({ ...again, sifre: '' }).toEqual({ ...first, sifre: '' });
    expect(again.sifre).not.toBe(first.sifre);
    expect(cloud.stored('users/patron/islenen/istek_i1')?.cevap).not.toHaveProperty('sifre');
    expect(Object.keys(cloud.stored('users/patron')?.ekip as object)).toHaveLength(3);
    // Another function, or another person, can't fetch that answer.
    await expect(
      cloud.call(appointmentRight, 'patron', { uid: 'ali', acik: true, istekId: 'i1' }),
    ).rejects.toThrow('İstek geçersiz');
  });

  test('the same call twice at once opens one sign-in', async () => {
    const data = { ...form, departmanlar: ['usta'], istekId: 'i2' };
    const answers = await Promise.all([1, 2].map(() => cloud.call(openTeamMember, 'patron', data)));
    expect(answers[0]!.uid).toBe(answers[1]!.uid);
    expect(Object.keys(cloud.stored('users/patron')?.ekip as object)).toHaveLength(3);
    expect(await canSignIn('isilkaya2')).toBeUndefined();
  });

  test('a made-up name takes the next free number, a chosen one is refused', async () => {
    const open = (kullaniciAdi: string) => cloud.call(openEmployee, 'yabanci', { ...form, kullaniciAdi });
    expect((await open('')).kullaniciAdi).toBe('isilkaya');
    expect((await open('')).kullaniciAdi).toBe('isilkaya2');
    await expect(open('Işıl Kaya')).rejects.toMatchObject({
      code: 'already-exists',
      message: 'Bu kullanıcı adı alınmış.',
      field: 'kullaniciAdi',
    });
    await expect(open('1usta')).rejects.toMatchObject({ code: 'invalid-argument', field: 'kullaniciAdi' });
  });

  test('leaves no sign-in behind when his documents are refused', async () => {
    const { runTransaction } = cloud.cloudAt(cloud.now).database;
    let transactions = 0;
    const broken = { ...cloud.cloudAt(cloud.now) };
    broken.database = {
      ...broken.database,
      runTransaction: (run) => {
        transactions++;
        return transactions === 1 ? runTransaction(run) : Promise.reject(new Error('disk full'));
      },
    };
    const caller = { uid: 'yabanci', signedInAt: cloud.now.getTime() / 1000, secondFactor: undefined };
    await expect(openEmployee.handle({ data: form, caller, device: '' }, broken)).rejects.toThrow(
      'disk full',
    );
    expect(await canSignIn('isilkaya')).toBeUndefined();
  });
});

test('new duties stand in both places, and take the appointment right with them', async () => {
  const entry = () => (cloud.stored('users/patron')!.ekip as { ali: object }).ali;
  const set = (departmanlar: string[]) =>
    cloud.call(staffDepartments, 'patron', { uid: 'ali', departmanlar });
  await set(['satis', 'muhasebe']);
  expect(entry()).toMatchObject({ departmanlar: ['satis', 'muhasebe'], randevuVerir: true });
  await set(['satis', 'ofis']);
  expect(cloud.stored('users/ali')?.departmanlar).toEqual(['satis', 'ofis']);
  expect(entry()).not.toHaveProperty('randevuVerir');
  await expect(cloud.call(appointmentRight, 'patron', { uid: 'ali', acik: true })).rejects.toThrow(
    'Randevu yetkisi yalnız satış departmanındaki çalışana verilir.',
  );
  await expect(set([])).rejects.toThrow('Departman seç.');
  await expect(set(['kral'])).rejects.toThrow('İstek geçersiz');

  // Somebody who was taken out of the team doesn't come back by this.
  await cloud.write('', { path: 'users/patron', update: { ekip: {} } });
  await set(['depo']);
  expect(cloud.stored('users/patron')?.ekip).toEqual({});
});

test('a closed employee loses his phones but not his place', async () => {
  await cloud.write('ali', { path: 'users/ali/bildirimJetonlari/t1', set: {} });
  await cloud.call(staffSignInState, 'patron', { uid: 'ali', kapali: true });
  expect(cloud.stored('users/ali')?.durdu).toBe(true);
  expect(cloud.stored('users/ali/bildirimJetonlari/t1')).toBeUndefined();
  expect(cloud.stored('users/patron')?.ekip).toMatchObject({ ali: { durdu: true } });
  await cloud.call(staffSignInState, 'patron', { uid: 'ali', kapali: false });
  expect(cloud.stored('users/ali')?.durdu).toBe(false);
  expect(cloud.stored('users/patron')?.ekip).not.toHaveProperty('ali.durdu');
});

test.each([
  ['leaves', () => cloud.call(staffSignInState, 'patron', { uid: 'ali', kapali: true })],
  [
    'is no technician any more',
    () => cloud.call(staffDepartments, 'patron', { uid: 'ali', departmanlar: ['ofis'] }),
  ],
])(
  'what somebody was given is his once he %s, and what he waited for isn’t kept for him',
  async (_, change) => {
    const giveDuties = (...departmanlar: string[]) =>
      cloud.call(staffDepartments, 'patron', { uid: 'ali', departmanlar });
    await giveDuties('usta');
    const valve = { kalemler: [{ ad: 'Vana', miktar: 3, birim: 'adet', stokId: 'vana' }] };
    const requests = {
      teslim: { tur: 'liste', durum: 'teslim', ustaOnay: 'bekliyor', ...valve },
      yenileme: { tur: 'liste', durum: 'hazir', neden: 'Araç yenileme', ...valve },
      bitmisIs: { tur: 'ek', durum: 'bekliyor', randevuId: 'bitti' },
      acikIs: { tur: 'ek', durum: 'bekliyor', randevuId: 'acik' },
    };
    const path = (id: string) => `users/patron/malzemeTalepleri/${id}`;
    await cloud.write(
      '',
      { path: 'users/patron/stok/vana', set: { ad: 'Vana', birim: 'adet', miktar: 10 } },
      { path: 'users/patron/randevular/acik', set: { durum: 'bekliyor', atananUid: 'ali' } },
      { path: 'users/patron/randevular/bitti', set: { durum: 'tamam', atananUid: 'ali' } },
      ...Object.entries(requests).map(([id, fields]) => ({
        path: path(id),
        set: { ustaUid: 'ali', ...fields },
      })),
    );
    // A further duty answers nothing in his place.
    await giveDuties('usta', 'depo');
    expect(cloud.stored(path('teslim'))?.ustaOnay).toBe('bekliyor');
    await change();
    expect(cloud.stored(path('teslim'))?.ustaOnay).toBe('onaylandi');
    expect(cloud.stored(path('yenileme'))?.randevuIptal).toBe(true);
    expect(cloud.stored(path('bitmisIs'))?.durum).toBe('iptal');
    // The job goes to somebody else, and takes this along.
    expect(cloud.stored(path('acikIs'))?.durum).toBe('bekliyor');
  },
);
