import { beforeEach, expect, test } from 'vitest';
import { openInvoiceFile, readInvoiceFile } from '#cloud/functions/purchasing/invoiceFiles';
import { consumptionTax, invoiceXml, taxXml, vat } from '#cloud/functions/purchasing/testInvoice';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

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
  const others = [
    { name: 'Boru', unit: 'MTR', quantity: 2.5, total: 86.25 },
    { name: 'K&#252;resel vana', unit: 'CT', total: 1 },
    { name: 'Boya', unit: 'GLL', total: 1 },
    { name: 'Vida', unit: 'EA', total: 1 },
  ];
  expect((await send(invoiceXml({ lines: [vana, ...others] }))).kalemler).toMatchObject([
    {},
    { miktar: 2.5, birim: 'metre', tutar: 86 },
    { ad: 'Küresel vana', birim: 'koli' },
    { birim: 'GLL' },
    { birim: 'adet' },
  ]);
});

test('prices are those paid, and VAT is not mistaken for another tax', async () => {
  const sensors = { name: 'Sensör', quantity: 10, price: 290, total: 1450 };
  const taxes = taxXml(consumptionTax, 6.7, 670) + taxXml(vat, 20, 2134);
  const klima = { name: 'Klima', price: 10_000, total: 10_000, taxes };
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
  await cloud.files.file('users/patron/belgeler/sozlesme.jpg').save('x', { contentType: 'image/jpeg' });
  const others = [
    '',
    'users/patron/belgeler/sozlesme.jpg',
    'users/patron/faturalar/../belgeler/sozlesme.jpg',
  ];
  for (const path of [...others, 'users/patron/faturalar/yok.pdf']) {
    await expect(openFile(path), path).rejects.toThrow('Bu faturanın dosyası yok.');
  }
  await expect(openFile(dosyaYolu, 'depo')).rejects.toThrow('yetkin yok');
});

test.each([
  ['no invoice', '<a/>', 'Fatura dosyası okunamadı; kalemleri elle yaz.'],
  ['broken', '<Invoice><a></Invoice>', 'Fatura dosyası okunamadı'],
  ['with a document type', `<!DOCTYPE x [<!ENTITY a "b">]>${invoiceXml({})}`, 'Fatura dosyası okunamadı'],
  ['nested without end', `${'<a>'.repeat(200)}${'</a>'.repeat(200)}`, 'Fatura dosyası okunamadı'],
  ['in another currency', invoiceXml({ currency: 'EUR' }), 'Fatura lira ile kesilmemiş; tutarları elle yaz.'],
  ['for goods taken back', invoiceXml({ kind: 'IADE' }), 'Bu bir iade faturası; alış olarak girilmez.'],
  ['for copper taken back', invoiceXml({ kind: 'TEVKIFATIADE' }), 'Bu bir iade faturası'],
  ['empty', '', 'İstek geçersiz'],
  ['too large', Buffer.alloc(8 * 1024 * 1024 + 1), 'Dosya en çok 8 MB olabilir.'],
])('a file that is %s is refused and not kept', async (_, content, sentence) => {
  await expect(send(content)).rejects.toThrow(sentence);
  expect((await cloud.files.getFiles({ prefix: 'users/' }))[0]).toEqual([]);
});
