import { sumOf } from '#/kit/text/numbers';
import { cancellation } from '#/model/cancellation';
import { date, dateOrNow, oneOf, type RecordOf, record, text, typedText, whole } from '#/model/record';

const supplierMovementKindLabels = [
  { key: 'alis', label: 'Alış' },
  { key: 'odeme', label: 'Ödeme' },
  { key: 'pos', label: 'Müşteri kartı (toptancı POS)' },
] as const;

export const supplierMovement = record({
  tedarikciId: text,
  /**
   * Only "alis" raises what the business owes; a card charged on the wholesaler's terminal lowers it. Below zero it
   * takes back a debt, for goods that were returned or never came.
   */
  tur: oneOf(
    supplierMovementKindLabels.map((kind) => kind.key),
    'alis',
  ),
  tutar: whole,
  aciklama: typedText,
  tarih: dateOrNow,
  vade: date,
  /** The expense in the cash desk that a payment wrote. */
  kasaId: text.leftOutWhenEmpty,
  /** The invoice that this debt is for. */
  faturaId: text.leftOutWhenEmpty,
  iptal: cancellation,
});
export type SupplierMovement = RecordOf<typeof supplierMovement>;

const isReturn = ({ tur, tutar }: Pick<SupplierMovement, 'tur' | 'tutar'>) => tur === 'alis' && tutar < 0;

export const supplierMovementLabel = (movement: Pick<SupplierMovement, 'tur' | 'tutar'>) =>
  isReturn(movement) ? 'İade' : supplierMovementKindLabels.find((kind) => kind.key === movement.tur)!.label;

/** Came with a customer's payment, and is cancelled with it alone. */
export const isPosMovement = ({ id }: Pick<SupplierMovement, 'id'>) => id.startsWith('pos_');

function signedSupplierAmount({ iptal, tur, tutar }: SupplierMovement): number {
  if (iptal) return 0;
  return tur === 'alis' ? tutar : -tutar;
}

/** Tells which purchases were paid on the spot: their payment has the same moment and sum. */
export function paidOnTheSpot(
  movements: readonly SupplierMovement[],
): (purchase: SupplierMovement) => boolean {
  const nameOf = ({ tarih, tutar }: SupplierMovement) => `${tarih.getTime()} ${tutar}`;
  const payments = new Set(movements.filter((one) => one.tur === 'odeme' && !one.iptal).map(nameOf));
  return (one) => one.tur === 'alis' && payments.has(nameOf(one));
}

/**
 * The purchases that `balance` is still owed for, at least in part. Payments and returns settle the oldest first, except
 * payments made with the purchase itself.
 */
export function unpaidPurchases(
  newestFirst: readonly SupplierMovement[],
  balance: number,
): Set<SupplierMovement> {
  const valid = newestFirst.filter((one) => !one.iptal);
  const isPaid = paidOnTheSpot(valid);
  const unpaid = new Set<SupplierMovement>();
  let left = balance;
  for (const one of valid) {
    if (left <= 0) break;
    if (one.tur !== 'alis' || isReturn(one) || isPaid(one)) continue;
    unpaid.add(one);
    left -= one.tutar;
  }
  return unpaid;
}

/** What the business owes; below 0 when it has paid ahead. */
export const supplierBalance = (movements: readonly SupplierMovement[]) =>
  sumOf(movements, signedSupplierAmount);
