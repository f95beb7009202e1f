import { XMLParser, XMLValidator } from 'fast-xml-parser';
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { searchKey } from '#/kit/text/turkish';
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

/**
 * An electronic invoice, read exactly. The answer has the keys that the invoice editor fills itself from.
 * `ownTaxNumber` is that of the firm that bought, or "".
 */
export function readInvoiceXml(file: Uint8Array, ownTaxNumber: string): Fields {
  const document = parse(file);
  // Some portals hand it out in the envelope that it was sent in.
  const sent = at(document, 'StandardBusinessDocument', 'Package', 'Elements', 'ElementList');
  const invoice = at(sent ?? document, 'Invoice');
  if (!isMap(invoice)) throw unreadable();
  if (textAt(invoice, 'DocumentCurrencyCode') !== 'TRY') {
    throw new Refusal('failed-precondition', 'Fatura lira ile kesilmemiş; tutarları elle yaz.');
  }
  // Also "TEVKIFATIADE", where part of the VAT was withheld.
  if (textAt(invoice, 'InvoiceTypeCode').endsWith('IADE')) {
    throw new Refusal(
      'failed-precondition',
      'Bu bir iade faturası; alış olarak girilmez. Toptancının sayfasında "Alış"a iade olarak yaz.',
    );
  }
  const tedarikci = sellerOf(at(invoice, 'AccountingSupplierParty', 'Party'));
  if (ownTaxNumber && tedarikci.vkn === ownTaxNumber) {
    throw new Refusal('failed-precondition', 'Bu senin kestiğin fatura; alış olarak girilmez.');
  }
  const lines = listAt(invoice, 'InvoiceLine');
  const reading = heldAgainstSums(invoice, lines);
  return {
    tedarikci,
    kalemler: lines.map((line) => lineOf(line, reading)),
    // Java writes "2026-12-30+03:00".
    tarih: textAt(invoice, 'IssueDate').slice(0, 10),
    faturaNo: textAt(invoice, 'ID'),
    genelToplam: roundAwayFromZero(numberAt(invoice, 'LegalMonetaryTotal', 'PayableAmount')),
    kdvToplam: roundAwayFromZero(sumOf(taxesOf(invoice).filter(isVat), (tax) => tax.amount)),
  };
}

function parse(file: Uint8Array): Fields {
  try {
    const text = decode(file);
    // A document type could name other files, or grow without end. No invoice has one.
    if (!/<!(DOCTYPE|ENTITY)/i.test(text) && XMLValidator.validate(text) === true) return parser.parse(text);
  } catch {
    // Told like every other file that is no invoice.
  }
  throw unreadable();
}

/** Older programs write each letter in one byte, the Turkish way, also where they call it ISO-8859-1. */
function decode(file: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch (damaged) {
    const text = new TextDecoder('windows-1254').decode(file);
    if (/<\?xml[^>]*encoding=.(iso|windows)/i.test(text)) return text;
    throw damaged;
  }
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
  name: string;
  percent: number;
  amount: number;
  /** What it was worked out from. */
  base: number;
}

/** Of a line, or of the whole invoice. */
const taxesOf = (node: unknown): Tax[] =>
  listAt(node, 'TaxTotal')
    .flatMap((total) => listAt(total, 'TaxSubtotal'))
    .map((tax) => {
      const amount = numberAt(tax, 'TaxAmount');
      const base = numberAt(tax, 'TaxableAmount');
      return {
        code: textAt(tax, 'TaxCategory', 'TaxScheme', 'TaxTypeCode'),
        name: searchKey(textAt(tax, 'TaxCategory', 'TaxScheme', 'Name')),
        percent: roundAwayFromZero(numberAt(tax, 'Percent') || (base && (100 * amount) / base)),
        amount,
        base,
      };
    });

/** Who leaves the code out still names the tax. */
const isTax = (codes: RegExp, names: RegExp) => (tax: Tax) =>
  tax.code ? codes.test(tax.code) : names.test(tax.name);
const isVat = isTax(/^0015$/, /\b(kdv|katma deger)\b(?!.*tevkifat)/);
/** On air conditioners, for example. VAT is paid on it too, so it is a part of the price. */
const isConsumptionTax = isTax(/^(007\d|9077)$/, /\b(otv|ozel tuketim)\b/);

/** Without VAT, after the line's own discount. */
const netOf = (line: unknown) =>
  numberAt(line, 'LineExtensionAmount') + sumOf(taxesOf(line).filter(isConsumptionTax), (tax) => tax.amount);

interface Reading {
  /** What a line costs in the end, without VAT. */
  costOf: (line: unknown) => number;
  /** Of lines that don't tell theirs; 0 where the invoice has several rates, or didn't tax all of it. */
  vatRate: number;
}

/**
 * Senders tell a discount on the whole invoice in many ways, and many only repeat the lines' own discounts there. So
 * the lines come to what VAT was worked out from, if the discount agrees with that, or the invoice's sums do and ask
 * for nothing more: a deposit without VAT makes no goods cheaper.
 */
function heldAgainstSums(invoice: unknown, lines: readonly unknown[]): Reading {
  const taxes = taxesOf(invoice);
  const vat = taxes.filter(isVat);
  const taxed = sumOf(vat, (tax) => tax.base);
  // The rest is rounding.
  const isTaxed = (sum: number) => Math.abs(sum - taxed) < 1;

  const asked = sumOf(lines, netOf);
  const discount = sumOf(listAt(invoice, 'AllowanceCharge'), (one) =>
    /^(true|1)$/i.test(textAt(one, 'ChargeIndicator')) ? -numberAt(one, 'Amount') : numberAt(one, 'Amount'),
  );
  const totalAt = (name: string) => numberAt(invoice, 'LegalMonetaryTotal', name);
  const vatAmount = sumOf(vat, (tax) => tax.amount);
  const consumptionTax = sumOf(taxes.filter(isConsumptionTax), (tax) => tax.amount);
  const sumsAgree =
    isTaxed(totalAt('TaxExclusiveAmount') + consumptionTax) &&
    isTaxed(totalAt('TaxInclusiveAmount') - vatAmount) &&
    totalAt('PayableAmount') < taxed + vatAmount + 1;

  const [rate = 0, ...otherRates] = new Set(vat.map((tax) => tax.percent));
  const vatRate = otherRates.length === 0 ? rate : 0;
  if (isTaxed(asked)) return { costOf: netOf, vatRate };
  if (Math.min(asked, taxed) <= 0 || !(isTaxed(asked - discount) || sumsAgree))
    return { costOf: netOf, vatRate: 0 };
  // Lines that were lowered each by its own discount say so where they tell their VAT.
  const taxedOf = (line: unknown) => taxesOf(line).find(isVat)?.base ?? 0;
  const costOf = isTaxed(sumOf(lines, taxedOf)) ? taxedOf : (line: unknown) => (netOf(line) * taxed) / asked;
  return { costOf, vatRate };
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

function lineOf(line: unknown, { costOf, vatRate }: Reading) {
  const code = String(at(line, 'InvoicedQuantity', '@unitCode') ?? '');
  const miktar = numberAt(line, 'InvoicedQuantity');
  const tutar = roundAwayFromZero(costOf(line));
  const item = at(line, 'Item');
  const kod = textAt(item, 'SellersItemIdentification', 'ID');
  const aliciKodu = textAt(item, 'BuyersItemIdentification', 'ID');
  return {
    ad: textAt(item, 'Name'),
    miktar,
    birim: units[code] ?? code,
    // What was paid for it: the price beside it is that of the list.
    birimFiyat: miktar === 0 ? tutar : roundAwayFromZero(tutar / miktar),
    tutar,
    kdvOrani: taxesOf(line).find(isVat)?.percent || vatRate,
    kod,
    // Some senders write their own code here, too.
    aliciKodu: aliciKodu === kod ? '' : aliciKodu,
    barkod: textAt(item, 'StandardItemIdentification', 'ID'),
  };
}
