/*
 * Turns the server's reading of an invoice file into an updated editor draft and a Turkish
 * sentence about the result. The wholesaler is settled first, because the lines are matched to
 * stock cards under his id. The matched lines then go into the draft together with the printed
 * totals, and the finished draft is checked for a duplicate. The draft passed in is left
 * unchanged; a new one is returned.
 */
import { momentAt } from '#/kit/text/calendar';
import { purchaseInvoice, type StockLineRecord } from '#/model/purchaseInvoice';
import { isMap, text, whole } from '#/model/record';
import type { Fields } from '#/model/writes';
import {
  duplicateInvoiceMessage,
  likelyWholesaler,
  matchesReadWholesaler,
} from '#/purchasing/invoices/earlierInvoice';
import {
  chooseSupplier,
  findDuplicateInvoiceInEditor,
  type InvoiceContext,
  type InvoiceDraft,
} from '#/purchasing/invoices/invoiceDraft';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';
import {
  lineUnitDiffersFromCard,
  linkLineToCard,
  matchStockCardForLine,
  withoutCodesOfAll,
} from '#/purchasing/invoices/matchInvoiceLine';

interface AppliedReading {
  draft: InvoiceDraft;
  /** What was found, and what is left to do. */
  summary: string;
}

/**
 * Fills the editor from what the server has read. All lines are replaced; a file that was only kept, such as a
 * photo, takes none away.
 */
export function applyInvoiceReading(
  draft: InvoiceDraft,
  reading: Fields,
  context: InvoiceContext,
): AppliedReading {
  const now = new Date();
  const textAt = (fields: Fields, key: string) => text.read(fields[key], now, fields).trim();
  // 0 means that nothing was printed, and checkPrintedTotals then compares nothing; a negative
  // total is treated the same way.
  const totalAt = (key: string) => Math.max(whole.read(reading[key], now, reading), 0);
  const file = textAt(reading, 'dosyaYolu');
  // The key decides, not its content: an empty list of lines still goes on and replaces what was
  // typed.
  if (!('kalemler' in reading)) {
    const rest = draft.lines.length > 0 ? 'yazdığın kalemler duruyor' : 'kalemleri elle yaz';
    const kept = draft.file ? 'Önceki dosyanın yerine geçti' : 'Dosya eklendi';
    return { draft: { ...draft, file }, summary: `${kept}; ${rest}.` };
  }

  const seller = isMap(reading.tedarikci) ? reading.tedarikci : {};
  const name = textAt(seller, 'ad');
  const taxNumber = textAt(seller, 'vkn');
  // From the surest match to the weakest. The last, a likeness of names, is tried only while no
  // wholesaler is chosen, so it can't displace a choice; the first two can.
  const supplier =
    // Two may have one name.
    context.suppliers.find((one) => matchesReadWholesaler(one, '', taxNumber)) ??
    context.suppliers.find((one) => matchesReadWholesaler(one, name, taxNumber)) ??
    (draft.supplierId ? undefined : likelyWholesaler(context.suppliers, name));
  const read = purchaseInvoice.read('', { kalemler: reading.kalemler }, now).kalemler;
  const matched = matchLines(withoutCodesOfAll(read), context, supplier?.id ?? draft.supplierId);

  // chooseSupplier has to be spread first: it drops the order link when the wholesaler changes,
  // and the fields below then overwrite its result. readTotal is summed from these same lines, so
  // owedForInvoice goes by the printed total until an edit changes their sum.
  const filled: InvoiceDraft = {
    ...(supplier ? chooseSupplier(draft, supplier.id) : draft),
    newSupplier: !supplier && !draft.supplierId && name ? name : draft.newSupplier,
    number: textAt(reading, 'faturaNo') || draft.number,
    date: readIsoDate(textAt(reading, 'tarih')) ?? draft.date,
    lines: matched.lines,
    seller: name,
    taxNumber,
    printedTotal: totalAt('genelToplam'),
    printedVat: totalAt('kdvToplam'),
    readTotal: invoiceSums(matched.lines).grand,
    file,
  };
  // Asked of the filled draft, since the number, date and wholesaler just read are what count.
  const duplicate = findDuplicateInvoiceInEditor(filled, context);
  return { draft: filled, summary: summaryOf(matched, duplicate && duplicateInvoiceMessage(duplicate)) };
}

interface MatchedLines {
  lines: StockLineRecord[];
  linked: number;
  /** Their unit became the card's. */
  converted: number;
  /** Their unit has to be asked about. */
  unclear: number;
}

function matchLines(
  read: readonly StockLineRecord[],
  { cards }: InvoiceContext,
  supplierId: string,
): MatchedLines {
  const found: MatchedLines = { lines: [], linked: 0, converted: 0, unclear: 0 };
  for (const line of read) {
    const card = matchStockCardForLine(cards, line, supplierId);
    const linked = linkLineToCard(line, card);
    found.lines.push(linked);
    if (card) found.linked += 1;
    // linkLineToCard may give the line the card's unit, so a changed unit marks a conversion. The
    // next check takes the linked line, and so judges the unit after that.
    if (linked.birim !== line.birim) found.converted += 1;
    if (lineUnitDiffersFromCard(linked, card)) found.unclear += 1;
  }
  return found;
}

/**
 * 5 lines with 3 linked read "5 kalem okundu, 3 tanesi stoktaki ürünle eşleşti; 2 kalem için yeni
 * kart açılacak."
 */
function summaryOf({ lines, linked, converted, unclear }: MatchedLines, duplicate = ''): string {
  if (lines.length === 0) return 'Faturada kalem bulunamadı; elle ekle.';
  const unlinked = lines.length - linked;
  const known = linked > 0 ? `, ${linked} tanesi stoktaki ürünle eşleşti` : '';
  const unknown = unlinked > 0 ? `; ${unlinked} kalem için yeni kart açılacak` : '';
  return [
    `${lines.length} kalem okundu${known}${unknown}.`,
    converted > 0 && `${converted} kalem kartın birimine çevrildi (paket içeriğiyle).`,
    unclear > 0 && `${unclear} kalemde birim kartınkinden farklı: kırmızı satıra dokunup çevir.`,
    duplicate,
    'Kontrol et, gerekirse düzelt.',
  ]
    .filter(Boolean)
    .join(' ');
}

/** A day alone is that day here, wherever the server stands. */
function readIsoDate(iso: string): Date | undefined {
  // Text of another shape leaves year undefined, and the caller then keeps the draft's date.
  const [, year, month, day, time] = /^(\d{4})-(\d{2})-(\d{2})(T.+)?$/.exec(iso) ?? [];
  if (!year) return undefined;
  const date = time ? new Date(iso) : momentAt(Number(year), Number(month), Number(day));
  // The pattern lets anything follow the T, so the parsed date can still be invalid.
  return Number.isNaN(date.getTime()) ? undefined : date;
}
