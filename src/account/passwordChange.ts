import { EmailAuthProvider, reauthenticateWithCredential, updatePassword } from 'firebase/auth';
import { signInClient } from '#/account/signInClient';
import { cloudFailure } from '#/data/cloudFailure';
import { managementAddress } from '#/platform/deployment';

export function passwordChangeProblem(current: string, fresh: string, repeated: string): string | undefined {
  if (!current) return 'Mevcut şifreni yaz.';
  if (fresh.length < 8) return 'Yeni şifre en az 8 karakter olmalı.';
  if (!/[A-Za-zÇĞİÖŞÜçğıöşü]/.test(fresh) || !/\d/.test(fresh))
    return 'Yeni şifrede en az bir harf ve bir rakam olsun.';
  if (fresh !== repeated) return 'Yeni şifreler aynı değil.';
  if (fresh === current) return 'Yeni şifre eskisiyle aynı olamaz.';
  return undefined;
}

function passwordChangeErrorText(code: string | undefined): string {
  switch (code) {
    case 'wrong-password':
    case 'invalid-credential':
    case 'invalid-login-credentials':
      return 'Mevcut şifre yanlış.';
    case 'too-many-requests':
      return 'Çok fazla deneme; biraz sonra yeniden dene.';
    case 'weak-password':
      return 'Yeni şifre zayıf; daha uzun bir şifre seç.';
    case 'requires-recent-login':
    case 'user-token-expired':
    case 'user-mismatch':
    case 'user-not-found':
      return 'Oturum eskidi; çıkıp yeniden gir, sonra dene.';
    case 'multi-factor-auth-required':
      return `Bu hesabın şifresini ${new URL(managementAddress).host} adresinden değiştir.`;
    case 'network-request-failed':
      return 'İnternet bağlantını kontrol et.';
    default:
      return 'Değiştirilemedi; biraz sonra yeniden dene.';
  }
}

/** The text that tells why the password stays; undefined when it is changed. */
export async function changePassword(
  current: string,
  fresh: string,
  repeated: string,
): Promise<string | undefined> {
  const problem = passwordChangeProblem(current, fresh, repeated);
  if (problem) return problem;
  const person = signInClient.currentUser;
  if (!person?.email) return 'Oturum bulunamadı; çıkıp yeniden gir.';
  try {
    await reauthenticateWithCredential(person, EmailAuthProvider.credential(person.email, current));
    await updatePassword(person, fresh);
    return undefined;
  } catch (error) {
    const failure = cloudFailure(error);
    console.error('Şifre değiştirilemedi: ', failure ? `${failure.code} ${failure.message}` : error);
    return passwordChangeErrorText(failure?.code);
  }
}
