import { XMLParser, XMLValidator } from 'fast-xml-parser';
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isMap } from '#/model/record';
import type { Fields } from '#/model/writes';
import { Refusal } from '#cloud/functions/refusal';

/** Names lose their prefix, which every sender chooses for himself; values stay the texts they are. */
const parser = new XMLParser({
  ignoreAttributes: false,
  attributeNamePrefix: '@',
  removeNSPrefix: true,
  parseTagValue: false,
  parseAttributeValue: false,
  isArray: (name) => ['InvoiceLine', 'PartyIdentification', 'TaxSubtotal', 'TaxTotal'].includes(name),
});

const unreadable = () => new Refusal('failed-precondition', 'Fatura dosyası okunamadı; kalemleri elle yaz.');

/** An electronic invoice, read exactly. The answer has the keys that the invoice editor fills itself from. */
export function readInvoiceXml(file: Uint8Array): Fields {
  const invoice = parse(file).Invoice;
  if (!isMap(invoice)) throw unreadable();
  if (textAt(invoice, 'DocumentCurrencyCode') !== 'TRY') {
    throw new Refusal('failed-precondition', 'Fatura lira ile kesilmemiş; tutarları elle yaz.');
  }
  return {
    tedarikci: sellerOf(at(invoice, 'AccountingSupplierParty', 'Party')),
    kalemler: listAt(invoice, 'InvoiceLine').map(lineOf),
    tarih: textAt(invoice, 'IssueDate'),
    faturaNo: textAt(invoice, 'ID'),
    genelToplam: liraAt(invoice, 'LegalMonetaryTotal', 'PayableAmount'),
    kdvToplam: roundAwayFromZero(sumOf(listAt(invoice, 'TaxTotal'), (tax) => numberAt(tax, 'TaxAmount'))),
  };
}

function parse(file: Uint8Array): Fields {
  try {
    const text = new TextDecoder('utf-8', { fatal: true }).decode(file);
    // A document type could name other files, or grow without end. No invoice has one.
    if (!/<!(DOCTYPE|ENTITY)/i.test(text) && XMLValidator.validate(text) === true) return parser.parse(text);
  } catch {
    // Told like every other file that is no invoice.
  }
  throw unreadable();
}

const at = (node: unknown, ...names: string[]): unknown =>
  names.reduce<unknown>((inner, name) => (isMap(inner) ? inner[name] : undefined), node);

/** An element with attributes holds its text beside them. */
function textAt(node: unknown, ...names: string[]): string {
  const found = at(node, ...names);
  const text = isMap(found) ? found['#text'] : found;
  return typeof text === 'string' ? text.trim() : '';
}
const numberAt = (node: unknown, ...names: string[]) => Number(textAt(node, ...names)) || 0;
const liraAt = (node: unknown, ...names: string[]) => roundAwayFromZero(numberAt(node, ...names));
const listAt = (node: unknown, name: string): unknown[] => {
  const found = at(node, name);
  return Array.isArray(found) ? found : [];
};

function sellerOf(party: unknown) {
  const person = `${textAt(party, 'Person', 'FirstName')} ${textAt(party, 'Person', 'FamilyName')}`.trim();
  const numbers = listAt(party, 'PartyIdentification').filter((one) =>
    ['VKN', 'TCKN'].includes(String(at(one, 'ID', '@schemeID'))),
  );
  return { ad: textAt(party, 'PartyName', 'Name') || person, vkn: textAt(numbers[0], 'ID') };
}

const units: { [code: string]: string } = {
  C62: 'adet',
  H87: 'adet',
  NIU: 'adet',
  MTR: 'metre',
  KGM: 'kg',
  LTR: 'litre',
  PK: 'paket',
  PA: 'paket',
  BX: 'paket',
  SET: 'takım',
};

function lineOf(line: unknown) {
  const code = String(at(line, 'InvoicedQuantity', '@unitCode') ?? '');
  const [tax] = listAt(line, 'TaxTotal').flatMap((total) => listAt(total, 'TaxSubtotal'));
  const item = at(line, 'Item');
  return {
    ad: textAt(item, 'Name'),
    miktar: numberAt(line, 'InvoicedQuantity'),
    birim: units[code] ?? code,
    birimFiyat: liraAt(line, 'Price', 'PriceAmount'),
    tutar: liraAt(line, 'LineExtensionAmount'),
    kdvOrani: tax ? liraAt(tax, 'Percent') : 0,
    kod: textAt(item, 'SellersItemIdentification', 'ID'),
    aliciKodu: textAt(item, 'BuyersItemIdentification', 'ID'),
    barkod: textAt(item, 'StandardItemIdentification', 'ID'),
  };
}
