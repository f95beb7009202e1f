import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { isRetailSale, quote, quoteNumberLabel } from '#/model/quote';
import { text } from '#/model/record';
import type { Fields } from '#/model/writes';
import type { Step } from '#cloud/functions/log/step';

const kinds: { [collection: string]: string } = {
  musteriler: 'Müşteri',
  cihazlar: 'Cihaz',
  teklifler: 'Teklif',
  isler: 'İş kaydı',
  randevular: 'Randevu',
};

/** The only trace of a record that is gone, so it says what it was. */
export function deletionStep(collection: string, id: string, gone: Fields, now: Date): Step | undefined {
  const kind = kinds[collection];
  if (!kind) return undefined;
  const read = (key: string) => text.read(gone[key], now, gone);
  const step = { olay: `silme.${collection}`, musteriId: read('musteriId'), musteriAd: read('musteriAd') };
  if (collection === 'musteriler') {
    const musteriAd = read('ad') || read('tel');
    return { ...step, yazi: 'Müşteri silindi', musteriId: id, musteriAd };
  }
  if (collection === 'teklifler') {
    const one = quote.read(id, gone, now);
    const name = joinNonBlankWithDot([
      isRetailSale(one) ? 'Satış' : kind,
      one.no >= 1 ? quoteNumberLabel(one) : '',
    ]);
    return { ...step, yazi: `${name} silindi` };
  }
  const device = joinNonBlankWithDot([read('marka'), read('tur')]);
  return {
    ...step,
    yazi: collection === 'cihazlar' && device ? `Cihaz silindi: ${device}` : `${kind} silindi`,
  };
}
