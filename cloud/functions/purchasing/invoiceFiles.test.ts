/*
 * Sends invoice files through `readInvoiceFile` and opens them again with `openInvoiceFile`, both
 * called in a test cloud that is opened anew before each test. `send` does the packing: it turns
 * text or bytes into base64 and passes them on with a type and a user. The invoices come from
 * `invoiceXml`, and where a case needs something unusual, the finished text is changed by
 * replacement. Most tests run a table of cases whose first entry names the case in a failure. The
 * last table also checks that a refused file leaves nothing in storage.
 */
import { beforeEach, expect, test } from 'vitest';
import { openInvoiceFile, readInvoiceFile } from '#cloud/functions/purchasing/invoiceFiles';
import { consumptionTax, invoiceXml, taxXml, vat } from '#cloud/functions/purchasing/testInvoice';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  // This user lacks the right to the cash desk, which the last step of the file-opening test
  // needs.
  const team = [{ userName: 'depo', name: 'Can', departments: ['depo' as const] }];
  // An invoice whose supplier bears this tax number counts as the firm's own, so the supplier in
  // the test invoices must have another.
  const profile = { isletme: true, vergiNo: '9876543210' };
  cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile, team }), { triggers: [] });
});
const send = (content: string | Buffer, tur = 'text/xml', uid = 'patron') =>
  cloud.call(readInvoiceFile, uid, { dosya: Buffer.from(content).toString('base64'), tur });

test('an electronic invoice is read to the last code, whether it has one line or more', async () => {
  // 38 for 3 pieces is 12.6667 each. The price is read as 13 while the total stays 38, so 3 × 13 =
  // 39 must not replace it. The code has to stay text, or its leading zeros would be lost.
  const vana = { name: 'Vana', quantity: 3, price: 12.6667, total: 38, code: '007' };
  const read = await send(invoiceXml({ lines: [vana], vatTotal: 7.6, payable: 45.6 }));
  expect(read).toMatchObject({
    tedarikci: { ad: 'Isı & Su A.Ş.', vkn: '0123456789' },
    faturaNo: 'GIB2026000000042',
    tarih: '2026-12-01',
    genelToplam: 46,
    kdvToplam: 8,
    kalemler: [{ ad: 'Vana', miktar: 3, birim: 'adet', birimFiyat: 13, tutar: 38, kdvOrani: 20, kod: '007' }],
  });
  // Known unit codes become the app's own units, and one it doesn't know (GLL) is kept as it came.
  // `&#252;` is ü written as a character reference, which must be resolved in names.
  const others = [
    { name: 'Boru', unit: 'MTR', quantity: 2.5, total: 86.25 },
    { name: 'K&#252;resel vana', unit: 'CT', total: 1 },
    { name: 'Boya', unit: 'GLL', total: 1 },
    { name: 'Vida', unit: 'EA', total: 1 },
  ];
  // The empty object matches whatever the first line holds; that line was checked above.
  expect((await send(invoiceXml({ lines: [vana, ...others] }))).kalemler).toMatchObject([
    {},
    { miktar: 2.5, birim: 'metre', tutar: 86 },
    { ad: 'Küresel vana', birim: 'koli' },
    { birim: 'GLL' },
    { birim: 'adet' },
  ]);
});

test('prices are those paid, and VAT is not mistaken for another tax', async () => {
  // 10 at 290 would be 2,900, but the line's total is 1,450: half was taken off, so 145 was paid
  // for each.
  const sensors = { name: 'Sensör', quantity: 10, price: 290, total: 1450 };
  // The consumption tax belongs to the price: 10,000 + 670 = 10,670, and 20% of that is the 2,134
  // of VAT. The other tax comes first, so taking the first rate found would give 6.7.
  const taxes = taxXml(consumptionTax, 6.7, 670) + taxXml(vat, 20, 2134);
  const klima = { name: 'Klima', price: 10_000, total: 10_000, taxes };
  // A discount on the whole is spread over the lines: 1,450 − 145 = 1,305, or 130.5 each, which
  // rounds to 131. In the last case the taxed sum still equals the line's total, so the 1,450 is
  // already in the line and must not be taken off again. For goods given back, −290 / −2 keeps the
  // price positive.
  const cases: [what: string, invoice: Parameters<typeof invoiceXml>[0], price: number, total: number][] = [
    ['after a discount', { lines: [sensors] }, 145, 1450],
    ['free', { lines: [{ ...sensors, total: 0 }] }, 0, 0],
    ['with consumption tax', { lines: [klima] }, 10_670, 10_670],
    ['after one on the whole', { lines: [sensors], discount: { amount: 145, taxed: 1305 } }, 131, 1305],
    ['for pieces given back', { lines: [{ ...sensors, quantity: -2, total: -290 }] }, 145, -290],
    ['told twice', { lines: [sensors], discount: { amount: 1450, taxed: 1450 } }, 145, 1450],
  ];
  for (const [what, invoice, birimFiyat, tutar] of cases) {
    const { kalemler } = await send(invoiceXml(invoice));
    expect(kalemler, what).toMatchObject([{ birimFiyat, tutar, kdvOrani: 20 }]);
  }
});

test('a file that differs from the usual is read by its own sums', async () => {
  const gas = { name: 'Gaz', total: 1000 };
  // Sums that agree with each other at 20% VAT: 950 taxed gives 190 of VAT and 1,140 to pay. A
  // case spreads them first and then overrides what should differ.
  const sums = (taxed: number, amount = 0) => ({
    discount: { amount, taxed },
    vatTotal: taxed / 5,
    withoutVat: taxed,
    withVat: taxed * 1.2,
    payable: taxed * 1.2,
  });
  // The empty `taxes` leaves the deposit without VAT, so only the 1,000 for gas is taxed.
  const withDeposit = { lines: [gas, { name: 'Depozito', total: 500, taxes: '' }], ...sums(1000) };
  // `replace` with a string changes only the first match, so the tax is added in one place. 95 is
  // 10% of the 950 left after the discount, and 950 + 95 gives the 1,045 expected.
  const withTax = (xml: string) =>
    xml.replace('<cac:TaxTotal>', `<cac:TaxTotal>${taxXml(consumptionTax, 10, 95)}`);
  // VAT is reckoned on the price with consumption tax: 20% of 1,100 is 220.
  const klima = { name: 'Klima', total: 1000, taxes: taxXml(consumptionTax, 10, 100) + taxXml(vat, 20, 220) };
  // Both lines state 1,000, while their taxes are reckoned on 900 and 600. Those two add up to the
  // 1,500 of the sums, so they are the amounts to be read.
  const discounted = [900, 600].map((left) => ({ ...gas, taxes: taxXml(vat, 20, left / 5, left) }));
  // Takes the code away from every VAT entry and leaves a name, by which the tax must then be
  // known.
  const named = (xml: string) =>
    xml.replaceAll('<cbc:TaxTypeCode>0015</cbc:TaxTypeCode>', '<cbc:Name>Katma Değer Vergisi</cbc:Name>');
  // The taxed sum decides where the lines disagree with it. A stated discount of 400 takes off
  // only the 50 that separate 1,000 from 950, and 1,200 with VAT inside comes back to 1,000. A gap
  // of 0.6 is mere rounding and leaves the line alone. The deposit may be counted in the sums
  // (1,000 + 500 + 200 = 1,700) or only in what is payable; it keeps its 0% either way.
  const cases: [what: string, file: string, lines: string][] = [
    ['a discount in the sums alone', invoiceXml({ lines: [gas], ...sums(950) }), '950 %20'],
    ['added to those of the lines', invoiceXml({ lines: [gas], ...sums(950, 400) }), '950 %20'],
    [
      'with consumption tax',
      withTax(invoiceXml({ lines: [klima], ...sums(1045), withoutVat: 950 })),
      '1045 %20',
    ],
    ['rounded', invoiceXml({ lines: [gas], ...sums(999.4) }), '1000 %20'],
    ['lines with VAT in them', invoiceXml({ lines: [{ ...gas, total: 1200 }], ...sums(1000) }), '1000 %20'],
    ['lines before their discounts', invoiceXml({ lines: discounted, ...sums(1500) }), '900 %20, 600 %20'],
    ['lines without VAT', invoiceXml({ lines: [{ ...gas, taxes: '' }], ...sums(1000) }), '1000 %20'],
    ['VAT by its name', named(invoiceXml({ lines: [gas], ...sums(1000) })), '1000 %20'],
    [
      'an untaxed deposit',
      invoiceXml({ ...withDeposit, withoutVat: 1500, withVat: 1700 }),
      '1000 %20, 500 %0',
    ],
    ['outside those sums, too', invoiceXml({ ...withDeposit, payable: 1700 }), '1000 %20, 500 %0'],
  ];
  for (const [what, file, expected] of cases) {
    const { kalemler } = (await send(file)) as { kalemler: { tutar: number; kdvOrani: number }[] };
    const lines = kalemler.map(({ tutar, kdvOrani }) => `${tutar} %${kdvOrani}`);
    expect(lines.join(', '), what).toBe(expected);
  }
});

test('a file is read however it was written and sent', async () => {
  const xml = invoiceXml({ lines: [{ name: 'Şofben', total: 1, code: '007' }] });
  // Node has no ISO-8859-9 encoding, so the two Turkish letters are first swapped for the
  // characters whose latin1 bytes are the right ones. Without that, latin1 would keep only their
  // low bytes, and Ş would turn into ^.
  const inOneByte = (text: string) =>
    Buffer.from(text.replaceAll('Ş', '\xde').replaceAll('ı', '\xfd'), 'latin1');
  // Listed from the outside in; `reduceRight` therefore wraps the invoice in the last name first.
  // The slice drops the XML declaration, which may stand only at the very start of a document.
  const envelope = ['sh:StandardBusinessDocument', 'ef:Package', 'Elements', 'ElementList'];
  const sent = envelope.reduceRight(
    (inner, name) => `<${name}>${inner}</${name}>`,
    xml.slice(xml.indexOf('<Inv')),
  );
  // A buyer's code equal to the seller's tells nothing about the buyer's own goods, so `aliciKodu`
  // is expected to stay empty.
  const ownCode = '<cac:BuyersItemIdentification><cbc:ID>007</cbc:ID></cac:BuyersItemIdentification>';
  const cases: [what: string, file: string | Buffer][] = [
    ['a day with its zone', xml.replace('2026-12-01', '2026-12-01+03:00')],
    ['ISO-8859-9', inOneByte(xml.replace('UTF-8', 'ISO-8859-9'))],
    ['Turkish that is called ISO-8859-1', inOneByte(xml.replace('UTF-8', 'ISO-8859-1'))],
    ['in its envelope', sent],
    ['with the sender’s code as the buyer’s', xml.replace('<cac:Item>', `<cac:Item>${ownCode}`)],
  ];
  for (const [what, file] of cases) {
    expect(await send(file), what).toMatchObject({
      tarih: '2026-12-01',
      tedarikci: { ad: 'Isı & Su A.Ş.' },
      kalemler: [{ ad: 'Şofben', kod: '007', aliciKodu: '' }],
    });
  }
});

test('its file opens for a few minutes, and no other file does', async () => {
  const picture = Buffer.from([0xff, 0xd8, 0xff, 1, 2, 3]);
  // A picture is stored but not read, so nothing besides the path comes back.
  const { dosyaYolu, ...nothingRead } = await send(picture, 'image/jpeg');
  expect(nothingRead).toEqual({});
  // The name is a hash of the content, so sending the same bytes again leads to the same path and
  // makes no second file.
  expect((await send(picture, 'image/jpeg')).dosyaYolu).toBe(dosyaYolu);
  expect((await cloud.files.file(dosyaYolu as string).download())[0]).toEqual(picture);

  // Writes the path into the invoice as the owner, whoever then asks to open it. Each call
  // replaces the path, so one record serves all cases.
  const openFile = (dosya: unknown, uid = 'patron') =>
    cloud
      .write('patron', { path: 'users/patron/alisFaturalari/f1', set: { dosya } })
      .then(() => cloud.call(openInvoiceFile, uid, { faturaId: 'f1' }));
  expect((await openFile(dosyaYolu)).url).toMatch(/^http.*token=/);
  // This file has to exist: otherwise the refusals below could come from its absence and not from
  // its folder.
  await cloud.files.file('users/patron/belgeler/sozlesme.jpg').save('x', { contentType: 'image/jpeg' });
  // The third path does begin with the invoice folder, but what follows has slashes, which the
  // pattern for a file name doesn't allow.
  const others = [
    '',
    'users/patron/belgeler/sozlesme.jpg',
    'users/patron/faturalar/../belgeler/sozlesme.jpg',
  ];
  // The added path is well formed and in the right folder; it fails only because no such file is
  // stored.
  for (const path of [...others, 'users/patron/faturalar/yok.pdf']) {
    await expect(openFile(path), path).rejects.toThrow('Bu faturanın dosyası yok.');
  }
  await expect(openFile(dosyaYolu, 'depo')).rejects.toThrow('yetkin yok');
});

// `toThrow` looks for the sentence within the message, so a part of it is enough. In the damaged
// file a lone byte stands where UTF-8 needs a sequence. The file that is too large has one byte
// over 8 MB; as base64 that is 11,184,812 characters, still under the 20,000,000 the argument
// allows, so it is the check of the bytes that refuses it.
test.each([
  ['no invoice', '<a/>', 'Fatura dosyası okunamadı; kalemleri elle yaz.'],
  ['damaged', Buffer.from(invoiceXml({}).replace('Isı', 'Is\xfd'), 'latin1'), 'Fatura dosyası okunamadı'],
  ['broken', '<Invoice><a></Invoice>', 'Fatura dosyası okunamadı'],
  ['with a document type', `<!DOCTYPE x [<!ENTITY a "b">]>${invoiceXml({})}`, 'Fatura dosyası okunamadı'],
  ['nested without end', `${'<a>'.repeat(200)}${'</a>'.repeat(200)}`, 'Fatura dosyası okunamadı'],
  ['in another currency', invoiceXml({ currency: 'EUR' }), 'Fatura lira ile kesilmemiş; tutarları elle yaz.'],
  ['for goods taken back', invoiceXml({ kind: 'IADE' }), 'Toptancının sayfasında "Alış"a iade olarak yaz.'],
  ['for copper taken back', invoiceXml({ kind: 'TEVKIFATIADE' }), 'Bu bir iade faturası'],
  ['the firm’s own', invoiceXml({}).replace('0123456789', '9876543210'), 'Bu senin kestiğin fatura'],
  ['empty', '', 'İstek geçersiz'],
  ['too large', Buffer.alloc(8 * 1024 * 1024 + 1), 'Dosya en çok 8 MB olabilir.'],
])('a file that is %s is refused and not kept', async (_, content, sentence) => {
  await expect(send(content)).rejects.toThrow(sentence);
  // Holds because the file is saved only after it has been checked and read; saving first would
  // leave refused files behind.
  expect((await cloud.files.getFiles({ prefix: 'users/' }))[0]).toEqual([]);
});
