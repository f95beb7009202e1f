import { customerSources } from '#/customers/editor/customerForm';
import { monthKey } from '#/kit/text/dates';
import type { CustomerRecord } from '#/model/customer';

const unknown = 'Belirtilmedi';

interface SourceCount {
  source: string;
  thisMonth: number;
  total: number;
}

/** Where customers heard of the business. Sources that nobody can choose any more come last. */
export function countCustomerSources(
  customers: readonly Pick<CustomerRecord, 'kaynak' | 'olusturma'>[],
  now: Date,
): SourceCount[] {
  const month = monthKey(now);
  const counts = new Map<string, SourceCount>(
    [...customerSources, unknown].map((source) => [source, { source, thisMonth: 0, total: 0 }]),
  );
  for (const { kaynak, olusturma } of customers) {
    const source = kaynak || unknown;
    const count = counts.get(source) ?? { source, thisMonth: 0, total: 0 };
    counts.set(source, count);
    count.total++;
    if (monthKey(olusturma) === month) count.thisMonth++;
  }
  return [...counts.values()];
}
