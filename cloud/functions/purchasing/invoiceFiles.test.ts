import { beforeEach, expect, test } from 'vitest';
import { openInvoiceFile, readInvoiceFile } from '#cloud/functions/purchasing/invoiceFiles';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const tax = (code: string, percent: number, amount: number, base = 0) => `
  <cac:TaxSubtotal>
    <cbc:TaxableAmount currencyID="TRY">${base}</cbc:TaxableAmount>
    <cbc:TaxAmount currencyID="TRY">${amount}</cbc:TaxAmount>
    <cbc:Percent>${percent}</cbc:Percent>
    <cac:TaxCategory><cac:TaxScheme><cbc:TaxTypeCode>${code}</cbc:TaxTypeCode></cac:TaxScheme></cac:TaxCategory>
  </cac:TaxSubtotal>`;
const vat = '0015';
const line = (
  name: string,
  unit: string,
  quantity: string,
  price: string,
  total: string,
  taxes = tax(vat, 10, 0),
) => `
  <cac:InvoiceLine>
    <cbc:InvoicedQuantity unitCode="${unit}">${quantity}</cbc:InvoicedQuantity>
    <cbc:LineExtensionAmount currencyID="TRY">${total}</cbc:LineExtensionAmount>
    <cac:TaxTotal>${taxes}</cac:TaxTotal>
    <cac:Item>
      <cbc:Name>${name}</cbc:Name>
      <cac:SellersItemIdentification><cbc:ID>007</cbc:ID></cac:SellersItemIdentification>
    </cac:Item>
    <cac:Price><cbc:PriceAmount currencyID="TRY">${price}</cbc:PriceAmount></cac:Price>
  </cac:InvoiceLine>`;
const invoice = (lines: string, currency = 'TRY') => `<?xml version="1.0" encoding="UTF-8"?>
<Invoice xmlns:cac="urn:cac" xmlns:cbc="urn:cbc">
  <cbc:ID>GIB2026000000042</cbc:ID>
  <cbc:IssueDate>2026-12-01</cbc:IssueDate>
  <cbc:DocumentCurrencyCode>${currency}</cbc:DocumentCurrencyCode>
  <cac:AccountingSupplierParty><cac:Party>
    <cac:PartyIdentification><cbc:ID schemeID="MERSISNO">9</cbc:ID></cac:PartyIdentification>
    <cac:PartyIdentification><cbc:ID schemeID="VKN">0123456789</cbc:ID></cac:PartyIdentification>
    <cac:PartyName><cbc:Name>Isı &amp; Su A.Ş.</cbc:Name></cac:PartyName>
  </cac:Party></cac:AccountingSupplierParty>
  <cac:TaxTotal>${tax(vat, 10, 12.4)}</cac:TaxTotal>
  <cac:LegalMonetaryTotal><cbc:PayableAmount currencyID="TRY">136.90</cbc:PayableAmount></cac:LegalMonetaryTotal>
  ${lines}
</Invoice>`;

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  const team = [{ userName: 'depo', name: 'Can', departments: ['depo' as const] }];
  cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile: { isletme: true }, team }), {
    triggers: [],
  });
});
const send = (content: string | Buffer, tur = 'text/xml', uid = 'patron') =>
  cloud.call(readInvoiceFile, uid, { dosya: Buffer.from(content).toString('base64'), tur });

test('an electronic invoice is read to the last code, whether it has one line or more', async () => {
  const one = line('Vana', 'C62', '3', '12.6667', '38.00');
  const read = await send(invoice(one));
  expect(read).toMatchObject({
    tedarikci: { ad: 'Isı & Su A.Ş.', vkn: '0123456789' },
    faturaNo: 'GIB2026000000042',
    tarih: '2026-12-01',
    genelToplam: 137,
    kdvToplam: 12,
    kalemler: [{ ad: 'Vana', miktar: 3, birim: 'adet', birimFiyat: 13, tutar: 38, kdvOrani: 10, kod: '007' }],
  });
  const others = [
    line('Boru', 'MTR', '2.5', '34.5', '86.25'),
    line('K&#252;resel vana', 'CT', '1', '1', '1'),
    line('Boya', 'GLL', '1', '1', '1'),
  ];
  expect((await send(invoice(one + others.join('')))).kalemler).toMatchObject([
    {},
    { miktar: 2.5, birim: 'metre', tutar: 86 },
    { ad: 'Küresel vana', birim: 'koli' },
    { birim: 'GLL' },
  ]);
});

test('prices are those paid, and VAT is not mistaken for another tax', async () => {
  const discount = (amount: number, taxed: number) => `
    <cac:AllowanceCharge>
      <cbc:ChargeIndicator>false</cbc:ChargeIndicator><cbc:Amount>${amount}</cbc:Amount>
    </cac:AllowanceCharge>
    <cac:TaxTotal>${tax(vat, 20, 0, taxed)}</cac:TaxTotal>`;
  const sensors = line('Sensör', 'C62', '10', '290', '1450');
  const cases: [what: string, content: string, birimFiyat: number, tutar: number, kdvOrani?: number][] = [
    ['after a discount', sensors, 145, 1450],
    ['free', line('Mal fazlası', 'C62', '1', '100', '0'), 0, 0],
    [
      'with consumption tax',
      line('Klima', 'C62', '1', '10000', '10000', tax('0074', 6.7, 670) + tax(vat, 20, 2134)),
      10_670,
      10_670,
      20,
    ],
    ['with a discount on the whole invoice', discount(145, 1305) + sensors, 131, 1305],
    ['with its discount told twice', discount(1450, 1450) + sensors, 145, 1450],
  ];
  for (const [what, content, birimFiyat, tutar, kdvOrani = 10] of cases) {
    const { kalemler } = await send(invoice(content));
    expect(kalemler, what).toMatchObject([{ birimFiyat, tutar, kdvOrani }]);
  }
});

test('its file opens for a few minutes, and no other file does', async () => {
  const picture = Buffer.from([0xff, 0xd8, 0xff, 1, 2, 3]);
  const { dosyaYolu, ...nothingRead } = await send(picture, 'image/jpeg');
  expect(nothingRead).toEqual({});
  expect((await send(picture, 'image/jpeg')).dosyaYolu).toBe(dosyaYolu);
  expect((await cloud.files.file(dosyaYolu as string).download())[0]).toEqual(picture);

  const openFile = (dosya: unknown, uid = 'patron') =>
    cloud
      .write('patron', { path: 'users/patron/alisFaturalari/f1', set: { dosya } })
      .then(() => cloud.call(openInvoiceFile, uid, { faturaId: 'f1' }));
  expect((await openFile(dosyaYolu)).url).toMatch(/^http.*token=/);
  await cloud.files.file('users/patron/belgeler/x.jpg').save('x', { contentType: 'image/jpeg' });
  const others = ['', 'users/patron/belgeler/x.jpg', 'users/patron/faturalar/../belgeler/x.jpg'];
  for (const path of [...others, 'users/patron/faturalar/yok.pdf']) {
    await expect(openFile(path), path).rejects.toThrow('Bu faturanın dosyası yok.');
  }
  await expect(openFile(dosyaYolu, 'depo')).rejects.toThrow('yetkin yok');
});

test.each([
  ['no invoice', '<a/>', 'Fatura dosyası okunamadı; kalemleri elle yaz.'],
  ['broken', '<Invoice><a></Invoice>', 'Fatura dosyası okunamadı'],
  ['with a document type', `<!DOCTYPE x [<!ENTITY a "b">]>${invoice('')}`, 'Fatura dosyası okunamadı'],
  ['nested without end', `${'<a>'.repeat(200)}${'</a>'.repeat(200)}`, 'Fatura dosyası okunamadı'],
  ['in another currency', invoice('', 'EUR'), 'Fatura lira ile kesilmemiş; tutarları elle yaz.'],
  ['empty', '', 'İstek geçersiz'],
  ['too large', Buffer.alloc(8 * 1024 * 1024 + 1), 'Dosya en çok 8 MB olabilir.'],
])('a file that is %s is refused and not kept', async (_, content, sentence) => {
  await expect(send(content)).rejects.toThrow(sentence);
  expect((await cloud.files.getFiles({ prefix: 'users/' }))[0]).toEqual([]);
});
