import { recordsOfCustomer } from '#/model/customer';
import type { Reader } from '#cloud/functions/reader';

/** "2 iş kaydı, 1 teklif": what names this customer. */
export async function customerRecords(customerId: string, root: string, read: Reader): Promise<string> {
  const found: string[] = [];
  for (const [collection, word] of Object.entries(recordsOfCustomer)) {
    const records = await read.list(`${root}/${collection}`, (all) =>
      all.where('musteriId', '==', customerId),
    );
    if (records.length > 0) found.push(`${records.length} ${word}`);
  }
  return found.join(', ');
}
