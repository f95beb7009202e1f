import { phoneIdentity } from '#/platform/device';
import { readPreference, writePreference } from '#/platform/preferences';
import { randomHex } from '#/platform/random';

interface DeviceIdentity {
  /** Stands beside the phone's push token. */
  id: string;
  /** For people. */
  name: string;
}

const nameless = 'Android telefon';
let identity: Promise<DeviceIdentity> | undefined;

/** Which phone this is: as the phone says, or else by an id that is made once and kept. Never fails. */
export function loadDeviceIdentity(): Promise<DeviceIdentity> {
  identity ??= findIdentity();
  return identity;
}

async function findIdentity(): Promise<DeviceIdentity> {
  try {
    const phone = await phoneIdentity();
    if (phone?.id) return { id: `a_${phone.id}`, name: phone.ad || nameless };
  } catch (error) {
    console.error('Cihaz kimliği alınamadı: ', error);
  }
  return { id: `y_${await ownDigits()}`, name: nameless };
}

async function ownDigits(): Promise<string> {
  const fresh = randomHex(16);
  try {
    const kept = await readPreference('cihazKimligi', '');
    if (kept) return kept;
    await writePreference('cihazKimligi', fresh);
  } catch (error) {
    // Good until the application is closed; nothing else may wait for it.
    console.error('Cihaz kimliği saklanamadı: ', error);
  }
  return fresh;
}
