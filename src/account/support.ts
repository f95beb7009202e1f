import { within } from '#/data/cloudFailure';
import { readOne } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { text } from '#/model/record';
import { businessDisplayName, isEmployeeUser, type UserRecord } from '#/model/user';
import { supportPhone } from '#/platform/deployment';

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

/** The cloud may name a newer number than this release knows. */
async function supportNumber(): Promise<string> {
  const read = readOne('ayarlar/destek', (_, { destekTel, yoneticiTel }, now) =>
    [destekTel, yoneticiTel].map((phone) => text.read(phone, now, {}).trim()).find(Boolean),
  );
  return (await within(3, read).catch(() => undefined)) ?? supportPhone;
}

export async function contactSupportOnWhatsApp(
  person: UserRecord | null,
  business: UserRecord | null,
): Promise<void> {
  const number = await supportNumber();
  if (!normalizePhoneForWhatsApp(number)) {
    return showSnackMessage('Destek numarası henüz tanımlı değil. Hesabı açan kişiyle görüş.');
  }
  const diagnostics = supportDiagnostics.flatMap((lines) => lines());
  await openWhatsAppChat(number, supportMessageText(person, business, diagnostics));
}
