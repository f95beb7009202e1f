import { roundAwayFromZero } from '#/kit/text/numbers';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

/** In percent. Nearly all of this work has it, and sums keep no rate of their own; an invoice may say otherwise. */
export const usualVatRate = 20;

/** What comes on top of a price without VAT. */
export const usualVatOn = (price: number) => roundAwayFromZero((price * usualVatRate) / 100);

type VatChoice = UserRecord['fiyatKdv'];
type Firm = Pick<UserRecord, 'isletme' | 'rol'>;

/**
 * A team enters what it pays without VAT, who works alone with it, and a sales representative enters both prices alike.
 * A customer of a firm that has chosen nothing owes no more than the price, so that holds VAT, too. '' where cost and
 * price are of one kind, else what the cost has to become.
 */
function missingKind(ofPrice: VatChoice, business: Firm): VatChoice {
  const priceHoldsVat = ofPrice !== 'haric';
  if (isSalesRepresentative(business) || priceHoldsVat !== business.isletme) return '';
  return priceHoldsVat ? 'dahil' : 'haric';
}

/**
 * What goods cost in the money of their price. Every figure that compares the two takes its cost from here: the
 * price is what people see, and stays. An offer has its own choice of VAT (`vatChoiceOf`), a job that of the firm.
 */
export function costBesidePrice(cost: number, ofPrice: VatChoice, business: Firm): number {
  const kind = missingKind(ofPrice, business);
  if (!kind) return cost;
  const [whole, withVat] = [100, 100 + usualVatRate];
  return roundAwayFromZero(kind === 'dahil' ? (cost * withVat) / whole : (cost * whole) / withVat);
}

/** Stands behind the name of such a cost where it isn't the one that was entered. */
export const costVatNote = (ofPrice: VatChoice, business: Firm) =>
  ({ '': '', dahil: ' (KDV dahil)', haric: ' (KDV hariç)' })[missingKind(ofPrice, business)];
