interface InvoiceLine {
  name: string;
  /** "C62" is a piece. */
  unit?: string;
  quantity?: number;
  /** Of the list: a discount shows in the total alone. */
  price?: number;
  total: number;
  code?: string;
  taxes?: string;
}

export const vat = '0015';
export const consumptionTax = '0074';

export const taxXml = (code: string, percent: number, amount: number, base = 0) => `
  <cac:TaxSubtotal>
    <cbc:TaxableAmount currencyID="TRY">${base}</cbc:TaxableAmount>
    <cbc:TaxAmount currencyID="TRY">${amount}</cbc:TaxAmount>
    <cbc:Percent>${percent}</cbc:Percent>
    <cac:TaxCategory><cac:TaxScheme><cbc:TaxTypeCode>${code}</cbc:TaxTypeCode></cac:TaxScheme></cac:TaxCategory>
  </cac:TaxSubtotal>`;

const lineXml = ({ name, unit = 'C62', quantity = 1, price = 0, total, code = '', taxes }: InvoiceLine) => `
  <cac:InvoiceLine>
    <cbc:InvoicedQuantity unitCode="${unit}">${quantity}</cbc:InvoicedQuantity>
    <cbc:LineExtensionAmount currencyID="TRY">${total}</cbc:LineExtensionAmount>
    <cac:TaxTotal>${taxes ?? taxXml(vat, 20, total / 5)}</cac:TaxTotal>
    <cac:Item>
      <cbc:Name>${name}</cbc:Name>
      <cac:SellersItemIdentification><cbc:ID>${code}</cbc:ID></cac:SellersItemIdentification>
    </cac:Item>
    <cac:Price><cbc:PriceAmount currencyID="TRY">${price}</cbc:PriceAmount></cac:Price>
  </cac:InvoiceLine>`;

interface Invoice {
  lines?: InvoiceLine[];
  currency?: string;
  /** "IADE" takes goods back. */
  kind?: string;
  vatTotal?: number;
  payable?: number;
  /** On the whole invoice, and what VAT was worked out from. */
  discount?: { amount: number; taxed: number };
  /** The sums below the lines. */
  withoutVat?: number;
  withVat?: number;
}

/** An electronic invoice as wholesalers send it, for tests. */
export const invoiceXml = (invoice: Invoice) => {
  const {
    lines = [],
    currency = 'TRY',
    kind = 'SATIS',
    vatTotal = 0,
    payable = 0,
    discount = { amount: 0, taxed: 0 },
    withoutVat = 0,
    withVat = 0,
  } = invoice;
  return `<?xml version="1.0" encoding="UTF-8"?>
<Invoice xmlns:cac="urn:cac" xmlns:cbc="urn:cbc">
  <cbc:ID>GIB2026000000042</cbc:ID>
  <cbc:IssueDate>2026-12-01</cbc:IssueDate>
  <cbc:InvoiceTypeCode>${kind}</cbc:InvoiceTypeCode>
  <cbc:DocumentCurrencyCode>${currency}</cbc:DocumentCurrencyCode>
  <cac:AccountingSupplierParty><cac:Party>
    <cac:PartyIdentification><cbc:ID schemeID="MERSISNO">9</cbc:ID></cac:PartyIdentification>
    <cac:PartyIdentification><cbc:ID schemeID="VKN">0123456789</cbc:ID></cac:PartyIdentification>
    <cac:PartyName><cbc:Name>Isı &amp; Su A.Ş.</cbc:Name></cac:PartyName>
  </cac:Party></cac:AccountingSupplierParty>
  <cac:AllowanceCharge>
    <cbc:ChargeIndicator>false</cbc:ChargeIndicator><cbc:Amount>${discount.amount}</cbc:Amount>
  </cac:AllowanceCharge>
  <cac:TaxTotal>${taxXml(vat, 20, vatTotal, discount.taxed)}</cac:TaxTotal>
  <cac:LegalMonetaryTotal>
    <cbc:TaxExclusiveAmount currencyID="TRY">${withoutVat}</cbc:TaxExclusiveAmount>
    <cbc:TaxInclusiveAmount currencyID="TRY">${withVat}</cbc:TaxInclusiveAmount>
    <cbc:PayableAmount currencyID="TRY">${payable}</cbc:PayableAmount>
  </cac:LegalMonetaryTotal>
  ${lines.map(lineXml).join('')}
</Invoice>`;
};
