import { askAmount } from '#/cash/askAmount';
import type { CustomerDeviceRecord } from '#/model/device';
import { type LineItem, lineAmount } from '#/model/lineItem';
import { editLineItem } from '#/quotes/lines/editLineItem';

/** A line below 0 is a discount. Where goods are written there is no minus: it would be added to the price. */
export async function editJobLine(
  line: LineItem | undefined,
  device: CustomerDeviceRecord | undefined,
): Promise<LineItem | undefined> {
  const amount = line ? lineAmount(line) : 0;
  if (!line || amount >= 0) return editLineItem({ line, device, isQuote: false });
  const discount = await askAmount({
    title: line.ad,
    text: 'Toplamdan düşülür.',
    label: 'İndirim tutarı',
    proposed: -amount,
    yes: 'Tamam',
  });
  return typeof discount === 'number' ? { ...line, miktar: 1, birimFiyat: -discount } : undefined;
}
