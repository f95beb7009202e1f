import type { HomeTarget } from '#/model/homeTarget';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import type { Cloud } from '#cloud/functions/cloud';
import { write } from '#cloud/functions/outcome';
import { trigger } from '#cloud/functions/trigger';

/**
 * Sends what waits in `gidenKutusu` to the phones of the person. The tokens are noted with the message, so that
 * it can be seen where it went. Messages for the support line (uid "") stand there to be read.
 */
export const deliverMessage = trigger({
  name: 'bildirimGonder',
  documents: 'gidenKutusu/{id}',
  repeats: 'anew',
  async run({ path, before, after }, read, cloud) {
    if (before || !after?.uid) return undefined;
    const uid = after.uid as string;
    const waiting = await read.document(path);
    if (!waiting || waiting.jetonlar) return undefined;
    const person = await read.document(`users/${uid}`);
    if (!person || readUserProfile(uid, person).durdu) return undefined;
    const phones = await read.list(`users/${uid}/bildirimJetonlari`);
    if (phones.length === 0) return undefined;

    const tokens = phones.map((phone) => phone.id);
    const message = {
      uid,
      title: after.baslik as string,
      body: after.govde as string,
      hedef: after.hedef as HomeTarget,
    };
    return {
      writes: [{ path, update: { jetonlar: tokens } }],
      afterwards: async () => {
        const gone = await cloud.messages.deliver(tokens, message);
        await forgetPhones(uid, gone, cloud);
      },
    };
  },
});

async function forgetPhones(uid: string, tokens: string[], cloud: Cloud): Promise<void> {
  if (tokens.length === 0) return;
  const writes = tokens.map(
    (token): Write => ({ path: `users/${uid}/bildirimJetonlari/${token}`, delete: true }),
  );
  await write(cloud, writes);
}
