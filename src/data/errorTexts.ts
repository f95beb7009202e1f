import { cloudFailure, TimeOut } from '#/data/cloudFailure';
import { serverMessageFromDetails } from '#/kit/text/serverMessage';
import { isLostDatabase } from '#/platform/lostDatabase';
import { isRoomMissing } from '#/platform/missingRoom';

const unreachable = 'Sunucuya ulaşılamadı; internet bağlantını kontrol et.';
const unexpected = 'Bir sorun çıktı; biraz sonra yeniden dene.';
const texts: Record<string, string> = {
  'permission-denied': 'Bu işlem için yetkin yok.',
  unauthorized: 'Bu işlem için yetkin yok.',
  unauthenticated: 'Oturumun kapanmış; çıkıp yeniden giriş yap.',
  'not-found': 'Kayıt bulunamadı.',
  'object-not-found': 'Kayıt bulunamadı.',
  'already-exists': 'Bu kayıt zaten var.',
  'resource-exhausted': 'Çok fazla deneme yapıldı; biraz sonra yeniden dene.',
  'quota-exceeded': 'Çok fazla deneme yapıldı; biraz sonra yeniden dene.',
  'too-many-requests': 'Çok fazla deneme yapıldı; biraz sonra yeniden dene.',
};
const unreachableCodes = [
  'unavailable',
  'deadline-exceeded',
  'network-request-failed',
  'retry-limit-exceeded',
];
const badRequestCodes = ['invalid-argument', 'failed-precondition', 'out-of-range'];

/** One Turkish sentence for any failure of a cloud call. */
export function describeServerError(error: unknown): string {
  if (error instanceof TimeOut) return unreachable;
  const failure = cloudFailure(error);
  if (!failure) {
    console.error('Beklenmeyen hata: ', error);
    return unexpected;
  }
  const { client, code, message } = failure;
  if (client !== 'functions') {
    console.error(`Firebase hatası: ${client} ${code} ${message}`);
    return unreachableCodes.includes(code) ? unreachable : (texts[code] ?? unexpected);
  }
  const said = serverMessageFromDetails(message);
  if (!said) console.error(`Sunucu hatası: ${code} ${message}`);
  if (code === 'unavailable' || code === 'deadline-exceeded') return unreachable;
  if (said) return said;
  return badRequestCodes.includes(code)
    ? 'İstek geçersiz; bilgileri kontrol et.'
    : (texts[code] ?? unexpected);
}

/** For functions whose messages are all written for people: shown as they come. */
export function callableErrorText(error: unknown): string {
  const failure = cloudFailure(error);
  if (failure?.client === 'functions') {
    if (failure.code === 'unavailable') return unreachable;
    // A call that ran out of time says nothing but its code.
    const said = failure.message === failure.code ? '' : failure.message;
    if (said !== said.toUpperCase()) return said;
  }
  return describeServerError(error);
}

/** For a step that the server takes: its own reason, else that the step `failed` ("Silinemedi"). */
export function describeFailedStep(error: unknown, failed: string): string {
  const failure = cloudFailure(error);
  const isAway = failure && ['unavailable', 'deadline-exceeded', 'internal'].includes(failure.code);
  if (failure?.client !== 'functions' || isAway) return `${failed}; internet bağlantını kontrol et.`;
  return failure.message || `${failed}.`;
}

/** The server may say in Turkish why it is out of reach (a count is being booked, say). */
export function describeCallableErrorPreferServerText(error: unknown): string {
  const failure = cloudFailure(error);
  const isAway =
    failure?.client === 'functions' && ['unavailable', 'deadline-exceeded'].includes(failure.code);
  if (isAway && /\s/.test(failure.message) && /[çğıöşüÇĞİÖŞÜ]/.test(failure.message)) return failure.message;
  return describeServerError(error);
}

/** Why a change of a record was not kept; `label` names the record, `refusal` what a refusal means here. */
export function describeWriteError(error: unknown, label = '', refusal = 'bu işlem için yetkin yok'): string {
  const name = label.trim();
  if (isLostDatabase(error)) {
    return `${name ? `${name} kaydedilmedi` : 'Kaydedilmedi'}: uygulama kayıtlarına ulaşamıyor. Kapatıp yeniden aç.`;
  }
  if (isRoomMissing(error)) {
    return `${name ? `${name} kaydedilmedi` : 'Kaydedilmedi'}: cihazda yer kalmadı. Yer açıp yeniden dene.`;
  }
  switch (cloudFailure(error)?.code) {
    case 'permission-denied':
      return `${name ? `${name} kaydedilmedi` : 'Kaydedilmedi'}: ${refusal}; değişiklik geri alındı.`;
    case 'invalid-argument':
    case 'failed-precondition':
    case 'out-of-range':
      return `${name || 'Kayıt'} geçersiz, kaydedilmedi.`;
    case 'not-found':
      return `${name ? `${name} kaydedilmedi: kayıt` : 'Kayıt'} bulunamadı, silinmiş olabilir.`;
    case 'unavailable':
    case 'deadline-exceeded':
      return `${name ? `${name} kaydedilemedi` : 'Kaydedilemedi'}. İnternet bağlantını kontrol et.`;
    case 'unauthenticated':
      return 'Oturumun kapanmış; çıkıp yeniden giriş yap.';
    case 'resource-exhausted':
      return 'Çok fazla işlem yapıldı; biraz bekleyip yeniden dene.';
    default:
      return `${name ? `${name} kaydedilemedi` : 'Kaydedilemedi'}, yeniden dene.`;
  }
}

/** `describeWriteError` in half a sentence, for a list of what was not kept. */
export function refusalReason(error: unknown, refusal = 'bu işlem için yetkin yok'): string {
  if (isLostDatabase(error)) return 'uygulama telefondaki kayıtlarına ulaşamadı';
  if (isRoomMissing(error)) return 'cihazda yer kalmadı';
  switch (cloudFailure(error)?.code) {
    case 'permission-denied':
    case 'already-exists':
      return refusal;
    case 'not-found':
      return 'kayıt bulunamadı, silinmiş olabilir';
    case 'invalid-argument':
    case 'failed-precondition':
    case 'out-of-range':
      return 'bilgiler geçersiz';
    default:
      return 'sunucu kabul etmedi';
  }
}
