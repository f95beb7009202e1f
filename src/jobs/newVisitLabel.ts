import { plansWork } from '#/model/rights';
import type { Actor } from '#/model/user';

export const newVisitLabel = (actor: Actor) => (plansWork(actor) ? 'Randevu ver' : 'Görüşme ekle');
