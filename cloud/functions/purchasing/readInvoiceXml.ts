import { XMLParser, XMLValidator } from 'fast-xml-parser';
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isMap } from '#/model/record';
import type { Fields } from '#/model/writes';
import { Refusal } from '#cloud/functions/refusal';

const listNames = ['AllowanceCharge', 'InvoiceLine', 'PartyIdentification', 'TaxSubtotal', 'TaxTotal'];

/** Names lose their prefix, which every sender chooses for himself; values stay the texts they are. */
const parser = new XMLParser({
  ignoreAttributes: false,
  attributeNamePrefix: '@',
  removeNSPrefix: true,
  parseTagValue: false,
  parseAttributeValue: false,
  // Some senders write "ü" as a number.
  htmlEntities: true,
  isArray: (name) => listNames.includes(name),
});

const unreadable = () => new Refusal('failed-precondition', 'Fatura dosyası okunamadı; kalemleri elle yaz.');

/** An electronic invoice, read exactly. The answer has the keys that the invoice editor fills itself from. */
export function readInvoiceXml(file: Uint8Array): Fields {
  const invoice = parse(file).Invoice;
  if (!isMap(invoice)) throw unreadable();
  if (textAt(invoice, 'DocumentCurrencyCode') !== 'TRY') {
    throw new Refusal('failed-precondition', 'Fatura lira ile kesilmemiş; tutarları elle yaz.');
  }
  // Also "TEVKIFATIADE", where part of the VAT was withheld.
  if (textAt(invoice, 'InvoiceTypeCode').endsWith('IADE')) {
    throw new Refusal('failed-precondition', 'Bu bir iade faturası; alış olarak girilmez.');
  }
  const lines = listAt(invoice, 'InvoiceLine');
  const share = shareLeftToPay(invoice, lines);
  return {
    tedarikci: sellerOf(at(invoice, 'AccountingSupplierParty', 'Party')),
    kalemler: lines.map((line) => lineOf(line, share)),
    tarih: textAt(invoice, 'IssueDate'),
    faturaNo: textAt(invoice, 'ID'),
    genelToplam: roundAwayFromZero(numberAt(invoice, 'LegalMonetaryTotal', 'PayableAmount')),
    kdvToplam: roundAwayFromZero(sumOf(taxesOf(invoice).filter(isVat), (tax) => tax.amount)),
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

interface Tax {
  code: string;
  percent: number;
  amount: number;
  /** What it was worked out from. */
  base: number;
}

/** Of a line, or of the whole invoice. */
const taxesOf = (node: unknown): Tax[] =>
  listAt(node, 'TaxTotal')
    .flatMap((total) => listAt(total, 'TaxSubtotal'))
    .map((tax) => ({
      code: textAt(tax, 'TaxCategory', 'TaxScheme', 'TaxTypeCode'),
      percent: numberAt(tax, 'Percent'),
      amount: numberAt(tax, 'TaxAmount'),
      base: numberAt(tax, 'TaxableAmount'),
    }));
const isVat = ({ code }: Tax) => code === '0015';
/** On air conditioners, for example. VAT is paid on it too, so it is a part of the price. */
const isConsumptionTax = ({ code }: Tax) => /^(007\d|9077)$/.test(code);

/** Without VAT, after the line's own discount. */
const netOf = (line: unknown) =>
  numberAt(line, 'LineExtensionAmount') + sumOf(taxesOf(line).filter(isConsumptionTax), (tax) => tax.amount);

/**
 * A discount on the whole invoice lowers every line: 0.9 of it is left after a tenth. Many senders only repeat the
 * lines' own discounts there, so it counts when VAT was worked out from the lower sum.
 */
function shareLeftToPay(invoice: unknown, lines: readonly unknown[]): number {
  const asked = sumOf(lines, netOf);
  const discount = sumOf(listAt(invoice, 'AllowanceCharge'), (one) =>
    textAt(one, 'ChargeIndicator') === 'true' ? -numberAt(one, 'Amount') : numberAt(one, 'Amount'),
  );
  const taxed = sumOf(taxesOf(invoice).filter(isVat), (tax) => tax.base);
  const isMeant = discount !== 0 && asked > 0 && Math.abs(asked - discount - taxed) < 1;
  return isMeant ? (asked - discount) / asked : 1;
}

const units: { [code: string]: string } = {
  C62: 'adet',
  H87: 'adet',
  NIU: 'adet',
  EA: 'adet',
  NAR: 'adet',
  PR: 'çift',
  NPR: 'çift',
  DZN: 'düzine',
  MTR: 'metre',
  CMT: 'cm',
  MMT: 'mm',
  MTK: 'm²',
  MTQ: 'm³',
  KGM: 'kg',
  GRM: 'gr',
  TNE: 'ton',
  LTR: 'litre',
  PK: 'paket',
  PA: 'paket',
  BX: 'paket',
  CT: 'koli',
  CS: 'koli',
  RO: 'rulo',
  SET: 'takım',
};

function lineOf(line: unknown, share: number) {
  const code = String(at(line, 'InvoicedQuantity', '@unitCode') ?? '');
  const miktar = numberAt(line, 'InvoicedQuantity');
  const tutar = roundAwayFromZero(netOf(line) * share);
  const item = at(line, 'Item');
  return {
    ad: textAt(item, 'Name'),
    miktar,
    birim: units[code] ?? code,
    // What was paid for it: the price beside it is that of the list.
    birimFiyat: miktar === 0 ? tutar : roundAwayFromZero(tutar / miktar),
    tutar,
    kdvOrani: roundAwayFromZero(taxesOf(line).find(isVat)?.percent ?? 0),
    kod: textAt(item, 'SellersItemIdentification', 'ID'),
    aliciKodu: textAt(item, 'BuyersItemIdentification', 'ID'),
    barkod: textAt(item, 'StandardItemIdentification', 'ID'),
  };
}
