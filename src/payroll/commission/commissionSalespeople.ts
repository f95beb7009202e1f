import { salesStaffByUid } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { countsAsDifference, type Salesperson } from '#/payroll/commission/salespersonMonth';
import type { PayrollMonth } from '#/payroll/commission/watchPayrollMonth';

/** The sales staff, and whoever sold something in the month and has left since. */
export function commissionSalespeople(
  business: UserRecord,
  { payments, accepted, changed }: Pick<PayrollMonth, 'payments' | 'accepted' | 'changed'>,
): Salesperson[] {
  const people = new Map<string, Salesperson>();
  for (const [uid, name] of salesStaffByUid(business)) people.set(uid, { uid, name });

  const sellers = [
    ...payments.map(({ satisciUid, satisciAd }) => ({ uid: satisciUid, name: satisciAd.trim() })),
    ...[...accepted, ...changed.filter(countsAsDifference)].map(({ hazirlayanUid, yapan }) => ({
      uid: hazirlayanUid,
      name: yapan.trim(),
    })),
  ];
  for (const { uid, name } of sellers) {
    // The owner earns the whole, and who still works here in another duty has no commission.
    if (!uid || uid === business.id || uid in business.ekip) continue;
    if (name || !people.has(uid)) people.set(uid, { uid, name: name || 'Ayrılan satışçı', hasLeft: true });
  }
  return [...people.values()];
}
