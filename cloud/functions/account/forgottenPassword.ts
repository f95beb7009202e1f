import { isEmployeeUser, readUserProfile } from '#/model/user';
import { buildLoginAddresses, normalizeUserName } from '#/model/userName';
import { countAttempt } from '#cloud/functions/attempts';
import { callableByAnybody } from '#cloud/functions/callable';
import type { Cloud, Message } from '#cloud/functions/cloud';
import { given } from '#cloud/functions/given';
import type { Outcome } from '#cloud/functions/outcome';
import { placeOf } from '#cloud/functions/placeOf';
import type { Reader } from '#cloud/functions/reader';

const tenMinutes = 10 * 60_000;

/**
 * Asks for a new password without being signed in. The answer is the same whether such a person exists, so
 * that nobody can find out user names with it.
 */
export const forgottenPassword = callableByAnybody({
  name: 'sifreUnuttum',
  seconds: 60,
  arguments: { kullaniciAdi: given.textUpTo(100), build: given.optional(given.whole) },
  async run({ args: { kullaniciAdi }, cloud, device, transaction }) {
    const name = normalizeUserName(kullaniciAdi);
    const uid = name && (await findSignIn(kullaniciAdi, cloud));
    await transaction(async (read) => {
      // Not by name: anybody could keep its owner from asking.
      const counted = await countAttempt(`sifre cihaz ${placeOf(device)}`, 5, read, cloud);
      const { writes = [], messages } = uid ? await request(uid, read, cloud) : {};
      return { writes: [counted, ...writes], messages };
    });
    const tel = cloud.settings.supportPhone;
    return { tur: 'gonderildi', ...(tel && { tel }) };
  },
});

async function findSignIn(typed: string, { accounts, settings }: Cloud): Promise<string | undefined> {
  for (const address of buildLoginAddresses(typed, settings.loginDomain)) {
    try {
      return (await accounts.getUserByEmail(address)).uid;
    } catch (error) {
      const { code } = error as { code?: string };
      if (code !== 'auth/user-not-found' && code !== 'auth/invalid-email') throw error;
    }
  }
  return undefined;
}

async function request(uid: string, read: Reader, { now }: Cloud): Promise<Outcome> {
  const fields = await read.document(`users/${uid}`);
  if (!fields) return {};
  const person = readUserProfile(uid, fields);
  // Whoever taps again while he waits doesn't ring his employer's phone again.
  if (person.sifreTalebi && now.getTime() - person.sifreTalebi.getTime() < tenMinutes) return {};
  const writes = [{ path: `users/${uid}`, update: { sifreTalebi: now } }];
  if (!isEmployeeUser(person) || person.durdu) return { writes };
  const message: Message = {
    uid: person.isletmeUid,
    title: 'Çalışandan şifre isteği',
    body: `${person.calisanAdi || person.kullaniciAdi} şifresini unuttu. Ekip sayfasından yeni şifre verebilirsin.`,
    hedef: 'ekip',
  };
  return { writes, messages: [message] };
}
