import type { Answered } from '#/model/calls';
import type { Department } from '#/model/departments';
import { randomCode8 } from '#/model/randomCode';
import {
  loginAddressFor,
  normalizeUserName,
  userNameFromPersonName,
  userNameProblem,
  userNameVariants,
} from '#/model/userName';
import type { Fields } from '#/model/writes';
import { setPassword } from '#cloud/functions/account/setPassword';
import { givenDepartments } from '#cloud/functions/account/staffDepartments';
import { callableInSteps, type Steps } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import type { Cloud } from '#cloud/functions/cloud';
import { given } from '#cloud/functions/given';
import { Refusal } from '#cloud/functions/refusal';

const form = { ad: given.text, soyad: given.text, tel: given.text, kullaniciAdi: given.text };
type EmployeeForm = { [K in keyof typeof form]: string };

/** In a one-person account, where employees have no departments. */
export const openEmployee = callableInSteps({
  name: 'bireyselCalisanAc',
  seconds: 60,
  arguments: form,
  may: isOwner,
  again: withNewPassword,
  async steps(call) {
    if (call.caller.business.isletme) {
      throw new Refusal('failed-precondition', 'Çalışanı Ekip sayfasından ekle.');
    }
    return openSignIn(call);
  },
});

export const openTeamMember = callableInSteps({
  name: 'ekipCalisanEkle',
  seconds: 60,
  arguments: { ...form, departmanlar: givenDepartments },
  may: (caller) => isOwner(caller) && caller.business.isletme,
  again: withNewPassword,
  steps: (call) => openSignIn(call, call.args.departmanlar),
});

async function openSignIn(
  { args, caller, cloud, transaction }: Steps<EmployeeForm>,
  departmanlar?: Department[],
): Promise<Answered<'ekipCalisanEkle'>> {
  if (!args.ad.trim() || !args.soyad.trim()) {
    throw new Refusal('invalid-argument', 'Ad ve soyad yazılmalı.');
  }
  const ad = `${args.ad.trim()} ${args.soyad.trim()}`;
  const sifre = randomCode8();
  const { uid, kullaniciAdi } = await createSignIn(args.kullaniciAdi, ad, sifre, cloud);

  const answer = { kullaniciAdi, uid };
  const duties = departmanlar && { departmanlar };
  const user = {
    kullaniciAdi,
    rol: 'calisan',
    isletmeUid: caller.business.id,
    calisanAdi: ad,
    telefon: args.tel.trim(),
    durdu: false,
    olusturma: cloud.now,
    // Once his sign-in is closed he can't read the business any more, but he may want to call it.
    isletmeTel: caller.business.firmaTel,
    ...duties,
  };
  try {
    await transaction(async () => ({
      writes: [
        { path: `users/${uid}`, set: user },
        { path: caller.root, update: { [`ekip.${uid}`]: { ad, tarih: cloud.now, ...duties } } },
      ],
      answer,
    }));
  } catch (error) {
    // A sign-in without documents opens nothing, but it would block its user name for ever.
    await cloud.accounts.deleteUser(uid);
    throw error;
  }
  return { ...answer, sifre };
}

async function createSignIn(typed: string, personName: string, password: string, cloud: Cloud) {
  const problem = userNameProblem(typed);
  if (problem) throw new Refusal('invalid-argument', problem, 'kullaniciAdi');
  const chosen = normalizeUserName(typed);
  for (const kullaniciAdi of chosen ? [chosen] : userNameVariants(userNameFromPersonName(personName))) {
    try {
      const email = loginAddressFor(kullaniciAdi, cloud.settings.loginDomain);
      const { uid } = await cloud.accounts.createUser({ email, password });
      return { uid, kullaniciAdi };
    } catch (error) {
      if ((error as { code?: string }).code !== 'auth/email-already-exists') throw error;
    }
  }
  throw new Refusal('already-exists', 'Bu kullanıcı adı alınmış.', 'kullaniciAdi');
}

/** The first answer was lost, and with it the only sight of the password. */
async function withNewPassword(kept: Fields, { cloud }: { cloud: Cloud }) {
  const { uid, kullaniciAdi } = kept as { uid: string; kullaniciAdi: string };
  const sifre = randomCode8();
  await setPassword(uid, sifre, cloud.accounts);
  return { uid, kullaniciAdi, sifre };
}
