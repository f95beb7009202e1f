import { departmentsText } from '#/model/rights';
import { downloadPage, webAddress } from '#/platform/deployment';

export interface Credentials {
  name: string;
  businessName: string;
  userName: string;
  password: string;
  departments?: readonly string[] | undefined;
}

/** What a person needs to sign in for the first time. It holds his password: it is shown, and kept nowhere. */
export function credentialsText({
  name,
  businessName,
  userName,
  password,
  departments,
}: Credentials): string {
  const lines = [`Ortafel giriş bilgilerin (${businessName} ekibi)`];
  if (name.trim()) lines.push(`Ad soyad: ${name.trim()}`);
  if (departments?.length) lines.push(`Departman: ${departmentsText(departments)}`);
  lines.push(`Kullanıcı adı: ${userName}`, `Şifre: ${password}`, `Telefona kur: ${downloadPage}`);
  return lines.join('\n');
}

/** Staff may also work at a desk. */
export const staffCredentialsText = (credentials: Credentials) =>
  `${credentialsText(credentials)}\nBilgisayardan giriş: ${webAddress}`;
