import type { UserRecord } from '#/model/user';

/** What documents say while the business hasn't written its own. */
export const defaultFormTexts = {
  formBaslik: 'Servis Formu',
  formSartlar:
    'Yapılan işçilik için belirtilen garanti süresi geçerlidir. Kullanıcı hatası, elektrik dalgalanması ve dış müdahaleden doğan arızalar garanti kapsamı dışındadır.',
  formTesekkur: 'Bizi tercih ettiğiniz için teşekkür ederiz.',
};

export const serviceFormTitle = (business: UserRecord) =>
  business.formBaslik.trim() || defaultFormTexts.formBaslik;
export const serviceFormTerms = (business: UserRecord) =>
  business.formSartlar.trim() || defaultFormTexts.formSartlar;
export const serviceFormThanksText = (business: UserRecord) =>
  business.formTesekkur.trim() || defaultFormTexts.formTesekkur;

export function serviceTypeLabel(business: UserRecord): string {
  const brand = business.yetkiliServisMarka.trim();
  return brand ? `${brand} yetkili servisi` : 'Özel servis';
}
