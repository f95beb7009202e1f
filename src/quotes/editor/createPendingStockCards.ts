import { isService } from '#/model/invoiceAcceptance';
import type { LineItem } from '#/model/lineItem';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { findItemByNameOrCode, nameKey } from '#/model/stockSearch';

interface NewCards {
  newId: () => string;
  /** Who asks for the card. */
  isteyen: string;
  teklifId: string;
}

/**
 * The depot prepares what stands on a card. Lines typed by hand find theirs by name, or open one that waits for
 * its prices. A card that counts in another unit isn't meant: ten metres would leave the shelf as ten rolls.
 */
export function createPendingStockCards(
  lines: readonly LineItem[],
  cards: readonly StockCardRecord[],
  { newId, isteyen, teklifId }: NewCards,
): { lines: LineItem[]; opened: StockCardRecord[] } {
  const opened = new Map<string, StockCardRecord>();
  const linked = lines.map((line) => {
    const ad = line.ad.trim();
    if (line.stokId || ad === '') return line;
    let card = findItemByNameOrCode(cards, ad) ?? opened.get(nameKey(ad));
    if (!card) {
      const asked = { ad, birim: line.birim, onay: 'bekliyor', kaynak: 'teklif', isteyen, teklifId };
      // "Baymak kombi, nakliye dahil" is a boiler, and has to leave the stock.
      const [firstWord = ''] = ad.split(' ');
      const kartTuru = isService({ ad: firstWord, stokId: null }) ? 'hizmet' : 'ticari';
      card = { ...stockCard.read(newId(), {}, new Date(0)), ...asked, kartTuru };
      opened.set(nameKey(ad), card);
    }
    return card.birim === line.birim ? { ...line, stokId: card.id } : line;
  });
  return { lines: linked, opened: [...opened.values()] };
}
