import { computeUserRights } from '#/model/rights';
import { type Actor, isSalesRepresentative } from '#/model/user';

/** The office sends somebody to work; sales staff and a sales representative arrange their own meetings. */
export function newVisitLabel({ person, business }: Actor): string {
  const givesWork = business.isletme
    ? computeUserRights(person, business).isOffice
    : !isSalesRepresentative(business);
  return givesWork ? 'Randevu ver' : 'Görüşme ekle';
}
