import {
  getMultiFactorResolver,
  type MultiFactorError,
  type MultiFactorResolver,
  signInWithEmailAndPassword,
  TotpMultiFactorGenerator,
} from 'firebase/auth';
import { signInClient } from '#/account/signInClient';
import { cloudFailure } from '#/data/cloudFailure';
import { buildLoginAddresses } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';

const wrongPair = 'Kullanıcı adı ya da şifre hatalı.';
const failed = 'Giriş yapılamadı. Biraz sonra yeniden dene.';
const texts: Record<string, string> = {
  'invalid-credential': wrongPair,
  'invalid-login-credentials': wrongPair,
  INVALID_LOGIN_CREDENTIALS: wrongPair,
  'wrong-password': wrongPair,
  'user-not-found': wrongPair,
  'invalid-email': wrongPair,
  'network-request-failed': 'İnternet bağlantısı yok. Giriş için internet gerekli.',
  'too-many-requests': 'Çok fazla deneme yapıldı. Biraz bekleyip yeniden dene.',
  'user-disabled':
    'Bu hesabın girişi kapalı. Şirkette çalışıyorsan patronunla, kendi hesabınsa Ortafel desteğiyle görüş.',
  'web-storage-unsupported': 'Tarayıcın girişe izin vermiyor. Gizli pencereyi kapatıp normal pencerede dene.',
  'operation-not-supported-in-this-environment':
    'Tarayıcın girişe izin vermiyor. Gizli pencereyi kapatıp normal pencerede dene.',
};

function describeSignInError(code: string, message: string): string {
  if (/INVALID_LOGIN_CREDENTIALS|INVALID_PASSWORD|EMAIL_NOT_FOUND/.test(message)) return wrongPair;
  return texts[code] ?? failed;
}

/** A browser that was told to keep nothing fails when it is only asked what it has; the records need it to. */
function keepsSiteData(): boolean {
  try {
    return window.localStorage !== null;
  } catch {
    return false;
  }
}

/** Asks for the six digits; `problem` says why the last ones didn't do. Undefined: the person gave up. */
type AskCode = (problem: string | undefined) => Promise<string | undefined>;

/** The text that tells why it didn't work; undefined when the person is in, or gave up at the code. */
export async function signIn(
  typedName: string,
  password: string,
  askCode: AskCode,
): Promise<string | undefined> {
  if (!typedName.trim() || !password) return 'Kullanıcı adı ve şifreyi yaz.';
  if (!keepsSiteData()) return texts['web-storage-unsupported'];
  let problem: string | undefined;
  for (const address of buildLoginAddresses(typedName, loginDomain)) {
    try {
      await signInWithEmailAndPassword(signInClient, address, password);
      return undefined;
    } catch (error) {
      const failure = cloudFailure(error);
      if (failure?.code === 'multi-factor-auth-required') {
        return resolveSecondFactor(getMultiFactorResolver(signInClient, error as MultiFactorError), askCode);
      }
      console.error('Giriş hatası: ', failure ? `${failure.code} ${failure.message}` : error);
      problem = failure ? describeSignInError(failure.code, failure.message) : failed;
      // Only an unknown name is worth a second form of it.
      if (problem !== wrongPair) return problem;
    }
  }
  return problem;
}

async function resolveSecondFactor(
  resolver: MultiFactorResolver,
  askCode: AskCode,
): Promise<string | undefined> {
  const factor = resolver.hints.findLast((hint) => hint.factorId === TotpMultiFactorGenerator.FACTOR_ID);
  if (!factor) return 'Bu hesapta doğrulama uygulaması kurulu değil. Yöneticiyle görüş.';
  let problem: string | undefined;
  for (;;) {
    const code = await askCode(problem);
    if (code === undefined) return undefined;
    try {
      await resolver.resolveSignIn(TotpMultiFactorGenerator.assertionForSignIn(factor.uid, code));
      return undefined;
    } catch (error) {
      const failure = cloudFailure(error);
      if (!failure) throw error;
      problem =
        failure.code === 'network-request-failed'
          ? 'İnternet bağlantısı yok.'
          : 'Kod yanlış ya da süresi geçti. Uygulamadaki güncel kodu yaz.';
    }
  }
}

/** Tells a read refused for want of a second factor from one refused for want of a right. */
export async function signedInWithSecondFactor(): Promise<boolean> {
  try {
    const { claims } = (await signInClient.currentUser?.getIdTokenResult()) ?? {};
    return !claims || 'sign_in_second_factor' in ((claims.firebase ?? {}) as object);
  } catch (error) {
    console.error('Giriş jetonu okunamadı: ', error);
    return true;
  }
}
