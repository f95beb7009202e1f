import { askAboutSaved } from '#/data/askAboutSaved';
import { within } from '#/data/cloudFailure';
import { webAddress } from '#/platform/deployment';

const keyPattern = /^[\w-]{20,40}$/;
const verificationLink = (key: string) => webAddress(`/d/${key}`);

export const hasVerificationKey = ({ dogrulamaAnahtari }: { dogrulamaAnahtari: string }) =>
  keyPattern.test(dogrulamaAnahtari);

interface Verified {
  id: string;
  dogrulamaAnahtari: string;
}

/**
 * Where anybody can compare a printed form with the business's record. The server makes the key once; undefined
 * while it can't be asked, and the form then goes without its code.
 */
export async function serviceFormVerificationLink(
  kind: 'is' | 'randevu',
  record: Verified,
): Promise<string | undefined> {
  if (hasVerificationKey(record)) return verificationLink(record.dogrulamaAnahtari);
  if (!record.id) return undefined;
  try {
    const { anahtar } = await within(8, askAboutSaved('dogrulamaLinkiAl', { tur: kind, id: record.id }));
    if (typeof anahtar !== 'string' || !anahtar) throw new Error('Bağlantı alınamadı.');
    return verificationLink(anahtar);
  } catch (error) {
    console.error('Doğrulama bağlantısı alınamadı: ', error);
    return undefined;
  }
}
