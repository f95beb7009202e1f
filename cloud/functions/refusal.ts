type RefusalCode =
  | 'unauthenticated'
  | 'permission-denied'
  | 'not-found'
  | 'already-exists'
  | 'invalid-argument'
  | 'failed-precondition'
  | 'resource-exhausted';

/**
 * What a function answers when it won't do something: one Turkish sentence, shown to the person as it stands.
 * The phone replaces sentences that look technical, so none may hold a word such as "not" or "error", or braces.
 */
export class Refusal extends Error {
  constructor(
    readonly code: RefusalCode,
    message: string,
    /** The field of the phone's form that has to change. */
    readonly field?: string,
  ) {
    super(message);
  }
}

/** The refusals that every function may give. */
export const refusals = {
  signedOut: () => new Refusal('unauthenticated', 'Oturumun kapanmış; çıkıp yeniden giriş yap.'),
  stopped: () => new Refusal('permission-denied', 'Girişin kapalı; bu işlem yapılamaz.'),
  outsideTeam: () => new Refusal('permission-denied', 'Bu hesap şirketin ekibinde görünmüyor.'),
  noRight: () => new Refusal('permission-denied', 'Bu işlem için yetkin yok.'),
  noSecondFactor: () => new Refusal('permission-denied', 'Yönetici işlemi için iki adımlı giriş gerekli.'),
  notFound: () => new Refusal('not-found', 'Kayıt bulunamadı.'),
  badRequest: () => new Refusal('invalid-argument', 'İstek geçersiz; bilgileri kontrol et.'),
  tooOften: () => new Refusal('resource-exhausted', 'Çok fazla deneme yapıldı; biraz sonra yeniden dene.'),
};
