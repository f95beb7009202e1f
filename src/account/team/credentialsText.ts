import { departmentsText } from '#/model/departments';
import { browserAddress, downloadPage } from '#/platform/deployment';

export interface Credentials {
  name: string;
  businessName: string;
  userName: string;
  password: string;
  departments?: readonly string[] | undefined;
}

/** What a person needs to sign in for the first time. It holds his password: it is shown, and kept nowhere. */
export function credentialsText(
  { name, businessName, userName, password, departments }: Credentials,
  { worksAtDesk = false } = {},
): string {
  const lines = [`Ortafel giriş bilgilerin (${businessName} ekibi)`];
  if (name.trim()) lines.push(`Ad soyad: ${name.trim()}`);
  if (departments?.length) lines.push(`Departman: ${departmentsText(departments)}`);
  lines.push(`Kullanıcı adı: ${userName}`, `Şifre: ${password}`);
  const toInstall = downloadPage();
  if (toInstall) lines.push(`Telefona kur: ${toInstall}`);
  const toOpen = (worksAtDesk || !toInstall) && browserAddress();
  if (toOpen) lines.push(`Bilgisayardan giriş: ${toOpen}`);
  return lines.join('\n');
}

/** Staff may also work at a desk. */
export const staffCredentialsText = (credentials: Credentials) =>
  credentialsText(credentials, { worksAtDesk: true });
