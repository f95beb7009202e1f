import type { DataRepository } from '#/data/repository';
import { customer } from '#/model/customer';
import type { LineItem } from '#/model/lineItem';
import { quoteChanges, quoteToMap } from '#/model/quote';
import { type StockCardRecord, salePriceFields, stockCardToMapForWrite } from '#/model/stockCard';
import { isSalesRepresentative } from '#/model/user';
import type { Write } from '#/model/writes';
import { signatureAsKnown } from '#/quotes/changeRules';
import { createPendingStockCards } from '#/quotes/editor/createPendingStockCards';
import { approvalOf, type QuoteSaving, quoteFromForm } from '#/quotes/editor/quoteFromForm';

/** Writes that take effect together, and what they are called when they are refused. */
interface LabelledWrites {
  label: string;
  writes: Write[];
  refusal?: string;
}

/** All that a saved quote brings with it. A name or a price that is refused doesn't take the quote with it. */
export function quoteWrites(
  saving: QuoteSaving,
  repository: DataRepository,
  known: { cards: readonly StockCardRecord[]; newId: () => string },
): LabelledWrites[] {
  const { edit, opened, meeting, formerMeeting, now } = saving;
  const quote = quoteFromForm(saving);
  const groups: LabelledWrites[] = [];
  const add = (label: string, ...writes: Write[]) => groups.push({ label, writes });

  if (quote.musteriAd !== saving.customer.ad.trim()) {
    const renamed = customer.changes({ ad: quote.musteriAd, guncelleme: now }, 'ad', 'guncelleme');
    add('Müşteri', { path: repository.path('musteriler', saving.customer.id), update: renamed });
  }
  if (edit.business.isletme) {
    const asked = { newId: known.newId, isteyen: repository.actorName, teklifId: quote.id };
    const { lines, opened: cards } = createPendingStockCards(quote.malzemeler, known.cards, asked);
    quote.malzemeler = lines;
    const pricesMoved = edit.business.stokFiyatTasindi;
    const writes = cards.map((card) => ({
      path: repository.path('stok', card.id),
      set: stockCardToMapForWrite(card, pricesMoved),
    }));
    if (writes.length > 0) add('Stok kartı', ...writes);
  }

  const path = repository.path('teklifler', quote.id);
  if (opened && !edit.isRevision) {
    const update = { ...quoteChanges(opened, quote), ...approvalOf(edit, now) };
    groups.push({
      label: 'Teklif',
      writes: [{ path, update }],
      refusal: 'bu arada müşteriye gitmiş ya da sonuçlanmış',
    });
  } else if (opened) {
    const update = { durum: 'revize', sonrakiId: quote.id, ...signatureAsKnown(opened) };
    groups.push({
      label: 'Teklif',
      writes: [
        { path, set: quoteToMap(quote) },
        { path: repository.path('teklifler', opened.id), update },
      ],
      refusal: 'müşteri bu arada onaylamış ya da teklif sonuçlanmış',
    });
  } else add('Teklif', { path, set: quoteToMap(quote) });

  if (isSalesRepresentative(edit.business)) {
    for (const line of quote.malzemeler) groups.push(...productPrices(line, repository));
  }
  if (meeting && meeting.durum !== 'iptal') {
    // A quote knows one meeting, whose note goes to the technician of a team: that of the first visit goes along.
    const first = edit.business.isletme && formerMeeting?.id !== meeting.id ? formerMeeting?.kesifNotu : '';
    const kesifNotu = [meeting.kesifNotu, first].filter(Boolean).join('\n');
    const done = { durum: 'tamam', verilenTeklifId: quote.id, ...(first && { kesifNotu }) };
    const writes: Write[] = [{ path: repository.path('randevular', meeting.id), update: done }];
    // Refused together: the meeting may have been cancelled, or the old version signed, while this phone was off line.
    if (opened) writes.push({ path, update: { gorusmeId: meeting.id } });
    add('Görüşme', ...writes);
  }
  return groups;
}

/** A sales representative's products have the prices of his latest quote. */
function productPrices({ stokId, birimFiyat, birimMaliyet }: LineItem, repository: DataRepository) {
  const groups: LabelledWrites[] = [];
  if (stokId && birimFiyat > 0) {
    const price = salePriceFields(birimFiyat);
    const card: Write = { path: repository.path('stok', stokId), update: price };
    const apart: Write = { path: repository.path('stokFiyatlari', stokId), merge: price };
    const writes = repository.business.stokFiyatTasindi ? [apart] : [card, apart];
    groups.push({ label: 'Satış fiyatı', writes });
  }
  if (stokId && birimMaliyet > 0) {
    const cost: Write = {
      path: repository.path('stokMaliyetleri', stokId),
      merge: { alisFiyati: birimMaliyet },
    };
    groups.push({ label: 'Alış fiyatı', writes: [cost] });
  }
  return groups;
}
