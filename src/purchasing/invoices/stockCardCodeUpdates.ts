import type { StockLineRecord } from '#/model/purchaseInvoice';
import { isTakenBack, type StockCardRecord } from '#/model/stockCard';
import { codeKey } from '#/purchasing/invoices/matchInvoiceLine';

type LearnedCodes = Partial<Pick<StockCardRecord, 'tedarikciKodu' | 'tedarikciId' | 'barkod' | 'kod'>>;

interface Learning {
  cards: readonly StockCardRecord[];
  supplierId: string;
  /** Codes that this invoice has already given to a card; those given now are added. */
  given: Set<string>;
}

/**
 * An invoice teaches a card the codes that it lacks, so that the next one finds it by them. A code stands on one
 * card only, and none is ever replaced.
 */
export function stockCardCodeUpdates(
  line: StockLineRecord,
  card: StockCardRecord | undefined,
  { cards, supplierId, given }: Learning,
): LearnedCodes {
  const learned: LearnedCodes = {};
  const others = cards.filter((one) => one.id !== card?.id && !isTakenBack(one));
  const isFree = (key: string, isTaken: (other: StockCardRecord) => boolean) => {
    if (given.has(key) || others.some(isTaken)) return false;
    given.add(key);
    return true;
  };

  const code = line.kod.trim();
  const isOwnSupplier = !card || card.tedarikciId === '' || card.tedarikciId === supplierId;
  if (code && !card?.tedarikciKodu && isOwnSupplier) {
    const hasIt = (other: StockCardRecord) =>
      other.tedarikciId === supplierId && codeKey(other.tedarikciKodu) === codeKey(code);
    if (isFree(`t:${supplierId}:${codeKey(code)}`, hasIt)) {
      learned.tedarikciKodu = code;
      if (card && card.tedarikciId === '') learned.tedarikciId = supplierId;
    }
  }

  const barcode = line.barkod.trim();
  if (barcode && !card?.barkod && isFree(`b:${barcode}`, (other) => other.barkod === barcode)) {
    learned.barkod = barcode;
  }

  const ownCode = line.aliciKodu.trim();
  if (ownCode && cards.length > 0 && !card?.kod) {
    if (isFree(`k:${codeKey(ownCode)}`, (other) => codeKey(other.kod) === codeKey(ownCode))) {
      learned.kod = ownCode;
    }
  }
  return learned;
}
