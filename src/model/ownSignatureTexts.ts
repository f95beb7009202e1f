import { computeUserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/** Where a member's own signature is printed, in a line for the menu. */
export function signatureUseText(person: UserRecord, business: UserRecord): string {
  if (!business.isletme) return 'Servis formunda ve teklifte basılır';
  if (computeUserRights(person, business).approvesJobs)
    return 'Servis formuna, teklife ve uzaktan imzalanan sözleşmeye basılır';
  if (person.departmanlar.includes('satis')) return 'Hazırladığın teklifte "Teklifi veren" kutusuna basılır';
  return 'Yaptığın işin servis formunda "Servis yetkilisi" kutusuna basılır';
}

/** Where it is printed, for the page where it is drawn; `approving` is in the middle of handing a job over. */
export function ownSignatureExplanation(
  person: UserRecord,
  business: UserRecord,
  approving: boolean,
): string {
  if (approving)
    return "Teslimi onaylayan yetkili olarak servis formuna imzan basılır. İmzanı bir kez at; kaydedilir, sonraki onaylarda otomatik basılır. Ayarlar > İmzam'dan değiştirebilirsin.";
  if (!business.isletme)
    return 'Servis formlarında "Servis yetkilisi", tekliflerde "Teklifi veren" yerine bu imza basılır.';
  if (computeUserRights(person, business).approvesJobs)
    return 'Son kontrolde teslimi onaylayınca, işi yapan ustanın imzası yoksa servis formunda "Servis yetkilisi" yerine bu imza basılır; hazırladığın tekliflerde "Teklifi veren" kutusuna da. Müşteri sözleşmeyi bağlantıdan imzalarsa firma tarafına da teklifi gönderenin, yoksa patronun kayıtlı imzası basılır. Yeni imza yalnız bundan sonraki onaylara geçer.';
  return `${signatureUseText(person, business)}. İmzanı bir kez at; kaydedilir.`;
}

/** Whose signature is printed anywhere. */
export function signsDocuments(person: UserRecord, business: UserRecord): boolean {
  const { isOwner } = computeUserRights(person, business);
  const signingDuties = ['mudur', 'muhendis', 'satis', 'usta'];
  return isOwner || (business.isletme && person.departmanlar.some((duty) => signingDuties.includes(duty)));
}
