import { writeToSupport } from '#/account/writeToSupport';
import { within } from '#/data/cloudFailure';
import { readOne } from '#/data/query';
import { text } from '#/model/record';
import { businessDisplayName, isEmployeeUser, type UserRecord } from '#/model/user';

/** Lines that help the support line, such as how many photos wait. `app` adds what later floors know. */
export const supportDiagnostics: (() => string[])[] = [];

export function supportMessageText(
  person: UserRecord | null,
  business: UserRecord | null,
  diagnostics: readonly string[] = [],
): string {
  const writer = person ?? business;
  const lines = ['Merhaba, Ortafel desteğe yazıyorum.'];
  if (business) lines.push(`Firma: ${businessDisplayName(business)}`);
  if (writer?.kullaniciAdi) {
    const name = isEmployeeUser(writer) && writer.calisanAdi ? ` (${writer.calisanAdi}, ekip)` : '';
    lines.push(`Kullanıcı: ${writer.kullaniciAdi}${name}`);
  }
  return [...lines, ...diagnostics, '', 'Konu: '].join('\n');
}

/** That of the cloud's settings. */
async function supportNumber(): Promise<string | null | undefined> {
  const read = readOne('ayarlar/destek', (_, { destekTel, yoneticiTel }, now) =>
    [destekTel, yoneticiTel].map((phone) => text.read(phone, now, {}).trim()).find(Boolean),
  );
  return within(3, read).catch(() => undefined);
}

export async function contactSupportOnWhatsApp(
  person: UserRecord | null,
  business: UserRecord | null,
): Promise<void> {
  const number = await supportNumber();
  const diagnostics = supportDiagnostics.flatMap((lines) => lines());
  await writeToSupport(number, supportMessageText(person, business, diagnostics));
}
