import type { Reader } from '#cloud/functions/reader';

const words = {
  isler: 'iş kaydı',
  teklifler: 'teklif',
  tahsilatlar: 'tahsilat',
  randevular: 'randevu',
  sozlesmeler: 'sözleşme',
  atolyeKayitlari: 'atölye kaydı',
};

/** "2 iş kaydı, 1 teklif": what names this customer. */
export async function customerRecords(customerId: string, root: string, read: Reader): Promise<string> {
  const found: string[] = [];
  for (const [collection, word] of Object.entries(words)) {
    const records = await read.list(`${root}/${collection}`, (all) =>
      all.where('musteriId', '==', customerId),
    );
    if (records.length > 0) found.push(`${records.length} ${word}`);
  }
  return found.join(', ');
}
